/*
 * Invents the people of the world and lets things happen to its players as time passes. `Populate`
 * works once on the data of a new world: it founds guilds, fills them with people from `Register`
 * and hands out season points. Afterwards `World::CatchUp` asks `NextTime` when something is due,
 * sets its clock to that moment and calls `CatchUp`, which runs the due plans and habits through
 * `World::Happen`. Habits repeat at random intervals, while plans run once. `CareerOf` computes a
 * person's past from their id and level, so it needs no storage until they change guilds.
 */
#include "server/Townsfolk.h"

#include <algorithm>
#include <cmath>
#include <iostream>
#include <limits>

#include "server/SampleWorld.h"
#include "server/World.h"

namespace server {

namespace {

/// Creates names, looks and levels for new people, the same in every run.
class Register {
public:
    explicit Register(const Json& common) : _people(SamplePart("people", 0)) {
        for (const Json& skin : At(common, {"static_skins"}).Items()) {
            const auto kind = static_cast<std::size_t>(Value(skin, "t"));
            // Keeps only items with both "fm" and "ff" set, because the look is drawn without
            // regard to the person. A negative kind becomes a huge number in the cast and fails
            // the range check.
            const bool isForAll = Value(skin, "fm") != 0 && Value(skin, "ff") != 0;
            if (kind >= 1 && kind <= _parts.size() && isForAll && Value(skin, "q") < 4) {
                _parts[kind - 1].push_back(Value(skin, "id"));
            }
        }
    }

