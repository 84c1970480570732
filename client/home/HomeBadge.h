#pragma once

#include "engine/core/Routine.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"

namespace game::model {
class BattleLog;
class Player;
}  // namespace game::model

namespace client {

/// Marks the way home while the guild fights and a part of the player's energy for that waits to be claimed.
class HomeBadge final : public engine::Component,
                        public framework::Listens<game::model::BattleLog, game::model::Player> {
public:
    static void Describe(engine::Descriptor<HomeBadge>& d) { d.RequiredFields<&HomeBadge::_switch>(); }

    void Refresh();

    void OnEvent(const game::model::BattleLog&) override { Refresh(); }
    void OnEvent(const game::model::Player&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<framework::MultiSwitch> _switch;
    engine::RoutineHandle _switchingOn;
};

}  // namespace client
