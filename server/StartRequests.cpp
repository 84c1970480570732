/*
 * Answers the requests with which a client starts: settings and static data, accounts, names,
 * login and the developer console. `REQUESTS` maps each task to a function, and `World::Answer`
 * finds it there and runs it with a `Call` whose reply the function fills. For tasks that begin
 * with "logged/" the world has already found the player by token; the others get a temporary
 * visitor who has only an id. Creating a player or logging in by platform therefore returns just
 * an id and a token, and `Login` later sends the actual state.
 */
#include <algorithm>
#include <charconv>

#include "server/Happenings.h"
#include "server/Requests.h"

namespace server {

namespace {

// The reply still has what `World::Answer` puts into each one, such as the time.
void Nothing(Call&) {}

void SendVersions(Call& call) {
    call.Add(call.world.Common(), {"staticdata_ts", "assets_ts"});
}

void SendStartSettings(Call& call) {
    call.Add(call.world.Common(), {"setup", "static_gamesettings", "staticdata_ts", "assets_ts"});
}

// Goes by the prefix, so a new "static..." key in the common data is sent without a change here.
// "staticdata_ts" matches as well.
void SendStaticData(Call& call) {
    for (const auto& [key, value] : call.world.Common().Members()) {
        if (key.starts_with("static")) call.Add(key, value);
    }
}

void SendFiles(Call& call) {
    call.Add("files_list", call.world.Files().List(call.Number("quality")));
}

void SendLatestVersion(Call& call) {
    call.Add(call.world.Common(), {"version_latest"});
}

// Requests under "logged/" must carry this token, because `World::Answer` finds the player by it.
void SendLogin(Call& call, const Player& player) {
    call.Add("login", Json::Object({{"id", player.id}, {"token", player.token}}));
}

// If the world has a guest, `World::CreatePlayer` returns the guest instead of somebody new. The
// country is written without an update, because the client gets the player's data only when it
// logs in.
void CreatePlayer(Call& call) {
    Player& player = call.world.CreatePlayer(call.Text("lang"));
    if (const std::string country = call.Text("country_code"); !country.empty()) {
        MutableAt(player.own, {"player", "cc"}) = country;
    }
    SendLogin(call, player);
}

/// Returns the accounts in the request, each in the form "facebook:17".
std::vector<std::string> OutsideAccounts(const Call& call) {
    std::vector<std::string> accounts;
    for (const std::string name : {"facebook", "apple", "google"}) {
        if (const std::string id = call.Text(name + "_id"); !id.empty()) accounts.push_back(name + ":" + id);
    }
    return accounts;
}

// One matching account is enough. Returns null if nobody has any of them, and so also for an empty
// list.
Player* OwnerOf(World& world, const std::vector<std::string>& accounts) {
    for (auto& [id, player] : world.Players()) {
        for (const std::string& account : accounts) {
            if (player.outsideAccounts.contains(account)) return &player;
        }
    }
    return nullptr;
}

void LoginByPlatform(Call& call) {
    const Player* owner = OwnerOf(call.world, OutsideAccounts(call));
    // `World::Answer` turns a refusal into the reply's "error".
    if (!owner) throw Refusal("No player is linked to this account.");
    SendLogin(call, *owner);
}

/// Gives the reward for linking a Facebook account, once for each player. Clients don't request it.
void RewardLinking(Call& call) {
    for (const Json& entry : At(call.world.Common(), {"static_facebookfriendsreward"}).Items()) {
        const Path mask = {"player", "fbreward_tkn"};
        const std::int64_t number = Value(entry, "no");
        // Skips entries that aren't for connecting an account and those already marked in the
        // mask. The first one left is given and ends the loop, so one call gives at most one
        // reward.
        if (Value(entry, "for_fb_conn") <= 0 || World::HasReceived(call.player, mask, number)) continue;
        return call.world.GiveOnce(call.player, mask, number, At(entry, {"reward"}));
    }
}

void LinkPlatform(Call& call) {
    const auto accounts = OutsideAccounts(call);
    Player* owner = OwnerOf(call.world, accounts);
    if (owner && owner != &call.player) {
        // Up to here nothing has changed. Only a request with "confirm" set to 1 takes the
        // accounts away from their owner.
        if (call.Number("confirm") != 1) return call.Add("set_platform_id", "need-confirm");
        // The old owner has to lose the accounts. Otherwise two players would have the same one,
        // and `OwnerOf` would return whichever comes first.
        for (const std::string& account : accounts) owner->outsideAccounts.erase(account);
        call.world.ShowAccounts(*owner);
    }
    call.player.outsideAccounts.insert(accounts.begin(), accounts.end());
    call.world.ShowAccounts(call.player);
    if (!call.Text("facebook_id").empty()) RewardLinking(call);
    call.Add("set_platform_id", "ok");
}

// An empty text means that the name can be used. The language comes from the request, because the
// visitor who asks has none stored.
void CheckName(Call& call) {
    call.Add("checkname", call.world.FindNameProblem(call.Text("name"), call.player.id, call.Text("lang")));
}

void ChangeName(Call& call) {
    const std::string name = call.Text("name");
    const std::string problem = call.world.FindNameProblem(name, call.player.id, call.player.language);
    // Refuses before anything is changed, so a bad name leaves no trace in the guild or the
    // battles.
    if (!problem.empty()) throw Refusal(problem);
    call.world.Change(call.player, Nested({"player", "name"}, name));
    call.world.ShowMember(call.player);
    // Battles have their own copies of the fighters' names.
    const Json battles = At(call.world.Common(), {"battle_log"});
    // The loop runs over its own copy, because `Change` writes to "battle_log" meanwhile.
    for (const auto& [id, battle] : battles.Members()) {
        for (const auto& [line, fighters] : At(battle, {"fighters"}).Members()) {
            const Json* const known = FindThing(fighters, call.player.id);
            if (!known) continue;
            Json fighter = *known;
            fighter.Set("nm", name);
            // Only the renamed fighter is sent, and only to those who can see this battle.
            call.world.Change(Nested({"battle_log", id, "fighters", line}, Json::List({fighter})),
                              call.world.Spectators(Number(Json(id))));
        }
    }
}

void Login(Call& call) {
    World& world = call.world;
    call.player.language = call.Text("player_lang");
    // Has to come before "onids" is added below, so that the list already includes this player.
    world.SetOnline(call.player.id, true);
    const Json& common = world.Common();
    call.Add(call.player.own, {"player", "player_skins", "gifts", "tutorial", "appsflyer_ids",
                               "boss_event_streak", "guilds_left", "season_rank_pos"});
    call.Add(common, {"setup", "season", "boss_events", "onids", "league_stats", "maintenance_upcomming"});

    const std::string guild = std::to_string(World::GuildOf(call.player));
    if (const Json& own = At(common, {"guilds", guild}); !own.IsNull()) {
        call.Add("guilds", Nested({guild}, own));
        // Comes after the whole guild was added: the fresh member data, with the current time as
        // "lts", is then merged into this same reply.
        world.ShowMember(call.player);
        call.AddApplications(World::GuildOf(call.player));
    }
    for (const auto& [id, gift] : At(call.player.own, {"gifts"}).Members()) {
        // A gift names its sender only by id, so the profile has to come along.
        call.AddProfile(Value(gift, "sender"));
    }
    for (const auto& [id, battle] : At(common, {"battle_log"}).Members()) {
        // The home screen shows the player's place among all fighters of the event.
        if (IsBossEvent(battle)) call.AddBattle(id, true);
    }
    SendChat(call);
}

void SendPlayer(Call& call) {
    call.Add(call.player.own, {"player"});
}

/// Runs a command from the developer console. Every happening is a command; the client gets the list with
/// "help".
void RunCommand(Call& call) {
    std::string line = call.Text("param");
    // The client's console marks the server's commands with a dot.
    if (line.starts_with('.')) line.erase(0, 1);
    // Without a space `find` returns npos, and the whole line is the name.
    const std::string name = line.substr(0, line.find(' '));
    const auto answer = [&](const std::string& text, bool ok) {
        call.Add("console", Json::Object({{"msg", text}, {"ok", ok}}));
    };
    // The list travels as JSON text inside "msg". Its "args" has one entry for a happening that
    // takes a number and is empty otherwise.
    if (name == "help") {
        Json help = Json::Object();
        for (const Happening& happening : AllHappenings()) {
            Json arguments = Json::List();
            if (!happening.number.empty()) arguments.Add(happening.number);
            help.Set(happening.name, Json::Object({{"desc", happening.help}, {"args", arguments}}));
        }
        return answer(help.Write(), true);
    }
    // For "roll 12" the name has 4 characters and the rest starts at 5: "12". For plain "roll"
    // that would be past the end, where `substr` throws, so `min` limits it to 4 and the rest is
    // empty.
    const std::string rest = line.substr(std::min(line.size(), name.size() + 1));
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    const auto needsNumber = [&](const Happening& one) { return one.name == name && !one.number.empty(); };
    // The number must fill the whole rest: for "12x" `end` stops at the x. This counts only for
    // happenings that need a number; others run whatever follows their name, and unknown names are
    // left for `Happen` to refuse.
    if ((error != std::errc() || end != rest.data() + rest.size()) &&
        std::ranges::any_of(AllHappenings(), needsNumber))
        return answer("not a number: " + rest, false);
    // Caught here, so that the refusal appears in the console and not as the error of the whole
    // request.
    try {
        call.world.Happen(name, call.player, number);
        answer("done", true);
    } catch (const Refusal& refusal) {
        answer(refusal.what(), false);
    }
}

// The "logged/" prefix isn't just a name: `World::Answer` demands a valid login for it. A function
// listed without the prefix can't count on data in `call.player`.
constexpr Request REQUESTS[] = {
    {"chat", Nothing},
    {"chatmultitest", Nothing},
    {"unlogged/nop", SendVersions},
    {"unlogged/getpreconfig", SendStartSettings},
    {"unlogged/getstaticdata", SendStaticData},
    {"unlogged/getfilesinfo", SendFiles},
    {"unlogged/getlatestclientversion", SendLatestVersion},
    // Nothing to add: during maintenance, every reply says how long it will last.
    {"unlogged/checkmaintenance", Nothing},
    {"unlogged/createplayer", CreatePlayer},
    {"unlogged/loginbyplatformid", LoginByPlatform},
    {"unlogged/checkname", CheckName},
    {"logged/player/changename", ChangeName},
    {"logged/player/setplatformid", LinkPlatform},
    {"logged/player/init", Login},
    {"logged/player/void", SendPlayer},
    {"logged/player/nettest", Nothing},
    {"logged/player/console", RunCommand},
};

}  // namespace

std::span<const Request> StartRequests() {
    return REQUESTS;
}

}  // namespace server
