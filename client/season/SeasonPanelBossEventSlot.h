#pragma once

#include <functional>

#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class Battle;
}

namespace client {

/// A boss event and when it begins, or ends once it is on.
class SeasonPanelBossEventSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonPanelBossEventSlot>& d);

    /// The event may be null.
    void Setup(const game::model::Battle* bossEvent, std::function<void()> onTimerEnded);
    void EnterBossEvent();

private:
    /// 1 once it is on.
    engine::Ref<framework::MultiSwitch> _battleStateSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<engine::Label> _date;

    std::int64_t _battleId = 0;
};

}  // namespace client
