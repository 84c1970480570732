#pragma once

#include <functional>

#include "client/battle/Trainings.h"
#include "engine/core/Routine.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Controls all fighters except the player in a training's skirmish. The side that is behind attacks harder,
/// and in the end the player's guild wins, usually by a small margin. Continues while the panel is closed.
class TrainingSkirmishBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TrainingSkirmishBehaviour>&) {}

    /// Starts the attacks if the training's skirmish is running. `onScored` is called after each of them.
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
    /// Returns a callback that does nothing once this skirmish has been stopped.
    std::function<void()> InThisSkirmish(std::function<void()> call);
    std::int64_t LastPhase() const;

    Trainings::Training _data;
    std::function<void()> _onScored;
    /// The pending attacks of the two teams.
    Attacks _scheduledAttack1;
    Attacks _scheduledAttack2;
    bool _isRunning = false;
    int _skirmish = 0;
};

}  // namespace client
