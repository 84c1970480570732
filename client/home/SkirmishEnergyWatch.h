#pragma once

#include "client/core/GuildBattle.h"
#include "client/core/Refreshed.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"

namespace client {

/// Base class of reminders to claim the energy that each fighter gets once for a battle.
class SkirmishEnergyWatch : public Refreshed<game::model::BattleLog, game::model::Player> {
public:
    void Refresh() final;

protected:
    void OnDisable() override;

private:
    /// `battle` is the running battle, or empty if there is none or the player has claimed its energy.
    virtual void Show(const GuildBattle& battle) = 0;

    engine::RoutineHandle _start;
};

}  // namespace client
