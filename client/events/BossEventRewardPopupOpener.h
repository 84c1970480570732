#pragma once

#include "client/rewards/GiftPopup.h"

namespace client {

/// Opens the rewards of finished boss events on the home screen.
class BossEventRewardPopupOpener final : public GiftPopupOpener {
public:
    static void Describe(engine::Descriptor<BossEventRewardPopupOpener>&) {}

    BossEventRewardPopupOpener()
        : GiftPopupOpener(PanelType::BossEventReward, game::model::Gift::Group::EBattle) {}
};

}  // namespace client
