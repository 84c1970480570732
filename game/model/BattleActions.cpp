/*
 * Answers questions about a battle between two guilds from the fields of `_battle`, such as its
 * times, scores and best players. The times of a line follow from the battle's start and a fixed
 * duration per line. Scores and hero previews are turned if the given guild is the second one, so
 * that it comes first. Scores per player are summed over all lines once and kept in
 * `_cachedScores` until `Battle` asks to forget them because its data has changed.
 */
#include "game/model/BattleActions.h"

#include <algorithm>

#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"
#include "game/model/Battle.h"

namespace game::model {
namespace {

// The span doesn't own the ids, so it mustn't outlive the array.
std::span<const std::int64_t> ListOf(const std::shared_ptr<framework::Array<std::int64_t>>& ids) {
    if (!ids) return {};
    return ids->Value();
}

TeamScores Turned(std::int64_t score1, std::int64_t score2, bool isTurned) {
    return isTurned ? TeamScores{score2, score1} : TeamScores{score1, score2};
}

}  // namespace

std::int64_t BattleActions::GetStartTimestamp() const {
    return GetLineTimestamps(0).start;
}

std::int64_t BattleActions::GetEndTimestamp() const {
    // Without lines, the index is -1, and the end of that line is the battle's start.
    return GetLineTimestamps(GetLinesCount() - 1).end;
}

bool BattleActions::IsMyBattle(std::optional<std::int64_t> myGuildId) const {
    return IsFirstGuild(myGuildId) || IsSecondGuild(myGuildId);
}

bool BattleActions::IsLineFinished(std::int32_t lineIndex, std::int64_t now) const {
    const auto& finished = _battle.finishedLinesCount;
    return (finished && lineIndex < finished->Value()) || now >= GetLineTimestamps(lineIndex).end;
}

BattleActions::LineTimestamps BattleActions::GetLineTimestamps(std::int32_t lineIndex) const {
    const std::int64_t duration = ValueOf(_battle.lineDurationSec);
    const std::int64_t start = ValueOf(_battle.liveTimestamp) + duration * lineIndex;
    return {start, start + duration};
}

TeamScores BattleActions::GetLineScore(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const {
    const auto& finished = _battle.finishedLinesCount;
    // The sums belong to the line that finished last, so with 3 finished lines they apply to index
    // 2 only. Other lines are added up from their fighters, and a line that hasn't arrived scores
    // 0 to 0.
    const bool isSummed = finished && _battle.scoreSum1 && _battle.scoreSum2 &&
                          lineIndex == std::int64_t{finished->Value()} - 1;
    std::int64_t score1 = 0;
    std::int64_t score2 = 0;
    if (isSummed) {
        score1 = _battle.scoreSum1->Value();
        score2 = _battle.scoreSum2->Value();
    } else if (const Fighters* const line = FindLine(lineIndex)) {
        for (const auto& [id, fighter] : line->Value())
            (fighter->IsInFirstTeam() ? score1 : score2) += ValueOf(fighter->score);
    }
    const TeamScores scores = Turned(score1, score2, IsSecondGuild(myGuildId));
    if (framework::Services::Initialized())
        framework::Services::Log()->Info(
            framework::SafeFormat(isSummed ? "line {0} from ScoreSum - scoreTeam1: {1}, scoreTeam2:{2}"
                                           : "line {0} - scoreTeam1: {1}, scoreTeam2: {2}",
                                  lineIndex, scores.team1, scores.team2));
    return scores;
}

std::int64_t BattleActions::GetGuild1(std::optional<std::int64_t> myGuildId, bool swap) const {
    // For guilds 5 and 8, a member of 8 who asks for a swap gets 8 here and 5 from `GetGuild2`.
    // Members of 5 and outsiders get 5 and 8 either way.
    return swap && IsMyBattle(myGuildId) ? *myGuildId : ValueOf(_battle.guild1Id);
}

std::int64_t BattleActions::GetGuild2(std::optional<std::int64_t> myGuildId, bool swap) const {
    return ValueOf(swap && IsSecondGuild(myGuildId) ? _battle.guild1Id : _battle.guild2Id);
}

bool BattleActions::IsSkirmishModeActive(std::int32_t lineIndex, std::int64_t now) const {
    return !IsLineFinished(lineIndex, now) && now >= GetStartTimestamp();
}

std::span<const std::int64_t> BattleActions::GetHeroPreviews1(std::optional<std::int64_t> myGuildId) const {
    return ListOf(IsSecondGuild(myGuildId) ? _battle.heroPreviews2 : _battle.heroPreviews1);
}

std::span<const std::int64_t> BattleActions::GetHeroPreviews2(std::optional<std::int64_t> myGuildId) const {
    return ListOf(IsSecondGuild(myGuildId) ? _battle.heroPreviews1 : _battle.heroPreviews2);
}

std::int32_t BattleActions::GetDetailedLinesCount() const {
    return static_cast<std::int32_t>(GetAllLines().Count());
}

std::int32_t BattleActions::GetLinesCount() const {
    // The announced count may be missing or lower than the number of lines that have arrived, so
    // the larger one is used.
    return std::max(GetDetailedLinesCount(), ValueOf(_battle.linesCount));
}

std::vector<std::int32_t> BattleActions::GetLinesOrder() const {
    std::vector<std::int32_t> indexes;
    indexes.reserve(GetAllLines().Count());
    for (const auto& [index, line] : GetAllLines()) indexes.push_back(index);
    std::ranges::sort(indexes, std::greater());
    return indexes;
}

std::optional<std::int64_t> BattleActions::TryGetNextLineEndTimestamp(std::int64_t now) const {
    std::optional<std::int64_t> next;
    for (const auto& [index, line] : GetAllLines()) {
        const std::int64_t end = GetLineTimestamps(index).end;
        // A line that ends exactly now is skipped. Taking the minimum makes the result independent
        // of the order of the lines.
        if (end > now && (!next || end < *next)) next = end;
    }
    return next;
}

std::int64_t BattleActions::GetSkirmishModeTimestampForLine(std::int32_t lineIndex) const {
    return GetLineTimestamps(lineIndex).start;
}

TeamScores BattleActions::GetResult(std::optional<std::int64_t> myGuildId) const {
    return Turned(ValueOf(_battle.totalScore1), ValueOf(_battle.totalScore2), IsSecondGuild(myGuildId));
}

std::int32_t BattleActions::LineOwnerIndex(std::int64_t playerId) const {
    for (const auto& [index, line] : GetAllLines()) {
        const auto fighter = line->FindFighter(playerId);
        if (fighter && fighter->IsLineOwner()) return index;
    }
    return -1;
}

BattleActions::PlayerScore BattleActions::GetMyScore(std::int64_t playerId) const {
    const PlayerScore* const score = GetScores().Find(playerId);
    return score ? *score : PlayerScore();
}

BattleActions::BestPlayer BattleActions::GetBestChampionScore() const {
    BestPlayer best;
    // Of equal scores, the first one found stays.
    for (const auto& [playerId, score] : GetScores())
        if (score.champion > best.score) best = {playerId, score.champion};
    return best;
}

BattleActions::BestPlayer BattleActions::GetBestTankScore() const {
    BestPlayer best;
    std::int64_t bestTimestamp = 0;
    for (const auto& [playerId, score] : GetScores()) {
        // Equal numbers of shields are decided by the earlier latest crush: with 4 shields each, a
        // crush at 450 beats one at 500, in whichever order the players are visited.
        const bool isBetter = score.shields > best.score ||
                              (score.shields == best.score && score.latestCrushTimestamp < bestTimestamp);
        if (!isBetter) continue;
        best = {playerId, score.shields};
        bestTimestamp = score.latestCrushTimestamp;
    }
    return best;
}

bool BattleActions::IsFirstGuild(std::optional<std::int64_t> myGuildId) const {
    return myGuildId && *myGuildId == ValueOf(_battle.guild1Id);
}

const BattleActions::CachedScores& BattleActions::GetScores() const {
    // An empty cache means that nothing has been summed yet, so a battle without fighters is
    // searched again on each call.
    if (!_cachedScores.IsEmpty()) return _cachedScores;
    for (const auto& [index, line] : GetAllLines()) {
        for (const auto& [id, fighter] : line->Value()) {
            // Bots have negative ids. They only count in battles that the client creates itself, whose ids
            // aren't above 0.
            if (_battle.id > 0 && fighter->id && id <= 0) continue;
            CachedScore* score = _cachedScores.Find(id);
            if (!score) score = &_cachedScores.Set(id, {});
            score->champion += ValueOf(fighter->score);
            score->shields += ValueOf(fighter->shieldsCrushed);
            score->latestCrushTimestamp =
                std::max(score->latestCrushTimestamp, ValueOf(fighter->shieldCrushedTimestamp));
        }
    }
    return _cachedScores;
}

}  // namespace game::model
