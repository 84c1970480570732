/*
 * Does the arithmetic of a training: team scores are summed from the fighters on demand, and the
 * skirmish clock is a single optional end time.
 */
#include "client/battle/TrainingData.h"

#include <algorithm>
#include <numeric>

#include "client/core/GameServices.h"

namespace client {

namespace {

using Team = TrainingData::Team;

std::int64_t SumOf(const Team& team) {
    return std::accumulate(team.begin(), team.end(), std::int64_t{0},
                           [](std::int64_t sum, const auto& fighter) { return sum + fighter.currentScore; });
}

void AddScore(Team& team, std::int64_t fighterId, std::int64_t score) {
    // Runs for the whole team before the score is added, so older differences vanish. A fighter at
    // 600 and then 700 now has 700 twice.
    for (auto& fighter : team) fighter.previousScore = fighter.currentScore;
    const auto scorer = std::ranges::find(team, fighterId, &Team::value_type::id);
    if (scorer != team.end()) scorer->currentScore += score;
}

}  // namespace

void TrainingSkirmish::Start() {
    if (!_ends) _ends = EndTimestamp();
}

void TrainingSkirmish::FinishSkirmish() {
    // One second in the past, so that comparisons which require the end to be strictly earlier
    // than now also hold at once.
    _ends = GameServices::GetCurrentTimestamp() - 1;
}

std::int64_t TrainingSkirmish::EndTimestamp() const {
    return _ends ? *_ends : GameServices::GetCurrentTimestamp() + duration;
}

bool TrainingSkirmish::HasEnded() const {
    return GameServices::GetCurrentTimestamp() >= EndTimestamp();
}

std::int64_t TrainingData::CurrentScore() const {
    return SumOf(team1);
}

std::int64_t TrainingData::EnemyScore() const {
    return SumOf(team2);
}

void TrainingData::ChangeScore(std::int64_t fighterId, std::int64_t addScore) {
    // The team without this fighter only has its previous scores brought up to date.
    AddScore(team1, fighterId, addScore);
    AddScore(team2, fighterId, addScore);
}

}  // namespace client