    Json NewPerson(std::int64_t now) {
        const auto& names = At(_people, {"names"}).Items();
        const auto& bynames = At(_people, {"bynames"}).Items();
        const std::size_t number = _count++;
        const Json& name = names[number % names.size()];
        std::string full = Text(name.Items().at(0));
        // The first pass through the names needs no byname. With 3 names and 5 bynames, person 3
        // has name 0 again and byname (3 + 1) % 5 = 4; person 6 has name 0 with byname (6 + 2) % 5
        // = 3.
        if (const std::size_t round = number / names.size(); round > 0) {
            // The next person gets a different byname, so that few members of a guild share one.
            full += " " + Text(bynames[(number + round) % bynames.size()]);
        }
        Json look = Json::List();
        // There must be at least one item of each kind, because `Random` divides by the size. Each
        // draw also moves the generator on, so an added or reordered one changes everybody created
        // later.
        for (const auto& part : _parts) look.Add(part[Random(part.size())]);
        look.Add(Random(2));
        // Levels 4 to 39. At level 10 the person has up to 1999 points more than the level's
        // first.
        const auto level = static_cast<std::int64_t>(4 + Random(36));
        const auto xp =
            FirstXpOf(level) + static_cast<std::int64_t>(Random(static_cast<std::size_t>(200 * level)));
        return Json::Object({{"name", full},
                             {"lvl", level},
                             {"xp", xp},
                             {"cc", name.Items().at(1)},
                             {"skin", look},
                             {"lts", now - static_cast<std::int64_t>(60 + Random(90'000))},
                             {"lvlup_ts", now - static_cast<std::int64_t>(Random(400'000))}});
    }

    // Returns 0 to `below` - 1; `below` must not be 0.
    std::size_t Random(std::size_t below) { return _random() % below; }

private:
    Json _people;
    // The list for kind k is at k - 1.
    std::array<std::vector<std::int64_t>, 6> _parts;
    std::size_t _count = 0;
    std::mt19937 _random{1};
};

/// Adds the guilds of the other divisions, which have only a name, a country and a banner in the files.
/// `Calendar::Plan` adds their results of the season so far.
void FoundOtherDivisions(Json& common, Register& people) {
    // New guilds get the ids after the highest known one.
    std::int64_t id = 0;
    for (const auto& [known, guild] : At(common, {"guilds"}).Members())
        id = std::max(id, Number(Json(known)));
    const Json divisions = SamplePart("divisions", 0);
    for (const auto& [division, guilds] : divisions.Members()) {
        const std::int64_t number = Number(Json(division));
        for (const Json& guild : guilds.Items()) {
            // 12 to 19 members. Only the number is stored here; `Populate` creates the people to
            // match it.
            const auto members = static_cast<std::int64_t>(12 + people.Random(8));
            // The required level falls by 5 with each division: 15 in division 1, 10 in division
            // 2.
            MutableAt(common, {"guilds", std::to_string(++id)}) =
                Json::Object({{"n", guild.Items().at(0)},
                              {"desc", ""},
                              {"c", guild.Items().at(1)},
                              {"m", members},
                              {"banner", guild.Items().at(2)},
                              {"reqlvl", 20 - 5 * number},
                              {"open", 0},
                              {"div", number}});
            MutableAt(common, {"league_ranking"}).Add(Json::List({id, 0, 0, 0}));
        }
    }
}

}  // namespace

Townsfolk::Townsfolk(World& world, double bustle) : _world(world) {
    // Without habits `Schedule` does nothing either, so this switches off everything.
    if (bustle <= 0) return;
    const Json habits = SamplePart("habits", 0);
    for (const auto& [name, seconds] : habits.Members()) {
        // The average wait shrinks as the bustle grows: 600 seconds become 60 with a bustle of 10.
        _habits.push_back({name, seconds.AsFloat().value() / bustle, 0});
    }
    // Uses the world's clock and random numbers, so the world must have set these up before its
    // townsfolk.
    for (Habit& habit : _habits) habit.next = ChooseNextTime(habit);
}

void Townsfolk::Populate(Json& common) {
    Register people(common);
    FoundOtherDivisions(common, people);
    const std::int64_t now = Value(common, "ts");
    // Both are copies, because the loop below writes to the common data.
    const Json known = At(common, {"pinfo"});
    const Json guilds = At(common, {"guilds"});
    for (const auto& [id, guild] : guilds.Members()) {
        if (guild.Find("members")) continue;
        Json members = Json::Object();
        for (const auto& [person, profile] : known.Members()) {
            // Known people who name this guild join first, and invented ones fill it up to "m".
            if (At(profile, {"guild"}) == Json(Number(Json(id)))) members.Set(person, profile);
        }
        const auto size = static_cast<std::size_t>(Value(guild, "m"));
        // Ids are built from the guild's: guild 7 gets 7001, 7002 and so on.
        for (std::int64_t number = 1000 * Number(Json(id)) + 1; members.Members().size() < size; ++number) {
            members.Set(std::to_string(number), people.NewPerson(now));
        }
        // The first two become master and deputy, so a guild needs at least two members.
        Merge(members, Nested({members.Members()[0].name, "gm"}, true));
        Merge(members, Nested({members.Members()[1].name, "deputy"}, true));
        MutableAt(common, {"guilds", id, "members"}) = members;
    }
    Json points = Json::Object();
    // Everybody known starts with 0, which remains for those without a guild. Ids that aren't
    // positive get no points.
    for (const auto& [person, profile] : known.Members())
        if (Number(Json(person)) > 0) points.Set(person, 0);
    const auto& ranked = At(common, {"players_season_ranking"}).Items();
    for (const auto& [id, guild] : At(common, {"guilds"}).Members()) {
        for (const auto& [person, member] : At(guild, {"members"}).Members()) {
            const auto place = std::ranges::find(ranked, Number(Json(person)), Number) - ranked.begin();
            const bool isRanked = place < std::ssize(ranked);
            // With 10 people in the ranking, the first gets 640 + 25 * 10 = 890 and the last 665.
            // All others stay below 600, so the points agree with the ranking.
            const auto earned = isRanked ? 640 + 25 * (std::ssize(ranked) - place)
                                         : static_cast<std::int64_t>(people.Random(600));
            if (Number(Json(person)) > 0) points.Set(person, earned);
        }
    }
    MutableAt(common, {"season_points"}) = points;
}

Json Townsfolk::CareerOf(World& world, std::int64_t person) {
    constexpr std::int64_t LEVELS_OF_A_SEASON = 5;
    const std::string key = std::to_string(person);
    const auto& known = At(world.Common(), {"player_history", key}).Items();
    // What players did is on record, so nothing has to be made up.
    if (world.FindPlayer(person)) return Json::List(known);
    const Json profile = world.Profile(person);
    const std::int64_t guild = Value(profile, "guild");
    const std::int64_t level = Value(profile, "lvl");
    const auto& trophies = At(world.Common(), {"guild_history", std::to_string(guild), "trophies"}).Items();
    const std::int64_t running = Number(At(world.Common(), {"season", "no"}));
    // Invented seasons start after the latest recorded one, not before the person joined their
    // guild, and reach back one season per five levels. In season 12, somebody of level 23 without
    // a record gets 23 / 5 = 4 seasons: 8 to 11.
    const std::int64_t first =
        std::max({known.empty() ? 1 : Value(known.front(), "s") + 1, running - level / LEVELS_OF_A_SEASON,
                  Number(At(world.Common(), {"joined_in_season", key}))});
    Json career = Json::List();
    for (std::int64_t season = running - 1; guild != 0 && season >= first; --season) {
        const bool hasWon =
            std::ranges::any_of(trophies, [=](const Json& trophy) { return Value(trophy, "s") == season; });
        // Depends only on the person and the season, so each call tells the same story. For person
        // 7001 in season 10 it is 7051 % 9 = 4; at level 23 the first two deeds are then 27 and 7.
        const std::int64_t luck = (person + 5 * season) % 9;
        const Json deeds =
            Json::List({level + luck, level / 4 + luck / 2, hasWon ? 1 : 0, luck % 3, luck / 4, 0});
        career.Add(Json::Object({{"g", guild}, {"s", season}, {"v", deeds}}));
    }
    // The record is older than everything invented above, so appending it keeps the latest season
    // first.
    for (const Json& season : known) career.Add(season);
    return career;
}

void Townsfolk::Schedule(std::string_view happening, std::int64_t player, std::int64_t seconds) {
    if (!_habits.empty()) _plans.push_back({std::string(happening), player, _world.Now() + seconds});
}

void Townsfolk::CatchUp() {
    // Due plans leave the list before they run, and the loop uses a copy, because a happening may
    // schedule another one and so change `_plans`.
    const std::vector<Plan> plans = _plans;
    std::erase_if(_plans, [&](const Plan& plan) { return plan.time <= _world.Now(); });
    for (const Plan& plan : plans) {
        // Looked up only now, by id. A plan for somebody who isn't a player is dropped silently.
        Player* player = _world.FindPlayer(plan.player);
        if (plan.time <= _world.Now() && player) Happen(plan.happening, *player);
    }
    for (Habit& habit : _habits) {
        if (habit.next > _world.Now()) continue;
        // The next time is set before the happening runs, so it moves on even if that is refused.
        habit.next = ChooseNextTime(habit);
        if (Player* player = ChoosePlayer()) Happen(habit.happening, *player);
    }
}

void Townsfolk::Happen(const std::string& happening, Player& player) {
    try {
        // Only refusals are caught; any other exception ends the whole `CatchUp`.
        _world.Happen(happening, player);
    } catch (const Refusal& refusal) {
        std::cerr << "happening \"" << happening << "\" failed: " << refusal.what() << "\n";
    }
}

std::int64_t Townsfolk::NextTime() const {
    std::int64_t next = std::numeric_limits<std::int64_t>::max();
    for (const Habit& habit : _habits) next = std::min(next, habit.next);
    for (const Plan& plan : _plans) next = std::min(next, plan.time);
    return next;
}

// The logarithm of an even random number gives this distribution: with 600 seconds on average, a
// draw of 5000 means -ln(0.5) * 600, about 416 seconds. Draws start at 1, because the logarithm of
// 0 is infinite. A draw of 10000 gives 0, which is raised to 1 second, so that the loop in
// `World::CatchUp` gets ahead.
std::int64_t Townsfolk::ChooseNextTime(const Habit& habit) {
    // Exponentially distributed, like the time between raindrops: how long to wait for the next one doesn't
    // depend on when the last one fell.
    const double wait = -std::log(_world.Random(1, 10'000) / 10'000.0) * habit.seconds;
    return _world.Now() + std::max<std::int64_t>(1, std::llround(wait));
}

Player* Townsfolk::ChoosePlayer() {
    std::vector<Player*> all;
    std::vector<Player*> looking;
    for (auto& [id, player] : _world.Players()) {
        all.push_back(&player);
        if (player.connections > 0) looking.push_back(&player);
    }
    if (all.empty()) return nullptr;
    return _world.Any(looking.empty() ? all : looking);
}

}  // namespace server
