#pragma once

#include <span>

#include "server/World.h"

namespace server {

/// Something that can happen to a player. Townsfolk, tests and the developer console can make it happen.
struct Happening {
    /// No name may be the beginning of another: the console would list both instead of running the shorter
    /// one.
    std::string_view name;
    std::string_view help;
    /// Describes the number that `run` takes; empty if it takes none.
    std::string_view number;
    void (*run)(World& world, Player& player, std::int64_t number);
};

/// Things that other people do.
std::span<const Happening> LifeHappenings();
/// The passing of time, and scheduled things that happen now instead, such as the end of a battle.
std::span<const Happening> ClockHappenings();
/// Things that the server does to its players.
std::span<const Happening> ServerHappenings();
/// Things that a player gets or loses.
std::span<const Happening> WealthHappenings();

/// All happenings, in the order of the functions above.
std::vector<Happening> AllHappenings();

}  // namespace server
