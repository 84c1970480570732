#pragma once

#include "client/core/RollResultEventData.h"
#include "client/heroes/HeroRenderer.h"
#include "client/home/GuildBattle.h"
#include "engine/motion/tween/Sequence.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// The player's hero, and who leads the other side on the open line. They act out what is rolled.
class HomeFighters final : public engine::Component, public framework::Listens<RollResultEventData> {
public:
    static void Describe(engine::Descriptor<HomeFighters>& d);

    void Setup(const GuildBattle& battle);

    void OnEvent(const RollResultEventData& roll) override;

private:
    void OnEnable() override { Listen(this); }
    void OnDisable() override {
        StopListening(this);
        _strike.Kill();
    }

    engine::Ref<HeroRenderer> _hero;
    engine::Ref<HeroRenderer> _rival;
    /// 1 while there is a rival.
    engine::Ref<framework::MultiSwitch> _hasRival;

    std::int64_t _rivalId = 0;
    engine::Sequence _strike;
};

}  // namespace client
