#pragma once

#include <cstdint>
#include <memory>

#include "game/model/Battle.h"
#include "game/model/BattleActions.h"

namespace client {

/// The line that is fought on; -1 before the battle begins and after its end.
std::int32_t FindOpenLine(const game::model::BattleActions& rules, std::int64_t now);
/// The server may tell of the last line's end before the clock does.
bool IsOver(const game::model::BattleActions& rules, std::int64_t now);

/// Whether the server has told which battles there are: until then none is no news. Nor is it for who has
/// just lost the guild, and is led away from home.
bool AreBattlesTold();

/// What the player's guild fights now, or else fights next.
struct GuildBattle {
    /// By the server's time. Without a battle all is empty.
    static GuildBattle Find();

    explicit operator bool() const { return battle != nullptr; }
    bool IsOn() const { return line >= 0; }
    const game::model::BattleActions& Rules() const {
        return *battle->GetActions<game::model::BattleActions>();
    }

    std::shared_ptr<const game::model::Battle> battle;
    /// The open one; -1 before the battle begins.
    std::int32_t line = -1;
};

}  // namespace client
