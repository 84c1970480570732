/*
 * Finds the open line of a battle from its rules and the server's time, and picks the guild's
 * battle from the log with it. `Find` skips battles that are over, so a found battle whose line is
 * -1 hasn't begun yet.
 */
#include "client/core/GuildBattle.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

std::int32_t FindOpenLine(const game::model::BattleActions& rules, std::int64_t now) {
    if (now < rules.GetStartTimestamp()) return -1;
    for (std::int32_t line = 0; line < rules.GetLinesCount(); ++line)
        if (!rules.IsLineFinished(line, now)) return line;
    return -1;
}

bool IsOver(const game::model::BattleActions& rules, std::int64_t now) {
    // The start has to be checked too, because `FindOpenLine` also returns -1 before the battle
    // begins.
    return now >= rules.GetStartTimestamp() && FindOpenLine(rules, now) < 0;
}

bool AreGuildBattlesLoaded() {
    // Tutorials bring their own battles.
    if (GameServices::IsAnyTutorialActive()) return true;
    const auto* const log = GameServices::Data(&Root::battleLog);
    return log && log->areGuildBattlesLoaded && MyGuildId() != 0;
}

GuildBattle GuildBattle::Find() {
    const std::int64_t guild = MyGuildId();
    const auto* const log = GameServices::Data(&Root::battleLog);
    if (!log || guild == 0) return {};
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    for (const auto& battle : log->GetActiveBattles(guild, now)) {
        GuildBattle found{battle};
        found.line = FindOpenLine(found.Rules(), now);
        // The first match is taken, so the order of the log's list decides between several
        // battles.
        if (!IsOver(found.Rules(), now)) return found;
    }
    return {};
}

}  // namespace client
