#pragma once

#include <functional>

#include "client/battle/Trainings.h"
#include "engine/core/Routine.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Plays all other fighters of a training's skirmish: whoever is behind strikes harder, and in the end the
/// player's guild wins by a little. It goes on while the screen is away.
class TrainingSkirmishBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TrainingSkirmishBehaviour>&) {}

    /// Begins as soon as the training's skirmish has been started. `onScored` is called when somebody has
    /// struck.
    void Setup(Trainings::Training data, std::function<void()> onScored);

private:
    struct ScheduledAttack {
        std::int64_t id;
        std::int64_t score;
    };
    using Attacks = std::vector<ScheduledAttack>;

    void Stop();
    void Refresh();
    void LastAttacks();
    void Attack(std::int64_t fighterId, std::int64_t score);

    void Schedule(Attacks& attacks, ScheduledAttack attack, std::int64_t timestamp);
    /// Does nothing when another skirmish has begun by then.
    std::function<void()> InThisSkirmish(std::function<void()> call);
    std::int64_t LastPhase() const;

    Trainings::Training _data;
    std::function<void()> _onScored;
    /// Those that haven't landed yet, of both teams.
    Attacks _scheduledAttack1;
    Attacks _scheduledAttack2;
    bool _isRunning = false;
    int _skirmish = 0;
};

}  // namespace client
