/*
 * Answers the questions of `BattleActionsBase` for a battle in which everyone is in team 1 and no
 * guild is the opponent. The times come from the battle's live and end timestamps. Scores, teams
 * and the ranking come from the fighters that `FindLine` finds, so an unknown line gives an empty
 * result. Nothing is stored here: each call reads the battle again, and callers pass in the
 * current time.
 */
#include "game/model/BossEventActions.h"

#include <algorithm>

#include "game/model/Battle.h"

namespace game::model {
namespace {

constexpr std::int64_t NO_GUILD = -1;
constexpr std::int64_t SKIRMISH_SECONDS = 1800;

}  // namespace

std::int64_t BossEventActions::GetStartTimestamp() const {
    return ValueOf(_battle.liveTimestamp);
}

std::int64_t BossEventActions::GetEndTimestamp() const {
    return ValueOf(_battle.endTimestamp);
}

bool BossEventActions::IsLineFinished(std::int32_t, std::int64_t now) const {
    return now > GetEndTimestamp();
}

BossEventActions::LineTimestamps BossEventActions::GetLineTimestamps(std::int32_t) const {
    return {GetStartTimestamp(), GetEndTimestamp()};
}

TeamScores BossEventActions::GetLineScore(std::optional<std::int64_t>, std::int32_t lineIndex) const {
    TeamScores scores;
    // All points go to `team1`; `team2` keeps its default.
    if (const Fighters* const line = FindLine(lineIndex))
        for (const auto& [id, fighter] : line->Value()) scores.team1 += ValueOf(fighter->score);
    return scores;
}

std::int64_t BossEventActions::GetGuild1(std::optional<std::int64_t> myGuildId, bool) const {
    return myGuildId.value_or(NO_GUILD);
}

std::int64_t BossEventActions::GetGuild2(std::optional<std::int64_t>, bool) const {
    return NO_GUILD;
}

bool BossEventActions::IsSkirmishModeActive(std::int32_t, std::int64_t now) const {
    // The start is included and the end is not. If the battle ends at 10000, this is true from
    // 8200 to 9999.
    return now < GetEndTimestamp() && now >= GetSkirmishModeTimestamp();
}

BossEventActions::Teams BossEventActions::GetTeams(std::optional<std::int64_t>,
                                                   std::int32_t lineIndex) const {
    Teams teams;
    if (const Fighters* const line = FindLine(lineIndex)) {
        teams.team1.reserve(line->Value().Count());
        for (const auto& [id, fighter] : line->Value()) teams.team1.push_back(fighter);
    }
    return teams;
}

std::int64_t BossEventActions::GetSkirmishModeTimestamp() const {
    return GetEndTimestamp() - SKIRMISH_SECONDS;
}

BossEventActions::FighterList BossEventActions::GetFighters(std::int64_t playerId,
                                                            std::int64_t delayedScore) const {
    FighterList fighters = GetTeams({}, 0).team1;
    // Sorts the list that `GetTeams` has built, in descending order. The line owner is compared
    // first, and the score only decides between equal owners. A player with 500 points and a
    // `delayedScore` of 120 ranks as 380, so below a fighter with 400.
    std::ranges::sort(fighters, std::greater(), [&](const std::shared_ptr<FighterLog>& fighter) {
        // A fighter may lack an id, so this is checked before the id is read.
        const bool isPlayer = fighter->id && fighter->id->Value() == playerId;
        return std::pair(ValueOf(fighter->lineOwner),
                         ValueOf(fighter->score) - (isPlayer ? delayedScore : 0));
    });
    return fighters;
}

}  // namespace game::model
