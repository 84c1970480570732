#pragma once

#include <string>
#include <vector>

#include "server/Documents.h"

namespace server {

class World;
struct Player;

/// The people of the town who aren't players. They roll, chat, come online and go offline.
/// `world/habits.json` says how often they do each of these things.
class Townsfolk {
public:
    /// With a `bustle` of 1 they are as active as real people, with 10 ten times as active, and with 0 they
    /// do nothing.
    Townsfolk(World& world, double bustle);

    /// Completes a new world: adds the guilds of the other divisions, members for guilds that have none, and
    /// season points.
    static void Populate(Json& common);

    /// Returns what a person did in past seasons, latest first. For townsfolk most of this is made up from
    /// their id and level.
    static Json CareerOf(World& world, std::int64_t person);

    /// Schedules a happening for a player `seconds` from now. Does nothing if the townsfolk are switched off.
    void Schedule(std::string_view happening, std::int64_t player, std::int64_t seconds);
    /// Does what is due by now.
    void CatchUp();
    /// When `CatchUp` next has something to do; the largest value if never.
    std::int64_t NextTime() const;

private:
    struct Habit {
        std::string happening;
        double seconds = 0;
        std::int64_t next = 0;
    };

    struct Plan {
        std::string happening;
        std::int64_t player = 0;
        std::int64_t time = 0;
    };

    /// Makes something happen. If it can't, such as a talk without phrases in the files, this is only logged,
    /// so that the rest continues.
    void Happen(const std::string& happening, Player& player);
    std::int64_t ChooseNextTime(const Habit& habit);
    /// Returns the player to whom the next thing happens: a connected one, if there is any. Null without
    /// players.
    Player* ChoosePlayer();

    World& _world;
    std::vector<Habit> _habits;
    std::vector<Plan> _plans;
};

}  // namespace server
