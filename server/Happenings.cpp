/*
 * Makes things happen in the world on demand, such as the end of a battle, a removal from a guild
 * or a gift of gems. Tables pair a name and a description with a function that gets the world, a
 * player and a number. Functions that deal with time mostly move a stored timestamp and then call
 * `World::CatchUp`, so that the world carries out what has become due. A function that finds
 * nothing to act on may throw `Refusal`. `AllHappenings` joins the tables into one list.
 */
#include "server/Happenings.h"

#include <algorithm>

namespace server {

namespace {

/// Moves the start of the player's current or next battle, so that its first `endedLines` lines have just
/// ended. With 0 the battle begins now.
void MoveBattle(World& world, const Player& player, std::int64_t endedLines) {
    const std::int64_t guild = World::GuildOf(player);
    const Json battles = At(world.Common(), {"battle_log"});
    for (const auto& [id, battle] : battles.Members()) {
        // Takes the first battle of the guild that isn't over, in the order of the log.
        if (!HasGuild(battle, guild) || IsOver(battle)) continue;
        // The limit lets `EndBattle` pass the largest possible number, and keeps the
        // multiplication below from overflowing.
        const std::int64_t lines = std::min(endedLines, Value(battle, "linescnt"));
        // The start lies as far back as the ended lines took: with 600 seconds per line and 2
        // ended lines it is 1200 seconds ago, so the third line begins now.
        world.Change(Nested({"battle_log", id, "livets"}, world.Now() - lines * Value(battle, "linesec")),
                     world.Spectators(Number(Json(id))));
        return world.CatchUp();
    }
    throw Refusal("your guild has no battle");
}

void BeginBattle(World& world, Player& player, std::int64_t) {
    MoveBattle(world, player, 0);
}

void EndLine(World& world, Player& player, std::int64_t) {
    const auto [battle, line] = world.CurrentLine(World::GuildOf(player));
    if (battle == 0) throw Refusal("your guild isn't fighting now");
    MoveBattle(world, player, line + 1);
}

// The number is cut to the battle's number of lines, so all of them have ended.
void EndBattle(World& world, Player& player, std::int64_t) {
    MoveBattle(world, player, std::numeric_limits<std::int64_t>::max());
}

// Moves the start of the first planned event to now. The list is copied, changed and sent as a
// whole. If it is empty, `at` throws before anything changes.
void BeginBossEvent(World& world, Player&, std::int64_t) {
    std::vector<Json> plans = At(world.Common(), {"boss_events"}).Items();
    plans.at(0).Set("startts", world.Now());
    world.Change(Json::Object({{"boss_events", Json::List(std::move(plans))}}), World::Everybody);
    world.CatchUp();
}

void EndBossEvent(World& world, Player&, std::int64_t) {
    const Json battles = At(world.Common(), {"battle_log"});
    for (const auto& [id, event] : battles.Members()) {
        // The log contains battles and boss events alike. An event is over only once its end lies
        // before the current time.
        if (!IsBossEvent(event) || Value(event, "endts") < world.Now()) continue;
        // One second in the past, because an event that ends right now would still count as
        // running.
        world.Change(Nested({"battle_log", id, "endts"}, world.Now() - 1), World::Everybody);
        return world.CatchUp();
    }
    throw Refusal("there is no boss event now");
}

// Moves the season's end to now and leaves the rest to `CatchUp`.
void EndSeason(World& world, Player&, std::int64_t) {
    world.Change(Nested({"season", "s_end"}, world.Now()), World::Everybody);
    world.CatchUp();
}

// Concerns this player alone, so it calls `World::BeginDay` directly instead of letting the whole
// world catch up.
void BeginDay(World& world, Player& player, std::int64_t) {
    world.Change(player, Nested({"player", "nj_ts"}, world.Now()));
    world.BeginDay(player);
}

// An entry consists of a name, a description, the meaning of the number and the function.
// Functions that don't need the number ignore it.
constexpr Happening CLOCK[] = {
    {"wait", "lets time pass", "seconds",
     [](World& world, Player&, auto seconds) { world.Advance(seconds); }},
    {"battlestart", "starts your next battle", "", BeginBattle},
    {"lineend", "ends the current line of your battle", "", EndLine},
    {"battleend", "ends your battle", "", EndBattle},
    {"bossstart", "starts the next boss event", "", BeginBossEvent},
    {"bossend", "ends the boss event", "", EndBossEvent},
    {"seasonend", "starts a new season", "", EndSeason},
    {"newday", "renews daily rewards and offers", "", BeginDay},
};

void Kick(World& world, Player& player, std::int64_t) {
    // Read before `Join`, after which the player no longer has a guild to remember.
    const std::int64_t guild = World::GuildOf(player);
    if (guild == 0) throw Refusal("you have no guild");
    world.Join(player.id, 0);
    world.Change(player, Nested({"player", "kicked_from_guild"}, guild));
}

// Sets the player's role: 0 for an ordinary member, 1 for a deputy, 2 for the master. Both flags
// are written each time, so the previous role ends.
void Promote(World& world, Player& player, std::int64_t rank) {
    const std::int64_t guild = World::GuildOf(player);
    const Json members = At(world.Common(), {"guilds", std::to_string(guild), "members"});
    Json change =
        Nested({std::to_string(player.id)}, Json::Object({{"gm", rank == 2}, {"deputy", rank == 1}}));
    for (const auto& [id, member] : members.Members()) {
        // A new master replaces the present one. If the player already is the master, the
        // comparison gives true and the role stays; a plain false would take it away again.
        if (rank == 2 && Value(member, "gm") == 1)
            Merge(change, Nested({id, "gm"}, id == std::to_string(player.id)));
    }
    // All roles change in one update, so that clients don't see a guild with two masters in
    // between.
    world.Change(Nested({"guilds", std::to_string(guild), "members"}, change), World::GuildMates(guild));
}

// Unlike `Publish`, this reaches just one player and doesn't store the value.
void SendValue(World& world, Player& player, const char* key, const Json& value) {
    world.SendUpdate(player, Json::Object({{key, value}}));
}

/// Sends a value to all players, and stores it for clients that request it later.
void Publish(World& world, const char* key, const Json& value) {
    world.Change(Json::Object({{key, value}}), World::Everybody);
}

// Sends the client the id and token of the other player, along with the same "forceinit" that
// "restart" uses.
void Become(World& world, Player& player, std::int64_t id) {
    const Player& other = world.Enter(id);
    world.SendUpdate(
        player, Json::Object(
                    {{"login", Json::Object({{"id", other.id}, {"token", other.token}})}, {"forceinit", 1}}));
}

constexpr Happening SERVER[] = {
    {"kick", "removes you from your guild", "", Kick},
    {"promote", "makes you a member, deputy or guild master", "0 to 2", Promote},
    {"maintenance", "closes the server for a while", "seconds",
     [](World& world, Player&, auto seconds) { world.SetMaintenance(seconds); }},
    {"closingsoon", "announces that the server will close", "in seconds",
     [](World& world, Player&, auto seconds) {
         // Clients get a point in time, not a duration: 60 seconds announced at 1000 become 1060.
         Publish(world, "maintenance_upcomming", world.Now() + seconds);
     }},
    {"versionrequired", "says that your client is too old", "",
     [](World& world, Player& player, auto) { SendValue(world, player, "version_required", "9.0.0"); }},
    {"versionlatest", "says that there is a newer client", "",
     [](World& world, Player&, auto) { Publish(world, "version_latest", "9.0.0.1"); }},
    {"newpictures", "says that the list of pictures has changed", "",
     [](World& world, Player&, auto) {
         // Counting up makes the value differ from the one that clients already have.
         Publish(world, "assets_ts", Value(world.Common(), "assets_ts") + 1);
     }},
    {"restart", "restarts your client", "",
     [](World& world, Player& player, auto) { SendValue(world, player, "forceinit", 1); }},
    {"become", "logs you in as another player", "player id", Become},
};

// Replaces the amount, whereas `GiveAmount` hands it out as a reward on top of what the player
// has.
void Set(World& world, Player& player, const char* key, std::int64_t amount) {
    world.Change(player, Nested({"player", key}, amount));
}

// `what` is a key of a reward. For "skin" the number is the id of the item, not an amount.
void GiveAmount(World& world, Player& player, const char* what, std::int64_t amount) {
    world.GiveReward(player, Json::Object({{what, amount}}));
}

constexpr Happening WEALTH[] = {
    {"energy", "gives energy", "amount",
     [](World& w, Player& p, auto amount) { GiveAmount(w, p, "en", amount); }},
    {"gems", "gives gems", "amount",
     [](World& w, Player& p, auto amount) { GiveAmount(w, p, "gems", amount); }},
    {"xp", "gives experience", "amount",
     [](World& w, Player& p, auto amount) { GiveAmount(w, p, "xp", amount); }},
    {"shields", "gives shields", "amount",
     [](World& w, Player& p, auto amount) { GiveAmount(w, p, "sh", amount); }},
    {"seasonpoints", "gives season points", "amount",
     [](World& w, Player& p, auto amount) { GiveAmount(w, p, "spass_pts", amount); }},
    {"skin", "gives an item", "skin id", [](World& w, Player& p, auto id) { GiveAmount(w, p, "skin", id); }},
    {"setenergy", "sets the energy", "amount",
     [](World& w, Player& p, auto amount) { Set(w, p, "en", amount); }},
    {"setgems", "sets the gems", "amount",
     [](World& w, Player& p, auto amount) { Set(w, p, "gems", amount); }},
    {"buyoffer", "gives the contents of an offer", "offer id",
     [](World& w, Player& p, auto id) { w.BuyOffer(p, id); }},
};

}  // namespace

std::span<const Happening> ClockHappenings() {
    return CLOCK;
}

std::span<const Happening> ServerHappenings() {
    return SERVER;
}

std::span<const Happening> WealthHappenings() {
    return WEALTH;
}

// Copies the entries into one list, table by table in the order given here, and keeps the order
// within each table.
std::vector<Happening> AllHappenings() {
    std::vector<Happening> all;
    for (const auto happenings :
         {LifeHappenings(), ClockHappenings(), ServerHappenings(), WealthHappenings()}) {
        all.insert(all.end(), happenings.begin(), happenings.end());
    }
    return all;
}

}  // namespace server
