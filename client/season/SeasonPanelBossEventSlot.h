#pragma once

#include <functional>

#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class Battle;
}

namespace client {

/// A boss event with the time at which it starts, or at which it ends if it is already running.
class SeasonPanelBossEventSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonPanelBossEventSlot>& d);

    /// `bossEvent` may be null.
    void Setup(const game::model::Battle* bossEvent, std::function<void()> onTimerEnded);
    void EnterBossEvent();

private:
    /// 1 if the event has started.
    engine::Ref<framework::MultiSwitch> _battleStateSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<engine::Label> _date;

    std::int64_t _battleId = 0;
};

}  // namespace client
