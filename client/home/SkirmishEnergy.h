#pragma once

#include <cstdint>
#include <optional>

/// The energy that each fighter gets once for a battle.
namespace client::SkirmishEnergy {

struct BattleTime {
    std::int64_t start = 0;
    std::int64_t end = 0;
};

/// Of the guild's battle that is on, or else of the next one.
std::optional<BattleTime> FindBattleTime();
/// Not known means that there may be some.
bool IsClaimed();

}  // namespace client::SkirmishEnergy
