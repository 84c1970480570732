/*
 * Picks the name to show: an empty string for a missing or null name, a translation for exactly
 * "Dummy", otherwise the name as it is.
 */
#include "game/model/PlayerName.h"

#include "framework/core/FindService.h"
#include "framework/core/ILocalization.h"

namespace game::model {

framework::Text GetShownName(const framework::Leaf<framework::Text>& name) {
    if (!name || !name->Value()) return "";
    if (name->Value() != "Dummy") return name->Value();
    auto* const localization = framework::FindService<framework::ILocalization>();
    if (!localization) return std::nullopt;
    return localization->Translate("T_DUMMY");
}

}  // namespace game::model
