#include "client/events/BossEventRewardPopupOpener.h"

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/events/BossEventConfigs.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

void BossEventRewardPopupOpener::OpenPopup(std::function<void(bool isOpened)> onOpen,
                                           std::function<void()> onClose) {
    const auto* const gifts = GameServices::Data(&game::model::Root::gifts);
    const auto gift = gifts ? gifts->GetFirstHiddenGift(game::model::Gift::Group::EBattle) : nullptr;
    if (gift)
        PanelsManager::Show(PanelType::BossEventReward,
                            BossEventRewardPanelConfig{.gift = gift, .onClose = std::move(onClose)});
    if (onOpen) onOpen(gift != nullptr);
}

}  // namespace client
