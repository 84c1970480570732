#pragma once

#include <cstdint>
#include <functional>

namespace client {

/// Made-up data for new players, who aren't in a guild on the server yet: a training camp with a guild master
/// and other members, a guild of straw men, and a battle between the two. The data is written into the state
/// tree, where screens find it like the server's. Its ids are 0 or negative, unlike those of real guilds and
/// players.
namespace InitialTutorial_ServerData {

/// Adds both guilds, their members' profiles and a first message in the chat.
void Setup();
/// Adds the battle to which the last training belongs. Needs both guilds and the trainings.
void CreateTrainingData();
/// Adds a gift of attack points from the guild master. Using it calls `onUse` instead of sending a request to
/// the server.
void AddAttackPointsGift(std::int64_t amount, std::function<void()> onUse);

}  // namespace InitialTutorial_ServerData
}  // namespace client
