#pragma once

#include "client/heroes/MyHeroRenderer.h"
#include "client/rewards/GiftPopup.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Shows the player's result in a boss event that has ended, and hands over the reward.
class BossEventRewardPanel final : public GiftPopup {
public:
    static void Describe(engine::Descriptor<BossEventRewardPanel>& d);

    PanelType Type() const override { return PanelType::BossEventReward; }

private:
    void Setup(const GiftPopupConfig& config) override;
    void OnEnable() override;

    engine::Ref<MyHeroRenderer> _myHero;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
    engine::Ref<framework::TextSetter> _rank;
    engine::Ref<framework::TextSetter> _score;
};

}  // namespace client
