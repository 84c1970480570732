#pragma once

#include <random>
#include <utility>
#include <vector>

#include "client/battle/TrainingData.h"

namespace game::model {
class GuildMember;
}

namespace client {

constexpr std::int64_t FIRST_TRAINING = -1;
constexpr std::int64_t SECOND_TRAINING = -2;
constexpr std::int64_t THIRD_TRAINING = -3;
/// The line of the third training, counted from 0. It is the last one of its battle, and the others are
/// already over.
constexpr std::int32_t SKIRMISH_LINE = 9;
/// The id of the skin that the player gets for the first training.
constexpr std::uint64_t TRAINING_SWORD = 155;

/// The trainings of the first tutorial, which creates them when it starts. They exist until the next
/// `Create`.
namespace Trainings {

using Training = std::shared_ptr<TrainingData>;

/// Creates two trainings against dummies, and one between the training camp and a guild of dummies. Both
/// guilds must already be in the state tree.
void Create();
const std::vector<Training>& Get();
/// Returns null if no training has this id.
Training Find(std::int64_t id);

/// Returns a fighter of either team, or null.
const TrainingData::Team::value_type* GetFighter(std::int64_t battleId, std::int64_t fighterId);
/// Returns whether the player's side has enough points for the goal. With `checkDisplayed`, counts only the
/// points that the screen has already shown.
bool AchievedGoal(std::int64_t id, bool checkDisplayed);
/// Returns 0 for an unknown training.
std::int32_t StepNo(std::int64_t id);
void FinishBattle(std::int64_t id);
/// Also true for trainings without a time limit.
bool IsBattleFinished(std::int64_t id);

/// Returns the master of the player's guild, or of the training camp if the player has no guild. Null if the
/// master isn't known.
std::shared_ptr<game::model::GuildMember> GetGuildMaster();
/// Creates a fighter for each member of the guild. All except the player start with a random score from
/// `pointsRange`, whose end is excluded.
TrainingData::Team CreateFighters(std::int64_t guildId, std::pair<int, int> pointsRange);

/// The random generator of the trainings and their tutorial. Tests can set its seed.
std::mt19937& Random();

}  // namespace Trainings
}  // namespace client
