#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class BattleLog;
}

namespace client {

/// The way to the boss that is there now, with the time that is left.
class BossEventEntrance final : public engine::Component, public framework::Listens<game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<BossEventEntrance>& d);

    void Enter();

    void OnEvent(const game::model::BattleLog&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();

    engine::Ref<framework::MultiSwitch> _isOpen;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    std::int64_t _eventId = 0;
};

}  // namespace client
