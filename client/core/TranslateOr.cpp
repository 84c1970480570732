/*
 * Looks a tag up in the localization service and falls back to the given text, also while that
 * service is missing.
 */
#include "client/core/TranslateOr.h"

#include "client/core/GameServices.h"

namespace client {

std::string TranslateOr(std::string_view tag, const std::string& otherwise) {
    auto* const localization = GameServices::Localization();
    std::string text;
    return !tag.empty() && localization && localization->TryTranslate(text, tag) ? text : otherwise;
}

}  // namespace client
