/*
 * Masks the text before it goes anywhere, so that the log and the printer get the same masked
 * text.
 */
#include "framework/console/ConsoleOutput.h"

#include "framework/core/KnownSecrets.h"
#include "framework/core/SecretMask.h"

namespace framework {

void ConsoleOutput::Print(Priority priority, std::string_view output) {
    const std::string text = KnownSecrets::Mask(MaskSecrets(output));
    _logger->Info(text, _window.Get());
    if (_printer) _printer(priority, text);
}

}  // namespace framework
