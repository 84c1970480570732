/*
 * Splits the fighters of a line into two teams, with the player's side first, and sorts them for
 * display. `GetTeams` returns its lists by value, so the other methods can filter and sort them
 * without changing the battle. The lists share their `FighterLog` objects with the battle, which
 * lets `GetPlace` find a player by pointer.
 */
#include "game/model/BattleActionsBase.h"

#include <algorithm>

#include "game/model/Battle.h"

namespace game::model {
namespace {

using FighterList = BattleActionsBase::FighterList;

/// Removes the fighters who are known to be only helping on this line. Returns how many it removed.
std::int32_t KeepLineOwners(FighterList& team) {
    // Only a value of 0 removes a fighter. One without the flag stays and is shown as an owner.
    return static_cast<std::int32_t>(std::erase_if(team, [](const std::shared_ptr<FighterLog>& fighter) {
        return fighter->lineOwner && fighter->lineOwner->Value() == 0;
    }));
}

/// Fighters without a score come last.
void SortByScore(FighterList& team) {
    // An empty optional is less than any value, so a fighter without a score comes even after one
    // with 0. Equal scores keep the order of `GetTeams`.
    std::ranges::stable_sort(team, std::greater(), [](const std::shared_ptr<FighterLog>& fighter) {
        return fighter->score ? std::optional(fighter->score->Value()) : std::nullopt;
    });
}

void SortByRank(FighterList& team) {
    std::ranges::sort(
        team, [](const auto& a, const auto& b) { return BattleActionsBase::CompareFighters(*a, *b) < 0; });
}

}  // namespace

BattleActionsBase::Teams BattleActionsBase::GetTeams(std::optional<std::int64_t> myGuildId,
                                                     std::int32_t lineIndex) const {
    Teams teams;
    const Fighters* const line = FindLine(lineIndex);
    if (!line) return teams;
    const bool isTurned = IsSecondGuild(myGuildId);
    teams.team1.reserve(line->Value().Count());
    teams.team2.reserve(line->Value().Count());
    // `isTurned` reverses the choice: for the second guild, fighters of the battle's first team go
    // to `team2`.
    for (const auto& [id, fighter] : line->Value())
        (fighter->IsInFirstTeam() != isTurned ? teams.team1 : teams.team2).push_back(fighter);
    return teams;
}

bool BattleActionsBase::IsSecondGuild(std::optional<std::int64_t> myGuildId) const {
    // This needs the unswapped order. With `swap`, the player's own guild would come first, and
    // the second guild couldn't be recognized.
    return myGuildId && *myGuildId == GetGuild2(myGuildId, false);
}

const BattleLines::Entries& BattleActionsBase::GetAllLines() const {
    // Static because the method returns a reference, which has to outlive the call.
    static const BattleLines::Entries NONE;
    return _battle.lines ? _battle.lines->Value() : NONE;
}

std::shared_ptr<FighterLog> BattleActionsBase::GetFighterAtLine(std::int64_t fighterId,
                                                                std::int32_t lineIndex) const {
    const Fighters* const line = FindLine(lineIndex);
    return line ? line->FindFighter(fighterId) : nullptr;
}

std::shared_ptr<FighterLog> BattleActionsBase::GetFighterAtRandomLine(std::int64_t id) const {
    for (const auto& [index, line] : GetAllLines())
        if (auto fighter = line->FindFighter(id)) return fighter;
    return nullptr;
}

BattleActionsBase::LineFighters BattleActionsBase::GetLineFighters(std::optional<std::int64_t> myGuildId,
                                                                   std::int32_t lineIndex) const {
    LineFighters fighters{GetTeams(myGuildId, lineIndex)};
    fighters.addTeam1 = KeepLineOwners(fighters.team1);
    fighters.addTeam2 = KeepLineOwners(fighters.team2);
    SortByScore(fighters.team1);
    SortByScore(fighters.team2);
    return fighters;
}

BattleActionsBase::Teams BattleActionsBase::GetRankedFighters(std::optional<std::int64_t> myGuildId,
                                                              std::int32_t lineIndex) const {
    Teams teams = GetTeams(myGuildId, lineIndex);
    SortByRank(teams.team1);
    SortByRank(teams.team2);
    return teams;
}

std::strong_ordering BattleActionsBase::CompareFighters(const FighterLog& a, const FighterLog& b) {
    const auto rank = [](const FighterLog& fighter) {
        return std::pair(ValueOf(fighter.lineOwner), ValueOf(fighter.score));
    };
    // The operands are reversed so that the higher rank counts as "less". An owner with 10 points,
    // (1, 10), ranks before a helper with 500, (0, 500).
    return rank(b) <=> rank(a);
}

std::int32_t BattleActionsBase::GetPlace(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex,
                                         std::int64_t playerId, std::int64_t delayedScore) const {
    const std::shared_ptr<FighterLog> me = GetFighterAtLine(playerId, lineIndex);
    if (!me) return 0;
    const Teams teams = GetRankedFighters(myGuildId, lineIndex);
    const std::int64_t shownScore = ValueOf(me->score) - delayedScore;
    for (const FighterList* const team : {&teams.team1, &teams.team2}) {
        const auto mine = std::ranges::find(*team, me);
        if (mine == team->end()) continue;
        // The search starts at the player, so without a delayed score it stops there at once.
        // Example with owners only: the scores are 100, 80 (the player), 60 and 50, and 30 points
        // are delayed. The shown score is 50, the first match is the last fighter, and the place
        // is 4.
        const auto place = std::find_if(
            mine, team->end(), [&](const auto& fighter) { return ValueOf(fighter->score) <= shownScore; });
        return place == team->end() ? 0 : static_cast<std::int32_t>(place - team->begin()) + 1;
    }
    return 0;
}

const Fighters* BattleActionsBase::FindLine(std::int32_t lineIndex) const {
    const auto* const line = GetAllLines().Find(lineIndex);
    return line ? line->get() : nullptr;
}

}  // namespace game::model
