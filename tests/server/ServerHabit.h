#pragma once

#include <cstdlib>
#include <iterator>

#include "server/GameServer.h"

namespace tests {

/// Returns the habit for a test's server. The environment variable SERVER_HABIT, such as "StatusFirst", sets
/// it for all tests that call this function. Otherwise it depends on the seed, which some tests pass.
inline server::GameServer::Habit ServerHabit(std::uint32_t seed = 0) {
    using Habit = server::GameServer::Habit;
    if (const char* const name = std::getenv("SERVER_HABIT")) return engine::EnumValue<Habit>(name).value();
    constexpr auto& HABITS = engine::EnumNames<Habit>::VALUES;
    // Shift the habits by one after each round. Otherwise each habit would only occur with some of the other
    // things that depend on the seed.
    return HABITS[(seed + seed / std::size(HABITS)) % std::size(HABITS)].second;
}

}  // namespace tests
