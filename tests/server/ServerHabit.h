#pragma once

#include <cstdlib>
#include <iterator>

#include "server/GameServer.h"

namespace tests {

/// The habit of a test's server. SERVER_HABIT=StatusFirst gives it to all of them; otherwise tests that play
/// for themselves take one from their seed.
inline server::GameServer::Habit ServerHabit(std::uint32_t seed = 0) {
    using Habit = server::GameServer::Habit;
    if (const char* const name = std::getenv("SERVER_HABIT")) return engine::EnumValue<Habit>(name).value();
    constexpr auto& HABITS = engine::EnumNames<Habit>::VALUES;
    // Each round begins one later, or else a habit would always come with the same of what seeds also decide.
    return HABITS[(seed + seed / std::size(HABITS)) % std::size(HABITS)].second;
}

}  // namespace tests
