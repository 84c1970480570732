#pragma once

#include <cstdint>
#include <functional>

namespace client {

/// Whom and what new players meet before the server knows them in any guild: a training camp with a guild
/// master and mates, a band of dummies, a battle between both. All of it is written into the state tree, with
/// ids that the server never gives, and shown by the same screens as everything else.
namespace InitialTutorial_ServerData {

/// Both guilds, their members' profiles and a first line in the chat.
void Setup();
/// The battle that the last training is a line of. Needs both guilds and the trainings.
void CreateTrainingData();
/// A present from the guild master. Using it does this instead of asking the server.
void AddAttackPointsGift(std::int64_t amount, std::function<void()> onUse);

}  // namespace InitialTutorial_ServerData
}  // namespace client
