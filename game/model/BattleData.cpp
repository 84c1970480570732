/*
 * Copies fighters out of the battle, looks up a line's scores and their changes, and describes an
 * update as text. The copies hold plain values, so the old and new scores can still be compared
 * after the battle has moved on. The lookups share `FindLine`, and the texts of lines and fighters
 * are nested into the one for the whole update.
 */
#include "game/model/BattleData.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "framework/core/Format.h"
#include "game/model/Fighters.h"

namespace game::model {
namespace {

template <class T>
std::string Join(const std::vector<T>& items, std::string_view separator) {
    std::string text;
    for (const T& item : items) {
        // Compares addresses, not contents, so that only the first item goes without a separator,
        // even if others are equal to it. With an empty list, `front()` isn't reached.
        if (&item != &items.front()) text += separator;
        text += item.ToString();
    }
    return text;
}

}  // namespace

BattleData::Fighter BattleData::Fighter::CreateFrom(std::int64_t battleId, std::int32_t lineIndex,
                                                    const FighterLog& log) {
    // Both scores start out equal, so `ScoreDiff` is 0 until the caller changes one of them.
    const std::int64_t score = ValueOf(log.score);
    return {.id = ValueOf(log.id),
            .battleId = battleId,
            .lineIndex = lineIndex,
            .currentScore = score,
            .previousScore = score,
            .name = log.Name().value_or(""),
            .lineOwner = log.IsLineOwner()};
}

void BattleData::Fighter::SortByRank(std::vector<Fighter>& team) {
    // The flag is compared first, and true is greater than false. Fighters with the same flag and
    // score keep their order.
    std::ranges::stable_sort(team, std::greater(), [](const Fighter& fighter) {
        return std::pair(fighter.lineOwner, fighter.currentScore);
    });
}

std::string BattleData::Fighter::ToString() const {
    return framework::SafeFormat("id: {0} score: {1}", id, ScoreDiff());
}

std::string BattleData::Line::ToString() const {
    constexpr std::string_view SEPARATOR = "        \n";
    return framework::SafeFormat(
        "line index: {0}\nscore team 1: {1}\nscore team 2: {2}\nteam 1: {3}\nteam 2: {4}", lineIndex,
        currentScoreTeam1, currentScoreTeam2, Join(fightersTeam1, SEPARATOR), Join(fightersTeam2, SEPARATOR));
}

const BattleData::Line* BattleData::FindLine(std::int32_t index) const {
    // The result points into `lines`, so it mustn't be used after the vector has changed.
    const auto line = std::ranges::find(lines, index, &Line::lineIndex);
    return line == lines.end() ? nullptr : &*line;
}

std::optional<TeamScores> BattleData::TryGetLineScore(std::int32_t index) const {
    const Line* const line = FindLine(index);
    if (!line) return std::nullopt;
    return TeamScores{line->currentScoreTeam1, line->currentScoreTeam2};
}

std::optional<TeamScores> BattleData::TryGetLineScoreChange(std::int32_t index) const {
    const Line* const line = FindLine(index);
    if (!line) return std::nullopt;
    // If team 1 goes from 100 to 120 while team 2 stays at 80, the result is 20 and 0. A line that
    // the update doesn't contain gives an empty result instead of zeros.
    return TeamScores{line->currentScoreTeam1 - line->prevScoreTeam1,
                      line->currentScoreTeam2 - line->prevScoreTeam2};
}

std::string BattleData::ToString() const {
    std::string text = framework::SafeFormat("update id(s): {0}\nrequest id: {1}", updateNumber, requestId);
    if (battleId)
        text += framework::SafeFormat("\nbattle id: {0}\n lines:\n{1}", *battleId, Join(lines, "\n"));
    // Experience and energy appear as changes, not as totals: from 40 to 55 is shown as 15.
    if (playerId)
        text += framework::SafeFormat("\nplayer id: {0}\nxp: {1}\nenergy: {2}", *playerId,
                                      playerCurrentXp - playerPreviousXp,
                                      playerCurrentEnergy - playerPreviousEnergy);
    return text;
}

}  // namespace game::model
