#include "server/World.h"

#include <algorithm>
#include <array>

#include "server/Requests.h"
#include "server/SampleWorld.h"

namespace server {

namespace {

constexpr std::int64_t WREN = 1001;
constexpr std::int64_t DAY = 86400;

/// What of the sample world is Wren's alone.
constexpr std::array PRIVATE_KEYS = {"player",      "player_skins",    "gifts",           "offers",
                                     "shop_promo",  "invitation_list", "player2facebook", "boss_event_streak",
                                     "guilds_left", "appsflyer_ids",   "tutorial"};

constexpr std::int64_t FirstXpOf(std::int64_t level) {
    return 100 * level * (level - 1);
}

const Request* FindRequest(std::string_view task) {
    for (const auto requests :
         {StartRequests(), BattleRequests(), GuildRequests(), PlayerRequests(), ShopRequests()}) {
        const auto found = std::ranges::find(requests, task, &Request::task);
        if (found != requests.end()) return &*found;
    }
    return nullptr;
}

std::int64_t SystemTime() {
    return std::chrono::duration_cast<std::chrono::seconds>(
               std::chrono::system_clock::now().time_since_epoch())
        .count();
}

}  // namespace

void Call::Add(const Json& tree, Path keys) {
    for (const std::string_view key : keys) {
        if (const Json* value = tree.Find(key)) Add(key, *value);
    }
}

void Call::AddProfile(std::int64_t id) {
    const Json profile = world.Profile(id);
    if (!profile.IsNull()) Add("pinfo", Nested({std::to_string(id)}, profile));
}

void Call::AddGuild(std::int64_t id, bool withMembers) {
    Json guild = At(world.Common(), {"guilds", std::to_string(id)});
    if (guild.IsNull()) return;
    if (!withMembers) guild.Remove("members");
    Add("guilds", Nested({std::to_string(id)}, guild));
}

void Call::AddBattle(const std::string& id, bool withFighters) {
    Json battle = At(world.Common(), {"battle_log", id});
    if (battle.IsNull()) throw Refusal("unknown battle");
    for (const char* guild : {"guild1", "guild2"}) {
        AddGuild(server::Number(At(battle, {guild})), withFighters);
    }
    if (!withFighters) battle.Remove("fighters");
    Add("battle_log", Nested({id}, battle));
}

World::World(Settings settings)
    : _settings(std::move(settings)),
      _random(_settings.seed ? *_settings.seed : std::random_device()()),
      _start(_settings.now.value_or(SystemTime())),
      _files(_settings.files),
      _smalltalk(SamplePart("smalltalk", _start)),
      _common(SampleWorld(_start, _settings.http)) {
    Player& wren = _players[WREN];
    wren.id = WREN;
    wren.token = NewToken();
    wren.own = Json::Object();
    for (const char* key : PRIVATE_KEYS) {
        if (const Json* value = _common.Find(key)) wren.own.Set(key, *value);
        _common.Remove(key);
    }
}

Json World::Answer(const Json& request) {
    const std::string task = Text(At(request, {"task"}));
    Player nobody;
    _reply = Json::Object();
    _caller = &nobody;
    try {
        const Request* found = FindRequest(task);
        if (!found) throw Refusal("unknown request " + task);
        if (task.starts_with("logged/")) {
            _caller = FindPlayer(Text(At(request, {"token"})));
            if (!_caller) throw Refusal("unknown token");
            BeginDay(*_caller);
            Renew(*_caller);
        }
        Call call{*this, *_caller, request, _reply};
        found->answer(call);
    } catch (const Refusal& refusal) {
        _reply = Json::Object({{"error", refusal.what()}});
    }
    _caller = nullptr;
    if (const Json* id = request.Find("req_id")) _reply.Set("req_id", *id);
    _reply.Set("ts", Now());
    if (_maintenanceEnd > Now()) _reply.Set("maintenance_on", _maintenanceEnd - Now());
    return std::move(_reply);
}

void World::Pass(int townsfolkMoves) {
    const Json battles = At(_common, {"battle_log"});
    for (const auto& [id, battle] : battles.Members()) FinishLines(id, battle);
    for (int i = 0; i < townsfolkMoves; ++i) LetTownsfolkPlay();
}

void World::Advance(std::int64_t seconds) {
    _start += seconds;
    Pass(0);
}

void World::Maintain(std::int64_t seconds) {
    _maintenanceEnd = seconds > 0 ? Now() + seconds : 0;
    if (seconds <= 0) return;
    for (auto& [id, player] : _players) Tell(player, Json::Object({{"maintenance_on", seconds}}));
}

std::int64_t World::Now() const {
    if (_settings.now) return _start;
    return _start +
           std::chrono::duration_cast<std::chrono::seconds>(std::chrono::steady_clock::now() - _started)
               .count();
}

int World::Random(int from, int to) {
    // Not a standard distribution: those differ from library to library.
    return from + static_cast<int>(_random() % static_cast<std::uint32_t>(to - from + 1));
}

Player* World::FindPlayer(std::string_view token) {
    for (auto& [id, player] : _players) {
        if (player.token == token) return &player;
    }
    return FindPlayer(_settings.guest);
}

Player* World::FindPlayer(std::int64_t id) {
    const auto found = _players.find(id);
    return found == _players.end() ? nullptr : &found->second;
}

Player& World::CreatePlayer() {
    if (Player* guest = FindPlayer(_settings.guest)) return *guest;
    const std::int64_t id = std::max<std::int64_t>(2000, _players.rbegin()->first) + 1;
    Player& player = _players[id];
    player.id = id;
    player.token = NewToken();
    player.own = SamplePart("player", Now(), _settings.http);
    for (const char* key : {"season", "chat"}) player.own.Remove(key);
    const Json newcomer = SamplePart("newcomer", Now());
    for (const auto& [key, value] : newcomer.Members()) player.own.Set(key, value);
    Place(player.own, {"player", "id"}) = id;
    Place(player.own, {"player", "name"}) = "Newcomer " + std::to_string(id - 2000);
    return player;
}

void World::Change(Player& player, const Json& update) {
    Merge(player.own, update);
    Tell(player, update);
}

void World::Change(const Json& update, const Audience& audience) {
    Merge(_common, update);
    for (auto& [id, player] : _players) {
        if (audience(player)) Tell(player, update);
    }
}

void World::Tell(Player& player, const Json& update) {
    if (&player == _caller) {
        Merge(_reply, update, true);
    } else if (player.connections > 0) {
        player.news.push_back(update);
    }
}

std::int64_t World::GuildOf(const Player& player) {
    return Number(At(player.own, {"player", "guild"}));
}

World::Audience World::GuildMates(std::int64_t guild) {
    return [guild](const Player& player) { return guild != 0 && GuildOf(player) == guild; };
}

void World::Join(Player& player, std::int64_t guild) {
    const std::string key = std::to_string(player.id);
    const auto count = [&](std::int64_t id) {
        return Number(At(_common, {"guilds", std::to_string(id), "m"}));
    };
    if (const std::int64_t old = GuildOf(player); old != 0) {
        Change(Nested({"guilds", std::to_string(old)},
                      Json::Object({{"m", count(old) - 1}, {"members", Nested({key, "del"}, 1)}})),
               GuildMates(old));
        Json left = At(player.own, {"guilds_left"});
        if (!left.Is(Json::Kind::List)) left = Json::List();
        left.Add(Json::Object({{"id", old}, {"ts", Now()}}));
        Change(player, Json::Object({{"guilds_left", left}}));
    }
    Change(player, Json::Object({{"player", Json::Object({{"guild", guild}, {"kicked_from_guild", 0}})}}));
    if (guild == 0) return;
    Change(Nested({"guilds", std::to_string(guild), "m"}, count(guild) + 1), GuildMates(guild));
    ShowMember(player);
}

std::string World::WhyNotNamed(const std::string& name) const {
    // Letters may take several bytes.
    const auto length = std::ranges::count_if(name, [](char c) { return (c & 0xC0) != 0x80; });
    if (length < 3) return "This name is too short.";
    if (length > 20) return "This name is too long.";
    const auto isTaken = [&](const Json& person) { return Text(At(person, {"name"})) == name; };
    const auto& people = At(_common, {"pinfo"}).Members();
    const auto& guilds = At(_common, {"guilds"}).Members();
    const bool taken =
        std::ranges::any_of(_players,
                            [&](const auto& player) { return isTaken(At(player.second.own, {"player"})); }) ||
        std::ranges::any_of(people, isTaken, &Json::Member::value) ||
        std::ranges::any_of(guilds, [&](const Json::Member& guild) {
            return std::ranges::any_of(At(guild.value, {"members"}).Members(), isTaken, &Json::Member::value);
        });
    return taken ? "This name is taken." : "";
}

void World::ShowMember(const Player& player) {
    const std::int64_t guild = GuildOf(player);
    if (guild == 0) return;
    Json member = Json::Object({{"lts", Now()}});
    for (const char* key : {"name", "lvl", "xp", "skin", "horse", "cc", "av"}) {
        if (const Json* value = At(player.own, {"player"}).Find(key)) member.Set(key, *value);
    }
    Change(Nested({"guilds", std::to_string(guild), "members", std::to_string(player.id)}, member),
           GuildMates(guild));
}

Json World::Profile(std::int64_t id) const {
    const std::string key = std::to_string(id);
    if (const auto player = _players.find(id); player != _players.end()) {
        Json profile = At(player->second.own, {"player"});
        for (const char* secret : {"platform", "plim", "fch", "fbreward_tkn"}) profile.Remove(secret);
        profile.Set("lts", Now());
        return profile;
    }
    if (const Json& profile = At(_common, {"pinfo", key}); !profile.IsNull()) return profile;
    for (const auto& [guild, value] : At(_common, {"guilds"}).Members()) {
        Json profile = At(value, {"members", key});
        if (profile.IsNull()) continue;
        const std::int64_t level = Number(At(profile, {"lvl"}));
        profile.Set("guild", Number(guild));
        profile.Set("xp0", FirstXpOf(level));
        profile.Set("xp1", FirstXpOf(level + 1));
        return profile;
    }
    return {};
}

void World::Earn(Player& player, Json reward) {
    const auto amount = [&](const char* name) { return Number(At(reward, {name})); };
    const Json& own = At(player.own, {"player"});
    Json update = Json::Object();
    for (const char* key : {"en", "gems", "sh"}) {
        if (amount(key) > 0) update.Set(key, Number(At(own, {key})) + amount(key));
    }
    if (amount("spass_pts") > 0) {
        update.Set("spass", Json::Object({{"pts", Number(At(own, {"spass", "pts"})) + amount("spass_pts")}}));
    }
    if (amount("pass") > 0) update.Set("spass", Json::Object({{"ex", At(_common, {"season", "s_end"})}}));
    if (!update.Members().empty()) Change(player, Json::Object({{"player", update}}));

    const std::int64_t span = Number(At(own, {"xp1"})) - Number(At(own, {"xp0"}));
    const double percent = At(reward, {"xp_pct"}).AsFloat().value_or(0);
    AddXp(player, amount("xp") + static_cast<std::int64_t>(static_cast<double>(span) * percent / 100));

    for (const auto& [skin, count] :
         {std::pair("skin", "c1"), {"skin2", "c2"}, {"skin3", "c3"}, {"skin4", "c4"}, {"skin1", ""}}) {
        if (amount(skin) > 0) AddSkin(player, amount(skin), std::max<std::int64_t>(1, amount(count)));
    }
    for (const Json& skin : At(reward, {"skins"}).Items()) AddSkin(player, Number(skin), 1);

    if (const auto [battle, line] = CurrentLine(GuildOf(player)); battle != 0 && amount("score") > 0) {
        AddScore(battle, line, player.id, amount("score"));
    }
}

void World::Spend(Player& player, std::string_view what, std::int64_t amount) {
    const std::int64_t left = Number(At(player.own, {"player", what})) - amount;
    if (left < 0 || amount < 0) throw Refusal("not enough " + std::string(what == "en" ? "energy" : what));
    if (amount > 0) Change(player, Nested({"player", what}, left));
}

void World::TakeSkins(Player& player, std::int64_t id, std::int64_t amount) {
    if (Number(At(player.own, {"player_skins", std::to_string(id), "c"})) < amount) {
        throw Refusal("you don't have that");
    }
    AddSkin(player, id, -amount);
}

void World::BuyOffer(Player& player, std::int64_t id) {
    const Json offer = At(player.own, {"offers", std::to_string(id)});
    const auto value = [&](const char* name) { return Number(At(offer, {name})); };
    if (offer.IsNull()) throw Refusal("unknown offer");
    if (value("exp") > 0 && value("exp") <= Now()) throw Refusal("this offer is over");
    if (value("lim") > 0 && value("cnt") >= value("lim")) throw Refusal("you have bought this");
    Change(player, Nested({"offers", std::to_string(id), "cnt"}, value("cnt") + 1));
    Earn(player, At(offer, {"rw"}));
}

void World::AddGift(std::int64_t playerId, Json gift) {
    Player* player = FindPlayer(playerId);
    if (!player) return;
    std::int64_t id = 0;
    for (const auto& [key, known] : At(player->own, {"gifts"}).Members()) id = std::max(id, Number(key));
    gift.Set("ts", Now());
    gift.Set("expts", Now() + 3 * DAY);
    Change(*player, Nested({"gifts", std::to_string(id + 1)}, std::move(gift)));
}

void World::AddChat(std::int64_t sender, const std::string& text, int type, std::int64_t guild2,
                    std::int64_t event) {
    // The time in nanoseconds is the message's name, so no two may share it.
    const std::string key = "_" + std::to_string(Now() * 1'000'000'000 + ++_messages);
    const Json entry = Json::Object({{"p", sender},
                                     {"msg", text},
                                     {"t", type},
                                     {"g2", guild2},
                                     {"be", event},
                                     {"pin", 0},
                                     {"g1", Number(At(Profile(sender), {"guild"}))}});
    Place(_common, {"chat", key}) = entry;
    for (auto& [id, player] : _players) {
        if (const auto seen = ChatFor(player, entry)) Tell(player, Nested({"chat", key}, *seen));
    }
}

std::optional<Json> World::ChatFor(const Player& player, const Json& entry) const {
    const std::int64_t mine = GuildOf(player);
    const Json* known = entry.Find("g1");
    const std::int64_t from =
        known ? Number(*known) : Number(At(Profile(Number(At(entry, {"p"}))), {"guild"}));
    const std::int64_t to = Number(At(entry, {"g2"}));
    const bool isForAll = Number(At(entry, {"be"})) != 0;
    if (!isForAll && (mine == 0 || (from != mine && to != mine))) return std::nullopt;
    Json seen = entry;
    seen.Remove("g1");
    if (to != 0 && from != mine) seen.Set("g2", from);
    return seen;
}

void World::AddScore(std::int64_t battle, std::int64_t line, std::int64_t fighter, std::int64_t amount,
                     Json more) {
    const std::string battleKey = std::to_string(battle);
    const std::string lineKey = std::to_string(line);
    const Json& state = At(_common, {"battle_log", battleKey});
    const std::int64_t guild1 = Number(At(state, {"guild1"}));
    const std::int64_t guild2 = Number(At(state, {"guild2"}));
    const bool isEvent = Text(At(state, {"typ"})) == "event";

    Json entry = Json::Object({{"id", fighter}});
    if (const Json* const known = FindThing(At(state, {"fighters", lineKey}), fighter)) {
        amount += Number(At(*known, {"sc"}));
    } else {
        const Json profile = Profile(fighter);
        entry.Set("nm", At(profile, {"name"}));
        entry.Set("tm", isEvent || Number(At(profile, {"guild"})) == guild1 ? 1 : 0);
        entry.Set("ow", isEvent ? 1 : 0);
        for (const char* key : {"skin", "horse", "cc"}) {
            if (const Json* value = profile.Find(key)) entry.Set(key, *value);
        }
    }
    entry.Set("sc", amount);
    Merge(more, Nested({"fighters", lineKey}, Json::List({std::move(entry)})));
    Change(Nested({"battle_log", battleKey}, std::move(more)), [=](const Player& player) {
        const std::int64_t guild = GuildOf(player);
        return isEvent || (guild != 0 && (guild == guild1 || guild == guild2)) ||
               player.watchedBattles.contains(battle);
    });
}

std::pair<std::int64_t, std::int64_t> World::CurrentLine(std::int64_t guild) const {
    for (const auto& [id, battle] : At(_common, {"battle_log"}).Members()) {
        const auto value = [&battle = battle](const char* name) { return Number(At(battle, {name})); };
        if (guild == 0 || (value("guild1") != guild && value("guild2") != guild)) continue;
        const std::int64_t passed = Now() - value("livets");
        if (passed >= 0 && passed < value("linesec") * value("linescnt")) {
            return {Number(Json(id)), passed / value("linesec")};
        }
    }
    return {0, 0};
}

void World::BeginDay(Player& player) {
    const std::int64_t last = Number(At(player.own, {"player", "nj_ts"}));
    const std::int64_t days = (Now() - last) / DAY;
    if (days <= 0) return;
    Change(player,
           Json::Object(
               {{"player",
                 Json::Object({{"nj_ts", last + days * DAY}, {"dailyreward_tkn", false}, {"en_skir", 1}})}}));
    const Json offers = At(player.own, {"offers"});
    for (const auto& [id, offer] : offers.Members()) {
        if (Text(At(offer, {"typ"})) == "DailyFree") Change(player, Nested({"offers", id, "cnt"}, 0));
    }
}

void World::Renew(Player& player) {
    const Json& own = At(player.own, {"player"});
    const bool hasPass = Number(At(own, {"spass", "ex"})) > Now();
    const std::int64_t interval = Number(At(_common, {"setup", hasPass ? "rate_en_pass" : "rate_en"}));
    const std::int64_t since = Number(At(own, {"en_ts"}));
    const std::int64_t energy = Number(At(own, {"en"}));
    const std::int64_t points = (Now() - since) / interval;
    if (points <= 0) return;
    const std::int64_t full = std::max(energy, Number(At(_common, {"setup", "max_en"})));
    Change(player, Json::Object({{"player", Json::Object({{"en", std::min(full, energy + points)},
                                                          {"en_ts", since + points * interval}})}}));
}

void World::AddXp(Player& player, std::int64_t amount) {
    if (amount <= 0) return;
    const Json& own = At(player.own, {"player"});
    const std::int64_t before = Number(At(own, {"lvl"}));
    const std::int64_t xp = Number(At(own, {"xp"})) + amount;
    std::int64_t level = before;
    while (xp >= FirstXpOf(level + 1)) ++level;
    if (level == before) return Change(player, Nested({"player", "xp"}, xp));

    const std::int64_t energy = 10 * (level - before);
    const std::int64_t gems = 5 * (level - before);
    Change(player, Json::Object({{"player", Json::Object({{"xp", xp},
                                                          {"lvl", level},
                                                          {"xp0", FirstXpOf(level)},
                                                          {"xp1", FirstXpOf(level + 1)},
                                                          {"en", Number(At(own, {"en"})) + energy},
                                                          {"gems", Number(At(own, {"gems"})) + gems}})}}));
    Tell(player,
         Json::Object({{"levelup_rewards", Json::Object({{"en", energy},
                                                         {"gems", gems},
                                                         {"attack", Json::List({before, level})},
                                                         {"crit", Json::List({2 * before, 2 * level})}})}}));
    ShowMember(player);
}

void World::AddSkin(Player& player, std::int64_t id, std::int64_t amount) {
    const std::string key = std::to_string(id);
    const std::int64_t owned = Number(At(player.own, {"player_skins", key, "c"}));
    Change(player, Nested({"player_skins", key}, Json::Object({{"id", id}, {"c", owned + amount}})));
}

void World::FinishLines(const std::string& id, const Json& battle) {
    if (Text(At(battle, {"typ"})) == "event") return;
    const auto value = [&](const char* name) { return Number(At(battle, {name})); };
    std::int64_t finished = value("finline");
    std::array<std::int64_t, 2> points = {value("r1"), value("r2")};
    std::array<std::int64_t, 2> sums{};
    while (finished < value("linescnt") && Now() >= value("livets") + value("linesec") * (finished + 1)) {
        sums = {};
        for (const Json& fighter : At(battle, {"fighters", std::to_string(finished)}).Items()) {
            sums[Number(At(fighter, {"tm"})) == 1 ? 0 : 1] += Number(At(fighter, {"sc"}));
        }
        const auto& linePoints = At(_common, {"setup", "linepoints"}).Items();
        const auto line = static_cast<std::size_t>(finished++);
        if (sums[0] != sums[1]) points[sums[0] > sums[1] ? 0 : 1] += Number(linePoints.at(line));
    }
    if (finished == value("finline")) return;
    const std::int64_t guild1 = value("guild1");
    const std::int64_t guild2 = value("guild2");
    Change(Nested({"battle_log", id}, Json::Object({{"finline", finished},
                                                    {"r1", points[0]},
                                                    {"r2", points[1]},
                                                    {"sum1", sums[0]},
                                                    {"sum2", sums[1]}})),
           [=](const Player& player) { return GuildMates(guild1)(player) || GuildMates(guild2)(player); });
}

void World::LetTownsfolkPlay() {
    const auto& battles = At(_common, {"battle_log"}).Members();
    const auto& [id, battle] =
        battles[static_cast<std::size_t>(Random(0, static_cast<int>(battles.size()) - 1))];
    const std::int64_t passed = Now() - Number(At(battle, {"livets"}));
    const std::int64_t line = passed / Number(At(battle, {"linesec"}));
    const auto& fighters = At(battle, {"fighters", std::to_string(line)}).Items();
    if (passed < 0 || line >= Number(At(battle, {"linescnt"})) || fighters.empty()) return;
    const Json& fighter =
        fighters[static_cast<std::size_t>(Random(0, static_cast<int>(fighters.size()) - 1))];
    const std::int64_t who = Number(At(fighter, {"id"}));
    if (who <= 0 || FindPlayer(who)) return;
    if (Random(1, 10) == 1) {
        const auto& phrases = _smalltalk.Items();
        const auto phrase = static_cast<std::size_t>(Random(0, static_cast<int>(phrases.size()) - 1));
        AddChat(who, Text(phrases[phrase]), 0, 0,
                Text(At(battle, {"typ"})) == "event" ? Number(Json(id)) : 0);
    } else {
        AddScore(Number(Json(id)), line, who, 10 * Random(2, 30));
    }
}

std::string World::NewToken() {
    std::string token;
    std::random_device device;
    while (token.size() < 32) token += "0123456789abcdef"[(_settings.seed ? _random() : device()) % 16];
    return token;
}

}  // namespace server
