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
/// Where the third one takes place. It is worth the most.
constexpr std::int32_t SKIRMISH_LINE = 9;
/// The skin that the first one brings.
constexpr std::uint64_t TRAINING_SWORD = 155;

/// The trainings of the first tutorial, which makes them when it starts. They live until the next one does.
namespace Trainings {

using Training = std::shared_ptr<TrainingData>;

/// Two against straw men, and one of the player's guild against another one. The guilds must be known.
void Create();
const std::vector<Training>& Get();
/// Null for an id that isn't a training's.
Training Find(std::int64_t id);

/// Of either team; null when there is none.
const TrainingData::Team::value_type* GetFighter(std::int64_t battleId, std::int64_t fighterId);
/// Whether the points are there, or whether the player has also seen them.
bool AchievedGoal(std::int64_t id, bool checkDisplayed);
/// 0 for an unknown training.
std::int32_t StepNo(std::int64_t id);
void FinishBattle(std::int64_t id);
/// What has no end counts as over.
bool IsBattleFinished(std::int64_t id);

/// Of the player's guild, which is the training camp for those who have none. Null when it isn't known.
std::shared_ptr<game::model::GuildMember> GetGuildMaster();
/// The guild's members, who have scored something within the range already. The player hasn't.
TrainingData::Team CreateFighters(std::int64_t guildId, std::pair<int, int> pointsRange);

/// Decides all that is left to chance in trainings.
std::mt19937& Random();

}  // namespace Trainings
}  // namespace client
