/*
 * Keeps the state of the whole game, the shared part in `_common` and each player's part in `own`,
 * and answers the clients' requests. `Answer` first lets everything happen that is due by now,
 * then finds the function for the task and runs it for the caller. Changes that clients should see
 * go through `Change`, which merges them into the state and hands them to `SendUpdate`: the caller
 * gets them in the reply, other connected players in their pending updates. Guilds, invitations,
 * chat and battles are all built on this. The game's time `_now` stands still between calls of
 * `CatchUp`, so everything within one request has the same time.
 */
#include "server/World.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "server/Happenings.h"
#include "server/Requests.h"
#include "server/SampleWorld.h"

namespace server {

namespace {

constexpr std::int64_t WREN = 1001;
/// New players get ids above this one.
constexpr std::int64_t NEWCOMERS = 2000;
// Above this number `AddChat` keeps only the newest half, so it doesn't have to trim the chat at
// each message.
constexpr std::size_t MOST_MESSAGES = 400;

/// The parts of the sample world that belong only to Wren.
constexpr std::array PRIVATE_KEYS = {"player",      "player_skins",    "gifts",           "offers",
                                     "shop_promo",  "invitation_list", "player2facebook", "boss_event_streak",
                                     "guilds_left", "appsflyer_ids",   "tutorial",        "season_rank_pos"};

// Searches the lists in this order, so the first would win if two had the same task. Returns null
// for an unknown task.
const Request* FindRequest(std::string_view task) {
    for (const auto requests :
         {StartRequests(), BattleRequests(), GuildRequests(), PlayerRequests(), ShopRequests()}) {
        const auto found = std::ranges::find(requests, task, &Request::task);
        if (found != requests.end()) return &*found;
    }
    return nullptr;
}

/// Returns the part of a profile that a guild stores for its members.
Json MemberOf(const Json& profile) {
    // The guild isn't among the fields: `Profile` derives it from the guild under which the member
    // is stored.
    Json member = Json::Object();
    Copy(profile, {"name", "lvl", "xp", "skin", "horse", "cc", "av", "lts", "lvlup_ts"}, member);
    return member;
}

/// Returns a guild's number of members and their total strength.
Json Measured(const Json& members) {
    // Both numbers are derived from the members, so they have to be measured again after each
    // change to them, as `ChangeMember` does.
    std::int64_t strength = 0;
    for (const auto& [id, member] : members.Members()) strength += StrengthOf(Value(member, "lvl"));
    return Json::Object({{"m", std::ssize(members.Members())}, {"p", strength}});
}

/// Returns a mount of the same rarity instead of an item that is worn, and any other item unchanged. Nobody
/// needs a worn item twice: players who got it in one season would get only energy in the next.
Json MountFor(const Json& common, const Json& skin) {
    constexpr std::int64_t MOUNT = 7;
    const Json& skins = At(common, {"static_skins"});
    const Json* const item = FindThing(skins, Number(skin));
    if (!item || Value(*item, "t") > LAST_WORN) return skin;
    // The first mount of the rarity is taken, so all worn items of one rarity become the same
    // mount. If there is none, the item stays.
    for (const Json& mount : skins.Items())
        if (Value(mount, "t") == MOUNT && Value(mount, "q") == Value(*item, "q")) return At(mount, {"id"});
    return skin;
}

/// Repeats the few seasons from the files until there are enough for about two years.
void AddLaterSeasons(Json& common) {
    constexpr std::int64_t LAST = 30;
    std::vector<Json> seasons = At(common, {"static_seasons"}).Items();
    // Each copy gets the number after the last one. With seasons 1 to 4 in the files, season 5
    // repeats 1, season 8 repeats 4, and season 9 repeats 5, which is again 1. The list must not
    // be empty.
    for (std::size_t i = 0; Value(seasons.back(), "no") < LAST; ++i) {
        Json season = seasons[i];
        season.Set("no", Value(seasons.back(), "no") + 1);
        seasons.push_back(std::move(season));
    }
    common.Set("static_seasons", Json::List(std::move(seasons)));
}

/// Copies the running season's rewards to all later seasons, with mounts instead of items that are worn.
void SpreadSeasonPass(Json& common) {
    const Json running = At(common, {"season", "no"});
    std::vector<Json> tiers = At(common, {"static_seasonpasses"}).Items();
    // Taken before the loop, because `tiers` grows in it and only the tiers from the files may be
    // copied. With 50 tiers and season 4 of 30 running, 26 * 50 = 1300 are added.
    const std::size_t count = tiers.size();
    for (const Json& season : At(common, {"static_seasons"}).Items()) {
        if (Value(season, "no") <= Number(running)) continue;
        for (std::size_t i = 0; i < count; ++i) {
            // A copy, not a reference: `push_back` below may move the whole list in memory.
            Json tier = tiers[i];
            tier.Set("season_no", At(season, {"no"}));
            for (const char* kind : {"normal", "premium"}) {
                Json& reward = MutableAt(tier, {kind});
                if (const Json* skin = reward.Find("skin")) reward.Set("skin", MountFor(common, *skin));
                if (!reward.Find("skins")) continue;
                Json mounts = Json::List();
                for (const Json& skin : At(reward, {"skins"}).Items()) mounts.Add(MountFor(common, skin));
                reward.Set("skins", mounts);
            }
            tiers.push_back(std::move(tier));
        }
    }
    common.Set("static_seasonpasses", Json::List(std::move(tiers)));
}

// Seconds since 1970. Used only for the start; from then on `ClockTime` adds the time that has
// passed, so setting the computer's clock has no effect on a running game.
std::int64_t SystemTime() {
    return std::chrono::duration_cast<std::chrono::seconds>(
               std::chrono::system_clock::now().time_since_epoch())
        .count();
}

}  // namespace

void Call::Add(const Json& tree, Path keys) {
    for (const std::string_view key : keys) {
        // Keys that the tree lacks are left out, so callers may list optional ones.
        if (const Json* value = tree.Find(key)) Add(key, *value);
    }
}

void Call::AddProfile(std::int64_t id) {
    const Json profile = world.Profile(id);
    // An unknown id adds nothing.
    if (!profile.IsNull()) Add("pinfo", Nested({std::to_string(id)}, profile));
}

void Call::AddApplications(std::int64_t guild) {
    Json applications = Json::Object();
    for (const auto& [id, application] : At(world.Common(), {"guild_applications"}).Members()) {
        if (Value(application, "g") != guild) continue;
        applications.Set(id, application);
        // Applicants aren't members yet, so their names reach the client only with their profiles.
        AddProfile(Value(application, "p"));
    }
    // Added even if there are none, so that the client gets an empty list.
    Add("guild_applications", applications);
}

void Call::AddGuild(std::int64_t id, bool withMembers) {
    // Its own copy, so that removing the members below doesn't touch the world.
    Json guild = At(world.Common(), {"guilds", std::to_string(id)});
    if (guild.IsNull()) return;
    if (!withMembers) guild.Remove("members");
    Add("guilds", Nested({std::to_string(id)}, guild));
}

void Call::AddBattle(const std::string& id, bool withFighters) {
    Json battle = world.FindBattle(server::Number(Json(id)));
    // Unlike a missing guild, a missing battle ends the request, because the client is asking for
    // this battle.
    if (battle.IsNull()) throw Refusal(Translate("T_BATTLE_OVER"));
    for (const char* guild : {"guild1", "guild2"}) {
        AddGuild(Value(battle, guild), withFighters);
    }
    if (!withFighters) battle.Remove("fighters");
    Add("battle_log", Nested({id}, battle));
}

// C++ initializes members in the order of their declaration, whatever the order here. The clock
// needs the start, the sample world needs the clock's start, and the calendar and the townsfolk
// receive the world itself, so they have to be declared last.
World::World(Settings settings)
    : _settings(std::move(settings)),
      _random(_settings.seed ? *_settings.seed : std::random_device()()),
      _start(_settings.now.value_or(SystemTime())),
      _now(_start),
      _files(_settings.files),
      _common(SampleWorld(_start, _settings.http)),
      _calendar(*this),
      _townsfolk(*this, _settings.bustle) {
    Player& wren = _players[WREN];
    wren.id = WREN;
    // With a fixed token, clients can continue as Wren after the server has been restarted.
    wren.token = _settings.wrensAccounts.empty() ? NewToken() : "wren";
    wren.outsideAccounts = _settings.wrensAccounts;
    wren.own = Json::Object();
    for (const char* key : PRIVATE_KEYS) {
        // Moves Wren's parts out of the common data, where other players' requests could otherwise
        // find them.
        if (const Json* value = _common.Find(key)) wren.own.Set(key, *value);
        _common.Remove(key);
    }
    ShowAccounts(wren);
    // The order of these steps matters. The season passes are spread over the seasons added just
    // before, and the measuring below counts the members that `Populate` creates. `Plan` follows
    // when all guilds exist.
    AddLaterSeasons(_common);
    SpreadSeasonPass(_common);
    Townsfolk::Populate(_common);
    const Json guilds = At(_common, {"guilds"});
    for (const auto& [id, guild] : guilds.Members())
        Merge(MutableAt(_common, {"guilds", id}), Measured(At(guild, {"members"})));
    _calendar.Plan();
    // Comes last, because `Enter` needs the finished members to find the guest's profile. It
    // throws if nobody has this id.
    if (_settings.guest != 0) Enter(_settings.guest);
}

Json World::Answer(const Json& request, std::int64_t asker) {
    const std::string task = Text(At(request, {"task"}));
    // Runs while there is no caller, so what happened in the meantime goes into the pending
    // updates and not into this reply.
    CatchUp();
    // Stands in for the player in requests without a login, and is gone after the answer.
    Player visitor{.id = asker};
    _reply = Json::Object();
    _caller = &visitor;
    try {
        const Request* found = FindRequest(task);
        if (!found) throw Refusal("unknown request: " + task);
        if (task.starts_with("logged/")) {
            // May be null until the next line, which ends the request before anyone uses it.
            _caller = FindPlayer(Text(At(request, {"token"})));
            if (!_caller) throw Refusal("This login isn't valid any more.");
            // The new day, the energy and the tutorial come before the answer, so that it works
            // with current data. The caller is already set, so their changes are part of the
            // reply.
            BeginDay(*_caller);
            RefillEnergy(*_caller);
            SaveTutorial(*_caller, request);
        }
        Call call{*this, *_caller, request, _reply};
        found->answer(call);
    } catch (const Refusal& refusal) {
        // What the reply already contains stays in it, next to the error.
        _reply.Set("error", refusal.what());
    }
    // The visitor is about to go out of scope, and later changes must not be written into this
    // reply.
    _caller = nullptr;
    if (const Json* id = request.Find("req_id")) _reply.Set("req_id", *id);
    _reply.Set("ts", Now());
    // The remaining seconds, not the end, so the client doesn't have to agree about the time.
    if (_maintenanceEnd > Now()) _reply.Set("maintenance_on", _maintenanceEnd - Now());
    // A member isn't moved by itself on return, hence the explicit move. The next request starts
    // with a new object.
    return std::move(_reply);
}

void World::SaveTutorial(Player& player, const Json& request) {
    const Json* const version = request.Find("tut_ver");
    // Only requests with a tutorial version carry a save.
    if (!version) return;
    Json save = At(player.own, {"tutorial"});
    save.Set("tut_ver", *version);
    if (const Json* step = request.Find("return_to_step")) save.Set("ret_to_step", *step);
    // Nothing is sent if the save is the same as before.
    if (!(save == At(player.own, {"tutorial"}))) Change(player, Json::Object({{"tutorial", save}}));

    // The tutorial's rewards by step. Any save may get lost, so each one gives all the rewards that are due.
    static const std::pair<std::int64_t, Json> REWARDS[] = {{7, Json::Object({{"skin", 256}})},
                                                            {47, Json::Object({{"skin", 155}})},
                                                            {80, Json::Object({{"gems", 2}})},
                                                            {97, Json::Object({{"skin", 153}, {"c1", 2}})}};
    for (const auto& [step, reward] : REWARDS) {
        // After step 7 was rewarded, a save with step 85 gives the rewards of 47 and 80. The table
        // has to be sorted by step: a higher one placed first would raise the mark above the lower
        // ones, which would then be skipped.
        if (step > player.rewardedTutorialStep && step <= Value(request, "step_no")) {
            player.rewardedTutorialStep = step;
            GiveReward(player, reward);
        }
    }
}

void World::CatchUp() {
    // Read once, so the loop has a fixed goal even if the clock moves on meanwhile.
    const std::int64_t end = ClockTime();
    while (true) {
        // Goes from one event to the next instead of jumping to the end, so each sees the time at
        // which it was due. If the clock goes from 100 to 160 with events at 130 and 150, they run
        // at 130 and 150. The loop ends only because both sources name a later time after they
        // have caught up.
        const std::int64_t next = std::min(_calendar.NextTime(), _townsfolk.NextTime());
        if (next > end) break;
        // An event that was due earlier must not turn the clock back.
        _now = std::max(_now, next);
        _calendar.CatchUp();
        _townsfolk.CatchUp();
    }
    _now = std::max(_now, end);
}

// Moving the start works for both kinds of clock, because `ClockTime` counts from it.
void World::Advance(std::int64_t seconds) {
    _start += seconds;
    CatchUp();
}

void World::Happen(std::string_view name, Player& player, std::int64_t number) {
    for (const Happening& happening : AllHappenings()) {
        if (happening.name == name) return happening.run(*this, player, number);
    }
    throw Refusal("unknown happening: " + std::string(name));
}

void World::SetMaintenance(std::int64_t seconds) {
    // A number of 0 or less ends the maintenance at once.
    _maintenanceEnd = seconds > 0 ? Now() + seconds : 0;
    // The announcement is over. Clients that miss this update receive the 0 when they log in again.
    Change(Json::Object({{"maintenance_upcomming", 0}}), Everybody);
    if (seconds <= 0) return;
    // Sent without being stored, because `Answer` computes the rest of the time for each reply
    // from `_maintenanceEnd`.
    for (auto& [id, player] : _players) SendUpdate(player, Json::Object({{"maintenance_on", seconds}}));
}

std::int64_t World::ClockTime() const {
    // With a time given in the settings the clock stands still, and only `Advance` moves it.
    if (_settings.now) return _start;
    // Includes the time that the computer was asleep, as the clients' clocks do.
    const auto passed = engine::TimeSource().NowWithSleep() - _started;
    return _start + std::chrono::duration_cast<std::chrono::seconds>(passed).count();
}

// Both limits are included: `Random(1, 6)` is 1 plus a remainder of 0 to 5. `to` must not be below
// `from`.
int World::Random(int from, int to) {
    // Standard distributions give different numbers with each standard library, so none is used here.
    return from + static_cast<int>(_random() % static_cast<std::uint32_t>(to - from + 1));
}

Player* World::FindPlayer(std::string_view token) {
    for (auto& [id, player] : _players) {
        if (player.token == token) return &player;
    }
    // Without the tutorial, or without any token, an unknown login means the guest; null if there
    // is none. Otherwise the client becomes a newcomer and keeps the token it came with, so its
    // next request finds the same player.
    if (!_settings.hasTutorial || token.empty()) return FindPlayer(_settings.guest);
    Player& newcomer = CreatePlayer();
    newcomer.token = token;
    return &newcomer;
}

Player* World::FindPlayer(std::int64_t id) {
    const auto found = _players.find(id);
    return found == _players.end() ? nullptr : &found->second;
}

Player& World::CreatePlayer(std::string_view language) {
    // With a guest in the settings nobody new is created.
    if (Player* guest = FindPlayer(_settings.guest)) return *guest;
    // The first newcomer gets 2001 and the number 1 in the name.
    const std::int64_t id = NEWCOMERS + ++_newcomers;
    Player& player = AddPlayer(id);
    const Json newcomer = SamplePart("newcomer", Now());
    // Replaces whole entries of the data copied from Wren, "player" included. The id and the name
    // can therefore be set only afterwards.
    for (const auto& [key, value] : newcomer.Members()) player.own.Set(key, value);
    MutableAt(player.own, {"player", "id"}) = id;
    MutableAt(player.own, {"player", "name"}) =
        Translate("T_NEWCOMER", language) + " " + std::to_string(_newcomers);
    if (_settings.hasTutorial) player.own.Set("tutorial", Json::Object({{"ret_to_step", 0}, {"tut_ver", 0}}));
    return player;
}

Player& World::Enter(std::int64_t id) {
    // Entering twice gives the same player, whose data stays as it is.
    if (Player* known = FindPlayer(id)) return *known;
    // Has to be read before `AddPlayer`: once the player exists, `Profile` would return the data
    // copied from Wren instead.
    const Json profile = Profile(id);
    if (profile.IsNull() || id <= 0) throw Refusal("nobody has the id " + std::to_string(id));
    Player& player = AddPlayer(id);
    // Emptied, so that nothing of Wren's gifts and items remains. The profile is then merged over
    // the rest, and fields that it lacks keep the copied values.
    for (const char* key : {"gifts", "player_skins"}) player.own.Set(key, Json::Object());
    Merge(player.own, Json::Object({{"player", profile}}));
    MutableAt(player.own, {"player", "id"}) = id;
    const auto& look = At(profile, {"skin"}).Items();
    // The last number is the gender.
    for (std::size_t i = 0; i + 1 < look.size(); ++i) AddSkin(player, Number(look[i]), 1);
    return player;
}

/// Creates a player with Wren's data from `world/player.json`, which callers then replace in part.
Player& World::AddPlayer(std::int64_t id) {
    // For a known id this would be the existing player, whose data would be overwritten, so
    // callers check first.
    Player& player = _players[id];
    player.id = id;
    player.token = NewToken();
    player.own = SamplePart("player", Now(), _settings.http);
    // These belong to the common data, which all players share.
    for (const char* key : {"season", "chat"}) player.own.Remove(key);
    return player;
}

// Only the update is sent, not the state, so it has to contain all that a client needs to repeat
// the change.
void World::Change(Player& player, const Json& update) {
    Merge(player.own, update);
    SendUpdate(player, update);
}

void World::Change(const Json& update, const Audience& audience) {
    Merge(_common, update);
    // The audience is asked after the merge, and it decides only who is told. The state changes
    // even if nobody is.
    for (auto& [id, player] : _players) {
        if (audience(player)) SendUpdate(player, update);
    }
}

void World::SendUpdate(Player& player, const Json& update) {
    // The caller gets changes with the answer to their own request, so they don't wait for a
    // pending update. Players who aren't connected get nothing: `Login` sends them the state
    // afresh.
    if (&player == _caller) {
        Merge(_reply, update, true);
    } else if (player.connections > 0) {
        player.pendingUpdates.push_back(update);
    }
}

// Guild 0 means none. Without the check, all players without a guild would count as one guild.
World::Audience World::GuildMates(std::int64_t guild) {
    return [guild](const Player& player) { return guild != 0 && GuildOf(player) == guild; };
}

void World::ShowAccounts(Player& player) {
    // One bit for each platform: 1 for Apple, 2 for Google and 4 for Facebook, so Apple and
    // Facebook make 5. It is built anew each time, so an account that was removed loses its bit.
    std::int64_t linked = 0;
    for (const std::string& account : player.outsideAccounts)
        linked |= account.starts_with("apple") ? 1 : account.starts_with("google") ? 2 : 4;
    Change(player, Nested({"player", "platform"}, linked));
}

// Moves a person from their guild to another one; 0 means that they only leave. For players the
// membership is part of `own`, for townsfolk it is stored in "pinfo". Both are read here through
// `Profile` before anything changes.
void World::Join(std::int64_t person, std::int64_t guild) {
    const std::string key = std::to_string(person);
    Player* player = FindPlayer(person);
    Json profile = Profile(person);
    const std::int64_t old = Value(profile, "guild");
    if (!player) {
        // Store what this person has done so far, because it was for their old guild.
        Json career = Townsfolk::CareerOf(*this, person);
        MutableAt(_common, {"player_history", key}) = std::move(career);
        // Keeps `CareerOf` from inventing earlier seasons in the new guild.
        MutableAt(_common, {"joined_in_season", key}) = Number(At(_common, {"season", "no"}));
    }
    if (old != 0) {
        // Comes before the player's own guild is changed, so that the one who leaves still counts
        // as a guild mate and gets this update too.
        ChangeMember(old, person, Json::Object({{"del", 1}}));
        // The one who left may have been the master.
        ChooseMaster(old);
        if (Number(At(_common, {"guilds", std::to_string(old), "m"})) == 0) RemoveJoinRequestsOfGuild(old);
    }
    if (player && old != 0) {
        Json left = At(player->own, {"guilds_left"});
        left.Add(Json::Object({{"id", old}, {"ts", Now()}}));
        Change(*player, Json::Object({{"guilds_left", left}}));
    }
    if (player) {
        Change(*player,
               Json::Object({{"player", Json::Object({{"guild", guild}, {"kicked_from_guild", 0}})}}));
    } else {
        // The whole profile is stored, because the old guild's entry, which had the latest data,
        // is gone.
        profile.Set("guild", guild);
        MutableAt(_common, {"pinfo", key}) = profile;
    }
    // The old guild knew this person as a member. Now it needs the profile, because the chat and other places
    // still show their name.
    SendProfileToGuild(old, person);
    // Somebody who only leaves is done here.
    if (guild == 0) return;
    RemoveJoinRequestsOfMember(person, guild);
    // A new entry without "gm" or "deputy", so a rank in the old guild doesn't carry over. The
    // player already belongs to the new guild and gets this update as well.
    ChangeMember(guild, person, MemberOf(profile));
    // In a guild without a master, such as a new one, the best member becomes it now.
    ChooseMaster(guild);
    _calendar.EnterLeague(guild);
    if (!player) return;
    _calendar.EnsureBattle(guild);
    // Clients restart by themselves after their own request to join or create a guild.
    if (player != _caller) SendUpdate(*player, Json::Object({{"forceinit", 1}}));
}

// Withdraws the person's applications to all guilds, because they can be in only one, but removes
// only the invitations from the guild they join.
void World::RemoveJoinRequestsOfMember(std::int64_t person, std::int64_t guild) {
    // A copy, because `Change` edits the same entries during the loop.
    const Json applications = At(_common, {"guild_applications"});
    for (const auto& [id, application] : applications.Members()) {
        if (Value(application, "p") != person) continue;
        Change(Nested({"guild_applications", id, "del"}, 1), GuildMates(Value(application, "g")));
    }
    std::erase_if(_invited,
                  [=](const auto& asked) { return asked.first == person && asked.second == guild; });
    if (Player* player = FindPlayer(person)) RemoveInvitations(*player, {"to_guild", "id"}, guild);
}

// Covers both directions: applications to the guild and its invitations, to townsfolk in
// `_invited` and to players in their own lists.
void World::RemoveJoinRequestsOfGuild(std::int64_t guild) {
    const Json applications = At(_common, {"guild_applications"});
    for (const auto& [id, application] : applications.Members()) {
        if (Value(application, "g") != guild) continue;
        Change(Nested({"guild_applications", id, "del"}, 1), GuildMates(guild));
    }
    std::erase_if(_invited, [=](const auto& asked) { return asked.second == guild; });
    for (auto& [id, player] : _players) RemoveInvitations(player, {"to_guild", "id"}, guild);
}

void World::ChangeMember(std::int64_t guild, std::int64_t person, const Json& change) {
    const std::string key = std::to_string(guild);
    const Json update = Nested({std::to_string(person)}, change);
    // The change is first tried on a copy to measure the guild as it will be. The update then
    // holds just the changed member and the new totals, not the whole list.
    Json members = At(_common, {"guilds", key, "members"});
    Merge(members, update);
    Json guildUpdate = Measured(members);
    guildUpdate.Set("members", update);
    Change(Nested({"guilds", key}, std::move(guildUpdate)), GuildMates(guild));
}

void World::ChooseMaster(std::int64_t guild) {
    const std::string key = std::to_string(guild);
    // Tuples are compared from left to right: a master comes before a deputy and a deputy before
    // anybody else, whatever their level. Among equals the higher level wins.
    const auto rank = [](const Json::Member& member) {
        return std::tuple(Value(member.value, "gm"), Value(member.value, "deputy"),
                          Value(member.value, "lvl"));
    };
    const auto& members = At(_common, {"guilds", key, "members"}).Members();
    const auto first = std::ranges::max_element(members, {}, rank);
    // Nothing to do for a guild without members or one that already has a master.
    if (first == members.end() || Value(first->value, "gm") == 1) return;
    Change(Nested({"guilds", key, "members", std::string(first->name)},
                  Json::Object({{"gm", true}, {"deputy", false}})),
           GuildMates(guild));
}

std::int64_t World::Apply(std::int64_t person, std::int64_t guild) {
    for (const auto& [key, known] : At(_common, {"guild_applications"}).Members()) {
        const bool isSame = Value(known, "p") == person && Value(known, "g") == guild;
        // Applying twice returns the first application instead of adding another.
        if (isSame) return Number(Json(key));
    }
    // Goes ahead of the application, so that the members can show who is asking.
    SendProfileToGuild(guild, person);
    const std::int64_t id = ++_lastJoinRequest;
    Change(Nested({"guild_applications", std::to_string(id)},
                  Json::Object({{"p", person}, {"g", guild}, {"ts", Now()}})),
           GuildMates(guild));
    return id;
}

void World::Invite(std::int64_t person, std::int64_t sender, std::int64_t guild) {
    Player* player = FindPlayer(person);
    if (!player) {
        // Townsfolk have no list of invitations. Only the latest guild is remembered for each, so
        // a second invitation replaces the first.
        _invited[person] = guild;
        return;
    }
    const auto& before = At(player->own, {"invitation_list"}).Items();
    // A guild can invite a player only once at a time.
    for (const Json& known : before)
        if (Number(At(known, {"to_guild", "id"})) == guild) return;
    const Json invitation = Json::Object({{"invitation_id", ++_lastJoinRequest},
                                          {"from_user", Json::Object({{"id", sender}})},
                                          {"to_guild", Json::Object({{"id", guild}})},
                                          {"is_auto", 0}});
    // Newest first.
    Json list = Json::List({invitation});
    for (const Json& known : before) list.Add(known);
    // The player may not know the guild yet, so its description goes along, but without the
    // members.
    Json known = At(_common, {"guilds", std::to_string(guild)});
    known.Remove("members");
    SendProfile(*player, sender);
    SendUpdate(*player, Json::Object({{"guilds", Nested({std::to_string(guild)}, known)}}));
    // The profile and the guild were sent first, because the invitation refers to both by id only.
    // The list is stored, while "new_invitation" is just an announcement.
    Change(*player, Json::Object({{"invitation_list", list}}));
    SendUpdate(*player, Json::Object({{"new_invitation", invitation}}));
}

// The path selects what to compare: {"to_guild", "id"}, for example, removes the invitations of
// one guild.
void World::RemoveInvitations(Player& player, Path key, std::int64_t value) {
    Json left = Json::List();
    for (const Json& invitation : At(player.own, {"invitation_list"}).Items()) {
        if (Number(At(invitation, key)) != value) left.Add(invitation);
    }
    Change(player, Json::Object({{"invitation_list", left}}));
}

void World::SendProfile(Player& player, std::int64_t stranger) {
    const Json profile = Profile(stranger);
    const std::int64_t guild = Value(profile, "guild");
    // Members of the same guild already have this person's data in their guild's member list.
    if (profile.IsNull() || (guild != 0 && guild == GuildOf(player))) return;
    SendUpdate(player, Nested({"pinfo", std::to_string(stranger)}, profile));
}

void World::SendProfileToGuild(std::int64_t guild, std::int64_t stranger) {
    for (auto& [id, player] : _players) {
        // Nobody matches guild 0, so `Join` can call this for a person who had no guild.
        if (GuildMates(guild)(player)) SendProfile(player, stranger);
    }
}

void World::SetOnline(std::int64_t person, bool isOnline) {
    const auto& before = At(_common, {"onids"}).Items();
    // Returns if the state wouldn't change, so connecting again sends nothing and adds no second
    // entry.
    if (isOnline == (std::ranges::find(before, person, server::Number) != before.end())) return;
    Json online = Json::List();
    for (const Json& id : before) {
        if (server::Number(id) != person) online.Add(id);
    }
    if (isOnline) online.Add(person);
    Change(Json::Object({{"onids", online}}), Everybody);
    const std::int64_t guild = Value(Profile(person), "guild");
    if (guild == 0) return;
    // Written both on coming and on going, so "lts" tells the guild when the person was last seen.
    Change(Nested({"guilds", std::to_string(guild), "members", std::to_string(person), "lts"}, Now()),
           GuildMates(guild));
}

std::string World::Translate(std::string_view tag, std::string_view language) const {
    const Json& texts = At(_common, {"static_clientstrings", tag});
    // Falls back to English if there is no text in this language.
    const Json& text = At(texts, {language});
    return Text(text.IsNull() ? At(texts, {"en"}) : text);
}

// Returns the problem as a text in the given language, or an empty text for a name that can be
// used. Length and equality are judged on the folded form.
std::string World::FindNameProblem(std::string_view name, std::int64_t asker,
                                   std::string_view language) const {
    const std::string folded = Folded(name);
    // Count code points, not bytes.
    const auto length = std::ranges::count_if(folded, [](char c) { return (c & 0xC0) != 0x80; });
    // Two characters are enough for a name, as in 小明.
    if (length < 2) return Translate("T_NAME_TOO_SHORT", language);
    // The game's text field allows 20 characters as people count them. Some emoji consist of ten code points,
    // so a valid name can have 200.
    if (length > 200) return Translate("T_NAME_TOO_LONG", language);
    const auto hasIt = [&](std::int64_t id, const Json& person) {
        // The asker's own name isn't taken, so players may keep it or change only how it is
        // written.
        return id != asker && Folded(Text(At(person, {"name"}))) == folded;
    };
    const auto isAmong = [&](const Json& people) {
        return std::ranges::any_of(people.Members(), [&](const Json::Member& person) {
            return hasIt(Number(Json(person.name)), person.value);
        });
    };
    // Names are in three places: the players' own data, the known profiles, and the guilds'
    // members. Most invented people are only in the last, so none of these can be left out.
    const auto& guilds = At(_common, {"guilds"}).Members();
    const bool taken =
        std::ranges::any_of(
            _players,
            [&](const auto& known) { return hasIt(known.first, At(known.second.own, {"player"})); }) ||
        isAmong(At(_common, {"pinfo"})) || std::ranges::any_of(guilds, [&](const Json::Member& guild) {
            return isAmong(At(guild.value, {"members"}));
        });
    return taken ? Translate("T_NAME_TAKEN", language) : "";
}

void World::ShowMember(const Player& player) {
    const std::int64_t guild = GuildOf(player);
    if (guild == 0) return;
    // The guild has its own copy of a few fields, so this has to be called after each change to
    // one of them, such as the name or the picture.
    Json member = MemberOf(At(player.own, {"player"}));
    member.Set("lts", Now());
    ChangeMember(guild, player.id, member);
}

std::int64_t World::DivisionOf(std::int64_t guild) const {
    return Number(At(_common, {"guilds", std::to_string(guild), "div"}));
}

bool World::HasRoom(std::int64_t guild) const {
    const Json& known = At(_common, {"guilds", std::to_string(guild)});
    // An unknown guild has no room. "m" is kept up to date by `ChangeMember`.
    return !known.IsNull() && Value(known, "m") < Number(At(_common, {"setup", "guildmembers"}));
}

Json World::Profile(std::int64_t id) const {
    const std::string key = std::to_string(id);
    if (const auto player = _players.find(id); player != _players.end()) {
        Json profile = At(player->second.own, {"player"});
        // Other players see this profile, so what concerns only its owner is removed from the
        // copy.
        for (const char* secret : {"platform", "plim", "fch", "fbreward_tkn"}) profile.Remove(secret);
        profile.Set("lts", Now());
        return profile;
    }
    // For everybody else the profile is put together from what is stored about them. It stays null
    // if neither the profiles nor any guild know the id.
    Json profile = At(_common, {"pinfo", key});
    for (const auto& [guild, value] : At(_common, {"guilds"}).Members()) {
        const Json& member = At(value, {"members", key});
        if (member.IsNull()) continue;
        if (profile.IsNull()) profile = Json::Object();
        // The guild has the latest data about its members.
        Merge(profile, MemberOf(member));
        profile.Set("guild", Number(Json(guild)));
        break;
    }
    if (profile.IsNull()) return profile;
    const std::int64_t level = Value(profile, "lvl");
    // The limits of the level are computed each time, so they always fit the level and needn't be
    // stored.
    profile.Set("xp0", FirstXpOf(level));
    profile.Set("xp1", FirstXpOf(level + 1));
    const std::int64_t points = Number(At(_common, {"season_points", key}));
    profile.Set("spass", Json::Object({{"pts", points}, {"ptsrank", points}}));
    return profile;
}

void World::AddChat(std::int64_t sender, const std::string& text, int type, std::int64_t guild2,
                    std::int64_t event) {
    // The time in nanoseconds is the message's key, so it has to be unique.
    const std::string key = "_" + std::to_string(Now() * 1'000'000'000 + ++_messages);
    // "g1" records the sender's guild at this moment, so `ChatFor` still shows the message to the
    // right people after the sender has moved.
    const Json entry = Json::Object({{"p", sender},
                                     {"msg", text},
                                     {"t", type},
                                     {"g2", guild2},
                                     {"be", event},
                                     {"pin", 0},
                                     {"g1", Value(Profile(sender), "guild")}});
    MutableAt(_common, {"chat", key}) = entry;
    const auto& chat = At(_common, {"chat"}).Members();
    // Message 401 leaves the newest 200. The new object is complete before `Set` replaces the old
    // one, to which `chat` refers.
    if (chat.size() > MOST_MESSAGES)
        _common.Set("chat", Json::Object({chat.end() - MOST_MESSAGES / 2, chat.end()}));
    for (auto& [id, player] : _players) {
        const auto seen = ChatFor(player, entry);
        if (!seen) continue;
        // The profile goes first, so that the client can show a name for the sender.
        SendProfile(player, sender);
        SendUpdate(player, Nested({"chat", key}, *seen));
    }
}

std::optional<Json> World::ChatFor(const Player& player, const Json& entry) const {
    const std::int64_t mine = GuildOf(player);
    const Json* known = entry.Find("g1");
    // Messages without "g1" count as sent from the guild in which the sender is now.
    const std::int64_t from = known ? Number(*known) : Value(Profile(Value(entry, "p")), "guild");
    const std::int64_t to = Value(entry, "g2");
    const bool isForAll = Value(entry, "be") != 0;
    // A message is seen by the sender's guild and the guild it is addressed to, and a message of
    // an event by everybody.
    if (!isForAll && (mine == 0 || (from != mine && to != mine))) return std::nullopt;
    Json seen = entry;
    seen.Remove("g1");
    // Clients keep a message pinned until an update says otherwise.
    if (Value(entry, "pin") < Now()) seen.Set("pin", 0);
    // "g2" means the other guild from the reader's point of view. If guild 3 writes to guild 8,
    // members of 3 see 8 and members of 8 see 3.
    if (to != 0 && from != mine) seen.Set("g2", from);
    return seen;
}

// Adds to what the fighter has already scored in this line and tells the spectators the new total:
// 30 on top of 120 is sent as 150. Somebody who hasn't fought in the line yet is entered with
// their current look.
void World::AddScore(std::int64_t battle, std::int64_t line, std::int64_t fighter, std::int64_t amount,
                     const std::optional<Crit>& crit) {
    const std::string battleKey = std::to_string(battle);
    const std::string lineKey = std::to_string(line);
    const Json& state = At(_common, {"battle_log", battleKey});
    const std::int64_t guild1 = Value(state, "guild1");
    const bool isEvent = IsBossEvent(state);

    Json entry = Json::Object({{"id", fighter}});
    std::int64_t shields = 0;
    if (const Json* const known = FindThing(At(state, {"fighters", lineKey}), fighter)) {
        amount += Value(*known, "sc");
        shields = Value(*known, "shc");
        // Identify the fighter for clients that haven't requested this line.
        Copy(*known, {"nm", "tm", "ow"}, entry);
    } else {
        const Json profile = Profile(fighter);
        entry.Set("nm", At(profile, {"name"}));
        // In an event everybody is on side 1. In a battle, guild 1 is on side 1 and all others are
        // on side 0.
        entry.Set("tm", isEvent || Value(profile, "guild") == guild1 ? 1 : 0);
        entry.Set("ow", isEvent ? 1 : 0);
        Copy(profile, {"skin", "horse", "cc"}, entry);
    }
    entry.Set("sc", amount);
    Json update = Json::Object();
    if (crit) update.Set("critrel", Json::List({fighter, crit->victim}));
    // A boss has no shields to break.
    if (crit && crit->isBlocked && !isEvent) {
        // Counts the shields that this fighter has broken in the line.
        entry.Set("shc", shields + 1);
        entry.Set("shc_ts", Now());
    }
    update.Set("fighters", Nested({lineKey}, Json::List({std::move(entry)})));
    Change(Nested({"battle_log", battleKey}, std::move(update)), Spectators(battle));
}

Crit World::Strike(std::int64_t battle, std::int64_t victim) {
    // Forgets the shields of finished battles, so the map doesn't grow for as long as the server
    // runs.
    std::erase_if(_shields, [this](const auto& known) {
        return IsOver(At(_common, {"battle_log", std::to_string(known.first.first)}));
    });
    // Finds the shields left by earlier strikes. Only a new victim gets a fresh number below.
    const auto [found, isNew] = _shields.try_emplace({battle, victim}, 0);
    int& shields = found->second;
    if (IsBossEvent(At(_common, {"battle_log", std::to_string(battle)}))) {
        // Each attack on a boss is another try at finding its weak spot.
        shields = Random(0, 1);
    } else if (isNew && victim != 0) {
        shields = Random(0, 2);
    }
    // Numbers queued in `luck` replace whatever was drawn or left, one for each strike.
    if (!luck.shields.empty()) {
        shields = luck.shields.front();
        luck.shields.pop_front();
    }
    // With 2 shields, the first strike is blocked and leaves 1, the second leaves 0, and the third
    // gets through. The result says how many are left after this strike.
    const bool isBlocked = shields > 0;
    if (isBlocked) --shields;
    return {victim, isBlocked, shields};
}

World::Audience World::Spectators(std::int64_t battle) const {
    const Json& state = At(_common, {"battle_log", std::to_string(battle)});
    const bool isEvent = IsBossEvent(state);
    const std::int64_t guild1 = Value(state, "guild1");
    const std::int64_t guild2 = Value(state, "guild2");
    // Takes its values along as copies, so it doesn't depend on the battle's entry staying in
    // place. Which guild a player belongs to is looked up when it is asked.
    return [=](const Player& player) {
        return isEvent || GuildMates(guild1)(player) || GuildMates(guild2)(player) ||
               player.watchedBattles.contains(battle);
    };
}

std::pair<std::int64_t, std::int64_t> World::CurrentLine(std::int64_t guild) const {
    for (const auto& [id, battle] : At(_common, {"battle_log"}).Members()) {
        if (!HasGuild(battle, guild)) continue;
        const std::int64_t passed = Now() - Value(battle, "livets");
        const std::int64_t length = Value(battle, "linesec");
        if (passed >= 0 && passed < length * Value(battle, "linescnt"))
            return {Number(Json(id)), passed / length};
    }
    return {0, 0};
}

// With a seed, the token comes from the world's own generator and is the same in each run. That
// takes 32 numbers from it, so another call shifts everything random that follows. Otherwise the
// system's random device is used.
std::string World::NewToken() {
    std::string token;
    std::random_device device;
    while (token.size() < 32) token += "0123456789abcdef"[(_settings.seed ? _random() : device()) % 16];
    return token;
}

}  // namespace server
