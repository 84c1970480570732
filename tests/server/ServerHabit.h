#pragma once

#include <cstdlib>
#include <iterator>

#include "server/GameServer.h"

namespace tests {

/// How a test's server tells things. SERVER_HABIT=StatusFirst lets any test play with such a one; else who
/// plays for himself takes it from his seed.
inline server::GameServer::Habit ServerHabit(std::uint32_t seed = 0) {
    using Habit = server::GameServer::Habit;
    if (const char* const name = std::getenv("SERVER_HABIT")) return engine::EnumValue<Habit>(name).value();
    constexpr auto& HABITS = engine::EnumNames<Habit>::VALUES;
    return HABITS[seed % std::size(HABITS)].second;
}

}  // namespace tests
