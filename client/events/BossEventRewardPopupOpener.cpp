/*
 * Looks for the first hidden gift of the battle group and opens the reward panel with it.
 */
#include "client/events/BossEventRewardPopupOpener.h"

#include "client/core/BossEventConfigs.h"
#include "client/core/GameServices.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

void BossEventRewardPopupOpener::OpenPopup(std::function<void(bool isOpened)> onOpen,
                                           std::function<void()> onClose) {
    const auto* const gifts = GameServices::Data(&game::model::Root::gifts);
    const auto gift = gifts ? gifts->GetFirstHiddenGift(game::model::Gift::Group::EBattle) : nullptr;
    // Reports that nothing was opened, and leaves `onClose` uncalled because there is no panel to
    // close.
    if (!gift) return onOpen(false);
    Open(PanelType::BossEventReward,
         framework::MakeConfig(BossEventRewardPanelConfig{.gift = gift, .onClose = std::move(onClose)}),
         std::move(onOpen));
}

}  // namespace client
