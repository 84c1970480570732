#pragma once

#include <string>
#include <vector>

#include "server/Documents.h"

namespace server {

class World;
struct Player;

/// The people of the town who have no client. They roll, talk, come and go around the players; how often each
/// of it happens stands in `world/habits.json`.
class Townsfolk {
public:
    /// With a bustle of 1 they live as people do, with 10 ten times as fast, with 0 not at all.
    Townsfolk(World& world, double bustle);

    /// Fills the divisions of a new world, and the guilds that have no members yet.
    static void Settle(Json& common);

    /// Season by season, the latest first. What townsfolk have done is made up, but the same in every run.
    static Json CareerOf(World& world, std::int64_t person);

    /// Lets something happen to a player in a while, if anybody lives here.
    void Expect(std::string_view happening, std::int64_t player, std::int64_t seconds);
    /// Does what is due at this second.
    void Pass();
    /// When somebody does something next.
    std::int64_t Next() const;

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

    /// What can't happen, such as a talk for which the files have no words, holds up nothing else.
    void Happen(const std::string& happening, Player& player);
    std::int64_t Later(const Habit& habit);
    /// Around whom it happens: somebody who is looking, if there is anybody.
    Player* Witness();

    World& _world;
    std::vector<Habit> _habits;
    std::vector<Plan> _plans;
};

}  // namespace server
