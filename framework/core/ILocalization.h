#pragma once

#include <span>
#include <string>
#include <string_view>

#include "framework/core/Format.h"
#include "framework/core/ICustomService.h"

namespace framework {

/// Turns tags into texts in the player's language.
class ILocalization : public ICustomService {
public:
    /// The tag itself when there is no text for it.
    virtual std::string Translate(std::string_view tag, std::span<const FormatArgument> args = {}) = 0;
    /// False when there is no text; the result is then the tag.
    virtual bool TryTranslate(std::string& result, std::string_view tag,
                              std::span<const FormatArgument> args = {}) = 0;
};

}  // namespace framework
