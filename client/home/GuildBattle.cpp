/*
 * Finds the first active battle of the player's guild that hasn't started or still has an
 * unfinished line. Without a guild, a battle log or such a battle, the result is empty.
 */
#include "client/home/GuildBattle.h"

#include "client/core/GameServices.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

GuildBattle GuildBattle::Find() {
    const std::int64_t guild = GameServices::Data(&Root::player, &game::model::Player::guildId);
    const auto* const log = GameServices::Data(&Root::battleLog);
    if (!log || guild == 0) return {};
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    for (const auto& battle : log->GetActiveBattles(guild, now)) {
        GuildBattle found{battle};
        // Before the start, `line` keeps its default value.
        if (now < found.Rules().GetStartTimestamp()) return found;
        for (std::int32_t line = 0; line < found.Rules().GetLinesCount(); ++line) {
            if (found.Rules().IsLineFinished(line, now)) continue;
            found.line = line;
            return found;
        }
    }
    return {};
}

}  // namespace client
