/*
 * Opens a web page whose address can differ by language. OpenUrl starts with the default address,
 * replaces it only with a translation that passes IsValidUrl, and hands the result to the system.
 */
#include "framework/ui/UrlOpener.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "framework/core/FindService.h"
#include "framework/core/ILocalization.h"
#include "framework/core/Logger.h"
#include "framework/core/StringExtensions.h"
#include "platform/system/ISystem.h"

namespace framework {

void UrlOpener::Describe(engine::Descriptor<UrlOpener>& d) {
    d.Fields<&UrlOpener::_urlTag, &UrlOpener::_urlDefault>();
    d.Methods<&UrlOpener::OpenUrl>();
}

bool UrlOpener::IsValidUrl(std::string_view path) {
    const std::size_t colon = path.find("://");
    if (colon == std::string_view::npos) return false;
    const std::string_view scheme = path.substr(0, colon);
    if (!StringExtensions::EqualsIgnoringCase(scheme, "http") &&
        !StringExtensions::EqualsIgnoringCase(scheme, "https"))
        return false;
    const std::string_view rest = path.substr(colon + 3);
    const bool hasHost = !rest.empty() && std::string_view("/?#:").find(rest[0]) == std::string_view::npos;
    // Without the cast, the bytes of non-ASCII characters would be negative where char is signed,
    // and would count as blank.
    const auto isBlank = [](char c) { return static_cast<unsigned char>(c) <= ' ' || c == '\x7f'; };
    return hasHost && std::ranges::none_of(rest, isBlank);
}

void UrlOpener::OpenUrl() {
    std::string url = _urlDefault;
    auto* const localization = FindService<ILocalization>();
    if (localization && !_urlTag.empty()) {
        std::string translation;
        // After a failed lookup the text is empty and so not valid, which keeps the default and
        // logs the warning.
        if (!localization->TryTranslate(translation, _urlTag)) translation.clear();
        if (IsValidUrl(translation))
            url = translation;
        else
            Services::Log()->Warning("Invalid url: " + translation + ", using default " + _urlDefault);
    }
    if (auto* const system = GetEngine().Find<platform::ISystem>()) system->OpenAddress(url);
}

}  // namespace framework
