/*
 * Shows a skin item's icon, gender mark and amount. `Setup` takes the look from the skin that
 * `FindSkin` returns, but the amount from the item itself, and switches the whole object off if
 * there is no skin.
 */
#include "client/rewards/SkinSlot.h"

#include "client/core/GameServices.h"
#include "client/rewards/FindSkin.h"
#include "engine/core/Node.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"

namespace client {

using game::model::PlayerGender;

namespace {

int GenderState(const game::model::StaticSkin* skin) {
    const bool isMale = skin && skin->IsForGender(PlayerGender::Male);
    const bool isFemale = skin && skin->IsForGender(PlayerGender::Female);
    // The flags are equal for a skin that suits both genders, but also for a missing skin, where
    // both are false. Neither case needs a mark.
    if (isMale == isFemale) return 0;
    return isMale ? 1 : 2;
}

}  // namespace

void SkinSlot::Describe(engine::Descriptor<SkinSlot>& d) {
    d.Base<ItemBase>();
    d.RequiredFields<&SkinSlot::_icon, &SkinSlot::_genderSwitch, &SkinSlot::_amount>();
}

void SkinSlot::Setup(const game::model::ItemConfig* item) {
    const auto* const own = dynamic_cast<const game::model::SkinItemConfig*>(item);
    const auto skin = FindSkin(item);
    _genderSwitch->SetState(GenderState(skin.get()));
    const auto* const player = GameServices::Data(&game::model::Root::player);
    // Without player data, the male icon is used.
    const PlayerGender gender = player ? player->Gender() : PlayerGender::Male;
    _icon->Setup(skin ? skin->GetIconAsset(gender) : 0);
    // An amount of 3 is shown as "x3". A single skin, or an item of another type, leaves the label
    // blank.
    _amount->SetText(own && own->amount > 1 ? "x" + std::to_string(own->amount) : "");
    Owner().SetActive(skin != nullptr);
    SetupExtensions(item);
}

bool SkinSlot::IsValid(const game::model::ItemConfig* item) const {
    return dynamic_cast<const game::model::SkinItemConfig*>(item) != nullptr;
}

}  // namespace client
