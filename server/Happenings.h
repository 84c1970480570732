#pragma once

#include <span>

#include "server/World.h"

namespace server {

/// Something that can happen to a player, by itself, in a test or from the developers' console.
struct Happening {
    /// None is the beginning of another: the console would list both instead of running the shorter one.
    std::string_view name;
    std::string_view help;
    /// What its number means; empty when it takes none.
    std::string_view number;
    void (*run)(World& world, Player& player, std::int64_t number);
};

/// What other people do.
std::span<const Happening> LifeHappenings();
/// What comes by the clock, but now.
std::span<const Happening> ClockHappenings();
/// What the server does to its players.
std::span<const Happening> ServerHappenings();
/// What a player gets or loses.
std::span<const Happening> WealthHappenings();

/// All of them, in this order.
std::vector<Happening> AllHappenings();

}  // namespace server
