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
    const engine::Node& place = _rewards ? _rewards->Owner() : Owner();
    const auto flyIn = [start = engine::View::Main().ToScreen(place.WorldPosition())] {
        HeldValues::FlyIn({PlayerValue::Energy, PlayerValue::Xp, PlayerValue::Gems}, start);
    };
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.CollectGift(_gift ? _gift->id : 0, flyIn);
    ForceClose();
    TellClosed();
}

void GiftPopup::Setup(const GiftPopupConfig& config) {
    HomePopup::Setup(config);
    _gift = config.gift;
    if (!_rewards) return;
    const game::model::ItemConfigs rewards = _gift ? _gift->GetRewardItems() : game::model::ItemConfigs();
    const auto setup = [&](ItemSlot& slot, int i) { slot.Setup(rewards[static_cast<std::size_t>(i)].get()); };
    _rewards->RebuildSlots<ItemSlot>(static_cast<int>(rewards.size()), setup);
}

void GiftPopupOpener::OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) {
    const auto* const gifts = GameServices::Data(&game::model::Root::gifts);
    const auto gift = gifts ? gifts->GetFirstHiddenGift(_group) : nullptr;
    if (!gift) return onOpen(false);
    Open(_popup, framework::MakeConfig(GiftPopupConfig{.gift = gift, .onClose = std::move(onClose)}),
         std::move(onOpen));
}

}  // namespace client
