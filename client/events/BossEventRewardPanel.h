#pragma once

#include "client/core/BossEventConfigs.h"
#include "client/core/HomePopup.h"
#include "client/heroes/MyHeroRenderer.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Says how the player did in a boss event that is over, and hands over the reward.
class BossEventRewardPanel final : public HomePopup<BossEventRewardPanelConfig> {
public:
    static void Describe(engine::Descriptor<BossEventRewardPanel>& d);

    PanelType Type() const override { return PanelType::BossEventReward; }

    void Claim();

    void OnAndroidBackButton() override { Claim(); }

private:
    void Setup(const BossEventRewardPanelConfig& config) override;
    void OnEnable() override;

    engine::Ref<MyHeroRenderer> _myHero;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
    engine::Ref<framework::TextSetter> _rank;
    engine::Ref<framework::TextSetter> _score;
    engine::Ref<framework::Slots> _rewards;

    std::shared_ptr<const game::model::Gift> _gift;
};

}  // namespace client
