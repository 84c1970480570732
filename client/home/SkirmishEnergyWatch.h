#pragma once

#include "client/core/GuildBattle.h"
#include "client/core/Refreshed.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"

namespace client {

/// Base of those who remind the player of the energy that each fighter gets once for a battle.
class SkirmishEnergyWatch : public Refreshed<game::model::BattleLog, game::model::Player> {
public:
    void Refresh() final;

protected:
    void OnDisable() override;

private:
    /// The battle that is on, as long as there may be energy for it; else it is empty.
    virtual void Show(const GuildBattle& battle) = 0;

    engine::RoutineHandle _start;
};

}  // namespace client
