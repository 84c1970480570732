#pragma once

#include "client/rewards/GiftPopup.h"

namespace client {

/// The rewards for bosses that are gone wait on the home screen until they are collected.
class BossEventRewardPopupOpener final : public GiftPopupOpener {
public:
    static void Describe(engine::Descriptor<BossEventRewardPopupOpener>&) {}

    BossEventRewardPopupOpener()
        : GiftPopupOpener(PanelType::BossEventReward, game::model::Gift::Group::EBattle) {}
};

}  // namespace client
