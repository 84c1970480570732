/*
 * Offers hidden gifts in popups and collects them. `GiftPopupOpener` takes one gift that hasn't
 * been offered and passes it on in the config. `GiftPopup` shows its rewards, and `Claim` collects
 * it and closes the popup.
 */
#include "client/rewards/GiftPopup.h"

#include "client/core/GameServices.h"
#include "client/core/HeldValues.h"
#include "client/rewards/ItemSlot.h"
#include "engine/render/View.h"
#include "game/actions/Gameplay.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

void GiftPopup::Describe(engine::Descriptor<GiftPopup>& d) {
    d.Base<GamePanel>();
    d.Fields<&GiftPopup::_rewards>();
    d.Methods<&GiftPopup::Claim>();
}

void GiftPopup::Claim() {
    // The rewards fly from the slots, or from the popup itself if it has none.
    const engine::Node& place = _rewards ? _rewards->Owner() : Owner();
    const engine::Vec2 start = engine::View::Main().ToScreen(place.WorldPosition());
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.CollectGift(_giftId, HeldValues::FlyInIfGiven(start));
    ForceCloseAndNotify();
}

void GiftPopup::Setup(const GiftPopupConfig& config) {
    HomePopup::Setup(config);
    _gift = config.gift;
    _giftId = _gift ? _gift->id : 0;
    // The id must be set before this return, because `Claim` also needs it in popups without
    // reward slots.
    if (!_rewards) return;
    _rewards->RebuildSlots<ItemSlot>(_gift ? _gift->GetRewardItems() : game::model::ItemConfigs(),
                                     [](ItemSlot& slot, const auto& item) { slot.Setup(item.get()); });
}

void HiddenGiftsOpener::OnEvent(const game::model::GameStateEventData& event) {
    // A claim that was lost with the connection hasn't been refused, so its gift may be offered again.
    if (event.state == game::model::GameState::SoftReloadStarted) _offered.clear();
}

auto HiddenGiftsOpener::TakeGifts(std::size_t most) -> Gifts {
    Gifts due;
    // The size is checked before the insertion, so gifts beyond `most` aren't marked as offered.
    // With `most` = 1 and the gifts 7 and 5, the first call returns 7 and the next one 5.
    if (const auto* const gifts = GameServices::Data(&game::model::Root::gifts))
        for (const auto& gift : gifts->GetAllHiddenGifts(_group))
            if (due.size() < most && _offered.insert(gift->id).second) due.push_back(gift);
    return due;
}

void HiddenGiftsOpener::OnEnable() {
    Listen(this);
    _offered.clear();
}

void GiftPopupOpener::OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) {
    const Gifts gifts = TakeGifts(1);
    // Nothing opens here, so `onClose` is dropped without being called.
    if (gifts.empty()) return onOpen(false);
    Open(_popup, framework::MakeConfig(GiftPopupConfig{.gift = gifts.front(), .onClose = std::move(onClose)}),
         std::move(onOpen));
}

}  // namespace client
