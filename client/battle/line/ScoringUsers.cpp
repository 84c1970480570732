/*
 * Gives each gain of points its own entry on the scorer's side and removes it after
 * `SHOWN_MILLISECONDS`. `AddScore` numbers the entry and schedules `RemoveScore` with that number,
 * and both redraw the side's slots from its list.
 */
#include "client/battle/line/ScoringUsers.h"

#include <algorithm>

#include "framework/core/Bind.h"
#include "framework/core/ServiceLocator.h"

namespace client {
namespace {

constexpr int SHOWN_MILLISECONDS = 1000;

}  // namespace

void ScoringUser::Describe(engine::Descriptor<ScoringUser>& d) {
    d.RequiredFields<&ScoringUser::_pop, &ScoringUser::_avatar, &ScoringUser::_score>();
}

void ScoringUser::Setup(std::int64_t userId, std::int64_t score) {
    _pop->SetActive(userId != 0);
    if (userId == 0) return;
    _avatar->Setup(userId, {.countryFlag = true});
    _score->SetText(score);
}

void ScoringUsers::Describe(engine::Descriptor<ScoringUsers>& d) {
    d.RequiredFields<&ScoringUsers::_team1, &ScoringUsers::_team2>();
}

void ScoringUsers::Side::Describe(engine::Descriptor<Side>& d) {
    d.RequiredFields<&Side::slots>();
}

void ScoringUsers::AddScores(const Fighters& team1, const Fighters& team2) {
    for (const auto& fighter : team1)
        if (fighter.ScoreDiff() > 0) AddScoreTeam1(fighter.id, fighter.ScoreDiff());
    for (const auto& fighter : team2)
        if (fighter.ScoreDiff() > 0) AddScoreTeam2(fighter.id, fighter.ScoreDiff());
}

void ScoringUsers::AddScore(Side& side, std::int64_t userId, std::int64_t score) {
    const std::int32_t id = ++_id;
    // Numbers start at 1, so 0 is left to mark free entries. In a list with the ids 4, 0, 6, the
    // new entry takes the middle; without a gap it is appended. A user who scores twice gets two
    // entries.
    const auto free = std::ranges::find(side.scores, 0, &ScoreData::id);
    (free == side.scores.end() ? side.scores.emplace_back() : *free) = {id, userId, score};
    if (framework::Services::Initialized())
        framework::Services::Core()->CallDelayer().TryToDelayCall(
            SHOWN_MILLISECONDS, framework::Bind(this, [this, id] { RemoveScore(id); }));
    Redraw(side);
}

void ScoringUsers::RemoveScore(std::int32_t id) {
    // Both sides share one counter, so the id alone finds the entry. Removing 4 from 4, 5 leaves
    // 0, 5, and 5 keeps its position. Removing 5 then drops both, because free entries at the end
    // are cut off.
    for (Side* const side : {&_team1, &_team2}) {
        const auto found = std::ranges::find(side->scores, id, &ScoreData::id);
        if (found == side->scores.end()) continue;
        *found = {};
        while (!side->scores.empty() && side->scores.back().id == 0) side->scores.pop_back();
        Redraw(*side);
    }
}

void ScoringUsers::Redraw(Side& side) {
    side.slots->RebuildSlots<ScoringUser>(side.scores, [](ScoringUser& slot, const ScoreData& score) {
        slot.Setup(score.userId, score.score);
    });
}

}  // namespace client
