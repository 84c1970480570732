/*
 * Simulates the other fighters of a skirmish with timed callbacks. `Setup` starts a loop in which
 * `Refresh` plans up to one attack per team and schedules itself again, until `LastAttacks` plans
 * the points that the player's guild still needs. Planned attacks wait in one list per team and
 * already count when the sides are compared. When one is due, `Attack` moves its points into the
 * training's data and reports the change.
 */
#include "client/training/TrainingSkirmishBehaviour.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"

namespace client {

namespace {

using Team = TrainingData::Team;

/// How long the last phase takes, in which only the player's guild scores.
constexpr std::int64_t LAST_PHASE_SECONDS = 15;
// The margin in points that `LastAttacks` adds to the enemy's score as its goal.
constexpr std::int64_t LEAD = 200;
constexpr int LEAST_POINTS = 333;
constexpr float ENEMY_STRENGTH = 1.25f;

float Between(float from, float to) {
    return std::uniform_real_distribution(from, to)(Trainings::Random());
}
/// Returns a random whole number, for seconds or points.
std::int64_t RandomWhole(float from, float to) {
    return static_cast<std::int64_t>(Between(from, to));
}

template <class TAttacks>
std::int64_t SumOf(const TAttacks& attacks) {
    std::int64_t sum = 0;
    for (const auto& attack : attacks) sum += attack.score;
    return sum;
}

/// Returns the points of an attack. The smaller the side's share of all points, the more the attack brings.
std::int64_t PointsOf(float share, float strength) {
    // At a share of 0.5 and a strength of 1, `base + base` is 1 and the attack brings 333 to 665
    // points. A share of 0.25 makes the factor 1.5, which gives 499 to 997.
    const float base = (1 - share) * strength;
    std::uniform_int_distribution points(LEAST_POINTS, 2 * LEAST_POINTS - 1);
    return static_cast<std::int64_t>((base + base) * static_cast<float>(points(Trainings::Random())));
}

/// Returns a random fighter of the team who has no pending attack and isn't the player. 0 if there is none.
template <class TAttacks>
std::int64_t GetRandomPlayer(const Team& team, const TAttacks& pending) {
    std::vector<std::int64_t> candidates;
    for (const auto& fighter : team) {
        const bool isBusy =
            std::ranges::any_of(pending, [&](const auto& attack) { return attack.id == fighter.id; });
        if (fighter.id != MyId() && !isBusy) candidates.push_back(fighter.id);
    }
    // Without this check, `size() - 1` would wrap around to a huge index.
    if (candidates.empty()) return 0;
    std::uniform_int_distribution<std::size_t> index(0, candidates.size() - 1);
    return candidates[index(Trainings::Random())];
}

}  // namespace

void TrainingSkirmishBehaviour::Setup(Trainings::Training data, std::function<void()> onScored) {
    _onScored = std::move(onScored);
    // Other data cancels the earlier skirmish. The same data leaves a running one alone, and only
    // `_onScored` is replaced.
    if (_data != data) Stop();
    _data = std::move(data);
    const auto* const skirmish = _data ? _data->skirmish.get() : nullptr;
    if (_isRunning || !skirmish || !skirmish->IsStarted() || skirmish->HasEnded()) return;
    _isRunning = true;
    Refresh();
    GameServices::CallAt(LastPhase(), InThisSkirmish([this] { LastAttacks(); }));
}

void TrainingSkirmishBehaviour::Stop() {
    // Callbacks that are already scheduled hold the old number, so they do nothing from now on.
    ++_skirmish;
    _isRunning = false;
    _scheduledAttack1.clear();
    _scheduledAttack2.clear();
}

void TrainingSkirmishBehaviour::Refresh() {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    // Returning here ends the loop, as the next call is scheduled only at the end of this method.
    if (now >= LastPhase()) return;
    const auto mine = static_cast<float>(_data->CurrentScore() + SumOf(_scheduledAttack1));
    const auto theirs = static_cast<float>(_data->EnemyScore() + SumOf(_scheduledAttack2));
    const float total = mine + theirs;
    const auto plan = [&](Attacks& attacks, const Team& team, float score, float strength) {
        const std::int64_t attacker = GetRandomPlayer(team, attacks);
        // While neither side has points, there is no share to calculate, and the attacks bring 0.
        const std::int64_t points = total > 0 ? PointsOf(score / total, strength) : 0;
        // The fraction is dropped, so the attack is due in 2 to 7 seconds. A team whose fighters
        // are all busy skips this round.
        if (attacker != 0) Schedule(attacks, {attacker, points}, now + RandomWhole(2, 8));
    };
    plan(_scheduledAttack1, _data->team1, mine, 1);
    plan(_scheduledAttack2, _data->team2, theirs, ENEMY_STRENGTH);
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithSeconds(InThisSkirmish([this] { Refresh(); }), Between(4, 8));
}

void TrainingSkirmishBehaviour::LastAttacks() {
    const std::int64_t mine = _data->CurrentScore() + SumOf(_scheduledAttack1);
    const std::int64_t theirs = _data->EnemyScore() + SumOf(_scheduledAttack2);
    // If it's 2500 to 3000, the deficit is 700. With four mates, `least` is 333 rather than 175,
    // each attack brings 333 to 665 points, and the loop ends after two or three of them.
    std::int64_t deficit = theirs - mine + LEAD;
    const std::int64_t mates =
        std::ranges::count_if(_data->team1, [me = MyId()](const auto& fighter) { return fighter.id != me; });
    // Must come before the division by `mates`.
    if (mates == 0) return;
    const auto least = static_cast<float>(std::max<std::int64_t>(deficit / mates, LEAST_POINTS));
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto left = static_cast<float>(std::max<std::int64_t>(0, _data->skirmish->EndTimestamp() - now));
    for (std::int64_t i = 0; i < mates && deficit >= 0; ++i) {
        const std::int64_t points = RandomWhole(least, least + LEAST_POINTS);
        // If all members already have a pending attack, one of them attacks twice, because the points are
        // needed.
        const std::int64_t free = GetRandomPlayer(_data->team1, _scheduledAttack1);
        // The empty list means that nobody counts as busy.
        const std::int64_t attacker = free != 0 ? free : GetRandomPlayer(_data->team1, Attacks());
        // With less than two seconds left, the range starts at 0, because its lower end mustn't
        // exceed its upper end.
        Schedule(_scheduledAttack1, {attacker, points}, now + RandomWhole(left >= 2 ? 2.0f : 0.0f, left));
        deficit -= points;
    }
}

void TrainingSkirmishBehaviour::Attack(std::int64_t fighterId, std::int64_t score) {
    // From here on the points count as scored, so a remaining entry would make the sums count them
    // twice.
    for (Attacks* const attacks : {&_scheduledAttack1, &_scheduledAttack2})
        std::erase_if(*attacks, [fighterId](const auto& attack) { return attack.id == fighterId; });
    const bool isEnemy =
        std::ranges::find(_data->team2, fighterId, &Team::value_type::id) != _data->team2.end();
    // An enemy attack planned just before the last phase can fall due during it. Dropping it can't
    // endanger the lead, as `LastAttacks` has counted its points as scored.
    if (isEnemy && GameServices::GetCurrentTimestamp() > LastPhase()) return;
    _data->ChangeScore(fighterId, score);
    if (_onScored) _onScored();
}

void TrainingSkirmishBehaviour::Schedule(Attacks& attacks, ScheduledAttack attack, std::int64_t timestamp) {
    attacks.push_back(attack);
    GameServices::CallAt(timestamp, InThisSkirmish([this, attack] { Attack(attack.id, attack.score); }));
}

std::function<void()> TrainingSkirmishBehaviour::InThisSkirmish(std::function<void()> call) {
    return framework::Bind(this, [this, call = std::move(call), skirmish = _skirmish] {
        if (skirmish == _skirmish) call();
    });
}

std::int64_t TrainingSkirmishBehaviour::LastPhase() const {
    return _data->skirmish->EndTimestamp() - LAST_PHASE_SECONDS;
}

}  // namespace client
