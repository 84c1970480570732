#pragma once

#include <memory>
#include <optional>

#include "game/model/BattleData.h"

namespace game::model {
class ItemConfig;
}

namespace client {

/// The points that the player's side needs in a training, and the reward for them.
struct TrainingGoal {
    std::shared_ptr<const game::model::ItemConfig> reward;
    std::int64_t points = 0;
};

/// The clock of a training against another guild. It doesn't run before `Start` is called.
class TrainingSkirmish {
public:
    TrainingSkirmish(std::int64_t seconds, std::int64_t enemyGuildId)
        : duration(seconds), guild2Id(enemyGuildId) {}

    /// Does nothing if the clock has already been started.
    void Start();
    void FinishSkirmish();
    bool IsStarted() const { return _ends.has_value(); }
    /// Before the start, this is the current time plus the whole duration.
    std::int64_t EndTimestamp() const;
    /// True as soon as `EndTimestamp` has been reached.
    bool HasEnded() const;

    const std::int64_t duration;
    const std::int64_t guild2Id;

private:
    std::optional<std::int64_t> _ends;
};

/// A practice battle that the client runs. The server only handles the player's rolls. Team 1 is the player's
/// side.
struct TrainingData {
    using Team = std::vector<game::model::BattleData::Fighter>;

    std::int64_t CurrentScore() const;
    std::int64_t EnemyScore() const;
    /// Adds points to a fighter. Afterwards `previousScore` differs from `currentScore` only for this
    /// fighter, or for nobody if `addScore` is 0 or the fighter doesn't exist.
    void ChangeScore(std::int64_t fighterId, std::int64_t addScore);

    /// Never positive, unlike the ids of real battles.
    std::int64_t id = 0;
    /// The index of the battle line whose battleground and points the training shows.
    std::int32_t lineIndex = 0;
    /// The latest score of the player's side that the screen has shown.
    std::int64_t displayedScore = 0;
    /// The points from rolls whose results the screen hasn't shown yet.
    std::int64_t rolledScore = 0;
    /// The number of the next roll, counted from 1. `playButtonStepNo` grows when the server accepts a roll,
    /// and `stepNo` catches up when the dice show the result or the training is opened again.
    std::int32_t stepNo = 1;
    std::int32_t playButtonStepNo = 1;
    /// During a tutorial, no roll is possible at this step. The tutorial sets a later step when the player
    /// may continue.
    std::optional<std::int32_t> waitsAtStepNo;
    /// The roll that leads to this step brings a new level.
    std::optional<std::int32_t> levelUpStepNo;
    /// The first two trainings have a goal, and the third has a `skirmish` instead.
    std::optional<TrainingGoal> goal;
    std::shared_ptr<TrainingSkirmish> skirmish;
    Team team1;
    Team team2;
};

}  // namespace client
