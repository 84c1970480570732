#pragma once

#include <memory>
#include <optional>

#include "game/model/BattleData.h"

namespace game::model {
class ItemConfig;
}

namespace client {

/// What the player's side has to score in a training, and what that brings.
struct TrainingGoal {
    std::shared_ptr<const game::model::ItemConfig> reward;
    std::int64_t points = 0;
};

/// The clock of a training against another guild. It stands still until somebody starts it.
class TrainingSkirmish {
public:
    TrainingSkirmish(std::int64_t seconds, std::int64_t enemyGuildId)
        : duration(seconds), guild2Id(enemyGuildId) {}

    /// Does nothing the second time.
    void Start();
    void FinishSkirmish();
    bool IsStarted() const { return _ends.has_value(); }
    /// As long as it hasn't started, the end moves on with the time.
    std::int64_t EndTimestamp() const;
    /// From the second of its end on.
    bool HasEnded() const;

    const std::int64_t duration;
    const std::int64_t guild2Id;

private:
    std::optional<std::int64_t> _ends;
};

/// A battle of which the server only knows the dice. The player's side is team 1.
struct TrainingData {
    using Team = std::vector<game::model::BattleData::Fighter>;

    std::int64_t CurrentScore() const;
    std::int64_t EnemyScore() const;
    /// Afterwards the fighters' former scores tell who has scored just now: this one, or nobody when the
    /// points are 0 or there is no such fighter.
    void ChangeScore(std::int64_t fighterId, std::int64_t addScore);

    /// Never positive, which tells it from a real battle's.
    std::int64_t id = 0;
    /// Of the battle line that it looks like.
    std::int32_t lineIndex = 0;
    /// What the screen has shown last of the player's side.
    std::int64_t displayedScore = 0;
    /// Which roll is next: for those who look at the screen, and for the server. The first follows the second
    /// when the dice have shown the result.
    std::int32_t stepNo = 1;
    std::int32_t playButtonStepNo = 1;
    /// A tutorial has something to say there: the dice wait until it names a later step.
    std::optional<std::int32_t> waitsAtStepNo;
    /// The roll that leads to this step brings a new level.
    std::optional<std::int32_t> levelUpStepNo;
    /// Either may be missing.
    std::optional<TrainingGoal> goal;
    std::shared_ptr<TrainingSkirmish> skirmish;
    Team team1;
    Team team2;
};

}  // namespace client
