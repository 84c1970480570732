#pragma once

#include <span>
#include <string>
#include <string_view>

#include "framework/core/Format.h"
#include "framework/core/ICustomService.h"

namespace framework {

/// Translates tags into texts in the player's language or, if a translation is missing, in English.
class ILocalization : public ICustomService {
public:
    /// Returns the tag itself if there is no text for it.
    virtual std::string Translate(std::string_view tag, std::span<const FormatArgument> args = {}) = 0;
    /// Returns false if there is no text for the tag. `result` is then the tag itself.
    virtual bool TryTranslate(std::string& result, std::string_view tag,
                              std::span<const FormatArgument> args = {}) = 0;
};

}  // namespace framework
