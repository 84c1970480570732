#pragma once

#include <cstdint>
#include <memory>

#include "game/model/Battle.h"
#include "game/model/BattleActions.h"

namespace client {

/// The index of the line that ends next; -1 before the battle begins and after it has ended. Players can
/// attack on all lines that haven't ended.
std::int32_t FindOpenLine(const game::model::BattleActions& rules, std::int64_t now);
/// Whether the battle has ended. The server may end the last line before its time is up.
bool IsOver(const game::model::BattleActions& rules, std::int64_t now);

/// Whether the guild's battles are known: the server has sent their list, or a tutorial brings its own.
/// Outside tutorials, also false for players without a guild: if they have just lost theirs, the home screen
/// then stays as it is until it closes.
bool AreGuildBattlesLoaded();

/// The battle that the player's guild is fighting, or else its next one.
struct GuildBattle {
    /// Uses the server's time. Returns an empty object if there is no such battle.
    static GuildBattle Find();

    explicit operator bool() const { return battle != nullptr; }
    bool IsOn() const { return line >= 0; }
    const game::model::BattleActions& Rules() const {
        return *battle->GetActions<game::model::BattleActions>();
    }

    std::shared_ptr<const game::model::Battle> battle;
    /// The line that ends next; -1 before the battle begins.
    std::int32_t line = -1;
};

}  // namespace client
