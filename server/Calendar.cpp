/*
 * Moves the game world forward in time: it schedules league battles, starts and ends guild battles
 * and boss events, and closes each season with rewards. `Plan` must run first; after that,
 * `CatchUp` handles what is due and `NextTime` tells when something will be. Nearly all state is
 * JSON in `World::Common()`, changed through `World::Change`. A league battle starts as a row of
 * `league_preview`. It's either decided at random by `DecideUnseenBattles`, or put into
 * `battle_log` by `BeginBattle` and finished by `FinishLines` and `EndBattle`; `_fought` keeps the
 * two kinds apart.
 */
#include "server/Calendar.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <ranges>

#include "server/SampleWorld.h"
#include "server/World.h"

namespace server {

namespace {

constexpr std::int64_t DAY = 86400;
constexpr std::int64_t SEASON = 30 * DAY;
// Times are in seconds. The lines of a battle are fought one after another, so a guild battle
// lasts `LINES * LINE` = 36000 seconds, or ten hours.
constexpr std::int64_t LINE = 7200;
constexpr std::int64_t LINES = 5;
constexpr std::int64_t GUILDS_IN_DIVISION = 16;
// The time from the start of one boss event to the start of the next. `ArchiveOldBattles` also
// keeps a finished event for at least this long.
constexpr std::int64_t REST_BETWEEN_BOSSES = 5 * DAY;
// Limits only the shared list. `RankPlayers` still gives players below this place their position.
constexpr std::size_t LISTED_PLAYERS = 300;

/// Layouts of gifts, numbered as on the wire.
constexpr int REPORT = 2;
constexpr int LEAGUE = 7;
constexpr int SEASON_RANK = 8;
constexpr int GUILD_TROPHY = 9;
constexpr int PLAYER_TROPHY = 10;
// `GiveUncollectedRewards` gives this layout to unexpired reports when it takes the season points
// out of them.
constexpr int OPEN_REPORT = 11;
constexpr int OPEN_PASS = 12;
constexpr int BOSS = 13;
/// The number that stands for season points in a gift's `type`, as on the wire.
constexpr int SEASON_POINTS = 10;

/// The audience of changes that aren't sent to anybody. Clients request most of this data when they need it.
bool Nobody(const Player&) {
    return false;
}

/// Returns the time, in seconds, at which the first unfinished line of a battle ends. Clients still list a
/// boss event as active at `endts` itself, so it ends one second later.
std::int64_t NextEnd(const Json& battle) {
    if (IsBossEvent(battle)) return Value(battle, "endts") + 1;
    // `finline` counts the finished lines, so it's also the index of the current one. With
    // `livets` 1000, lines of 7200 seconds and two of them finished, the result is 1000 + 7200 * 3
    // = 22600. A finished battle would give the end of a line that doesn't exist, so check
    // `IsOver` first.
    return Value(battle, "livets") + Value(battle, "linesec") * (Value(battle, "finline") + 1);
}

Json Fighter(const Json::Member& member, bool isFirst) {
    Json fighter = Json::Object({{"id", Number(Json(member.name))},
                                 {"nm", At(member.value, {"name"})},
                                 {"sc", 0},
                                 {"tm", isFirst ? 1 : 0},
                                 {"ow", 1}});
    Copy(member.value, {"skin", "horse", "cc"}, fighter);
    return fighter;
}

/// Returns a line's fighters, best first. Fighters on their own line rank before those who only help there.
std::vector<Json> Ranked(const Json& line) {
    std::vector<Json> fighters = line.Items();
    // Compares `ow` before the score, so a fighter with (1, 50) ranks before a helper with (0,
    // 900). Equal fighters keep their order.
    std::ranges::stable_sort(fighters, std::greater(), [](const Json& fighter) {
        return std::pair(Value(fighter, "ow"), Value(fighter, "sc"));
    });
    return fighters;
}

/// Returns each side's total score, the first guild's first.
std::array<std::int64_t, 2> ScoresOf(const Json& line) {
    std::array<std::int64_t, 2> sums{};
    for (const Json& fighter : line.Items()) sums[Value(fighter, "tm") == 1 ? 0 : 1] += Value(fighter, "sc");
    return sums;
}

/// A fighter's achievements in a battle.
struct Feats {
    std::int64_t score = 0;
    std::int64_t shields = 0;
    /// When the fighter last broke a shield, in seconds.
    std::int64_t lastShield = 0;
    // Counts the lines that the fighter's side has won and in which the fighter has scored.
    int wonLines = 0;
    int bestLines = 0;
    int secondLines = 0;
};

/// Returns the achievements of all fighters by their ids. Bots can't win anything and are left out.
std::map<std::int64_t, Feats> FeatsIn(const Json& battle) {
    std::map<std::int64_t, Feats> feats;
    for (const auto& [line, list] : At(battle, {"fighters"}).Members()) {
        const auto sums = ScoresOf(list);
        std::array<int, 2> places{};
        for (const Json& fighter : Ranked(list)) {
            // Bots are skipped before places are counted, so they take none: a player right behind
            // a leading bot is still the best of that side.
            if (Value(fighter, "id") <= 0) continue;
            Feats& own = feats[Value(fighter, "id")];
            const std::size_t side = Value(fighter, "tm") == 1 ? 0 : 1;
            const int place = ++places[side];
            own.score += Value(fighter, "sc");
            own.shields += Value(fighter, "shc");
            own.lastShield = std::max(own.lastShield, Value(fighter, "shc_ts"));
            // A fighter without points earns nothing here but has already taken a place. A helper
            // with 900 points therefore comes second behind a fighter with 0 points who is on
            // their own line.
            if (Value(fighter, "sc") == 0) continue;
            own.wonLines += sums[side] > sums[1 - side];
            own.bestLines += place == 1;
            own.secondLines += place == 2;
        }
    }
    return feats;
}

/// Returns the fighter with the most of `what`; 0 if nobody has any. If several have broken the same number
/// of shields, the one who got there first wins. Clients follow the same rule during the battle.
std::int64_t Best(const std::map<std::int64_t, Feats>& feats, std::int64_t Feats::*what) {
    // The larger pair wins, so the time is negated to favor the earlier one: with five shields
    // each, (5, -100) beats (5, -200). Other equal values go to the lowest id, because the map is
    // sorted and `max_element` returns the first maximum.
    const auto rank = [what](const auto& known) {
        const Feats& own = known.second;
        return std::pair(own.*what, what == &Feats::shields ? -own.lastShield : 0);
    };
    const auto best = std::ranges::max_element(feats, {}, rank);
    return best == feats.end() || best->second.*what == 0 ? 0 : best->first;
}

/// Returns the reward for a place in a table of rewards; null if there is none.
const Json& RewardFor(const Json& table, std::int64_t place) {
    static const Json NOTHING;
    for (const Json& row : table.Items()) {
        if (Value(row, "No") == place) return At(row, {"reward"});
    }
    return NOTHING;
}

/// Resets the player's season pass for the next season: no points, and premium is for sale again.
void ForgetPass(World& world, Player& player) {
    world.Change(player,
                 Nested({"player", "spass"},
                        Json::Object({{"pts", 0}, {"ptsrank", 0}, {"tkn_n", 0}, {"tkn_p", 0}, {"ex", 0}})));
    // A copy, because `Change` alters the player's offers while the loop goes through them.
    const Json offers = At(player.own, {"offers"});
    for (const auto& [key, offer] : offers.Members())
        if (Text(At(offer, {"typ"})) == "SeasonPass") world.Change(player, Nested({"offers", key, "cnt"}, 0));
}

/// Promotes and demotes guilds by their places, gives trophies to the winners, and resets the league's table.
void MoveGuilds(World& world) {
    std::vector<Json> table = At(world.Common(), {"league_ranking"}).Items();
    const Json season = At(world.Common(), {"season", "no"});
    const Json setup = At(world.Common(), {"setup", "div_prom"});
    const Json places = At(world.Common(), {"league_stats"});
    for (Json& row : table) {
        const std::int64_t guild = Number(row.Items().at(0));
        const std::string key = std::to_string(guild);
        const std::int64_t division = world.DivisionOf(guild);
        const std::int64_t place = Number(At(places, {key, "position"}));
        if (place == 1) {
            Json trophies = At(world.Common(), {"guild_history", key, "trophies"});
            trophies.Add(Json::Object({{"s", season}, {"d", division}}));
            world.Change(Nested({"guild_history", key, "trophies"}, trophies), Nobody);
        }
        const auto& moves = At(setup, {std::to_string(division)}).Items();
        // A lower number is a higher division. If `div_prom` has 2 and 3 for this division, places
        // 1 and 2 move up, and places above 16 - 3 = 13 move down. The last division has nowhere
        // to go down to; promotions are limited by `div_prom` alone.
        const bool isUp = place <= Number(moves.at(0));
        const bool isDown = division < LAST_DIVISION && place > GUILDS_IN_DIVISION - Number(moves.at(1));
        if (isUp || isDown) {
            world.Change(Nested({"guilds", key, "div"}, division - isUp + isDown), World::GuildMates(guild));
        }
        // The cells are the guild, its won lines, its won battles and its battles, in the order
        // that `AddResults` and `RankGuilds` expect.
        row = Json::List({guild, 0, 0, 0});
    }
    // Guilds without members leave the league.
    std::erase_if(table, [&world](const Json& row) {
        return Number(At(world.Common(), {"guilds", std::to_string(Number(row.Items().at(0))), "m"})) == 0;
    });
    world.Change(Json::Object({{"league_ranking", Json::List(std::move(table))}}), Nobody);
}

}  // namespace

bool IsBossEvent(const Json& battle) {
    return Text(At(battle, {"typ"})) == "event";
}

bool IsOver(const Json& battle) {
    return Value(battle, "finline") >= Value(battle, "linescnt");
}

bool HasGuild(const Json& battle, std::int64_t guild) {
    // 0 stands for no guild. It must not match, or players without a guild would belong to battles
    // that have no guilds, such as boss events.
    return guild != 0 && (Value(battle, "guild1") == guild || Value(battle, "guild2") == guild);
}

// Prepares the state that the other methods rely on. Battles in the log must be in `_fought`
// before `DecideUnseenBattles` runs, or their rows would be decided at random. That call also sets
// `_nextUnseenLine`, which `NextTime` needs. `league_preview` must not be empty, because its first
// row sets the time of day for new battles.
void Calendar::Plan() {
    for (const auto& [id, battle] : At(_world.Common(), {"battle_log"}).Members())
        _fought.insert(Number(Json(id)));
    ScheduleLeagueBattles(Value(At(_world.Common(), {"league_preview"}).Items().front(), "ts"));
    DecideUnseenBattles();
    // Needed here because `DecideUnseenBattles` returns before its own ranking if no line was due.
    RankPlayers();
}

void Calendar::CatchUp() {
    const std::int64_t now = _world.Now();
    if (NextTime() > now) return;
    // Work on copies of these lists, because the calls below change the originals.
    const Json battles = At(_world.Common(), {"battle_log"});
    // The log comes first: ending a battle may begin the guild's next league battle, which must be
    // in `_fought` before the remaining rows are decided at random. Battles that begin during this
    // loop aren't in the copy, so the next call handles their lines.
    for (const auto& [id, battle] : battles.Members()) {
        if (IsOver(battle) || NextEnd(battle) > now) continue;
        if (IsBossEvent(battle)) {
            EndBossEvent(id);
        } else {
            FinishLines(id);
        }
    }
    DecideUnseenBattles();
    const Json plans = At(_world.Common(), {"boss_events"});
    // `OpenBossEvent` adds a new plan each time. If that one is already due as well, it waits for
    // the next call.
    for (const Json& plan : plans.Items()) {
        if (Value(plan, "startts") <= now) OpenBossEvent(plan);
    }
    // Comes last, so that everything that was due before still counts for the ending season. One
    // season is enough even after a long pause, because the new one starts now and not when the
    // old one should have ended.
    if (Number(At(_world.Common(), {"season", "s_end"})) <= now) EndSeason();
}

std::int64_t Calendar::NextTime() const {
    std::int64_t next = Number(At(_world.Common(), {"season", "s_end"}));
    for (const auto& [id, battle] : At(_world.Common(), {"battle_log"}).Members()) {
        if (!IsOver(battle)) next = std::min(next, NextEnd(battle));
    }
    for (const Json& plan : At(_world.Common(), {"boss_events"}).Items()) {
        next = std::min(next, Value(plan, "startts"));
    }
    return std::min(next, _nextUnseenLine);
}

bool Calendar::HasPlayers(std::int64_t guild) const {
    const auto isMember = [guild](const auto& player) { return World::GuildOf(player.second) == guild; };
    return std::ranges::any_of(_world.Players(), isMember);
}

// Returns the guild's unfinished battle in the log, or 0. It may not have started yet, because
// `EnsureBattle` begins league battles up to a day ahead.
std::int64_t Calendar::BattleOf(std::int64_t guild) const {
    for (const auto& [id, battle] : At(_world.Common(), {"battle_log"}).Members()) {
        if (HasGuild(battle, guild) && !IsOver(battle)) return Number(Json(id));
    }
    return 0;
}

Json Calendar::NextLeagueBattle(std::int64_t guild) const {
    for (const Json& row : At(_world.Common(), {"league_preview"}).Items()) {
        // The rows are sorted by time, so the first match is the soonest. A battle that is already
        // running still counts until its last line ends.
        const bool isMine = Value(row, "g1") == guild || Value(row, "g2") == guild;
        // Skip battles that have already been started: a test or a developer may have ended one early.
        if (isMine && !_fought.contains(Value(row, "b")) && Value(row, "ts") + LINES * LINE > _world.Now())
            return row;
    }
    return {};
}

void Calendar::EnsureBattle(std::int64_t guild) {
    if (guild == 0 || BattleOf(guild) != 0) return;
    const Json league = NextLeagueBattle(guild);
    // The difference is negative for a battle that is already running. Such a battle is joined
    // with the lines that have been decided so far.
    if (!league.IsNull() && Value(league, "ts") - _world.Now() < DAY) return BeginBattle(league);
    // Another battle wouldn't end before the season does. The next season brings the guild's next battle.
    if (Number(At(_world.Common(), {"season", "s_end"})) - _world.Now() < LINES * LINE) return;
    // Guilds without a league battle in the next 24 hours get a friendly one.
    std::vector<std::int64_t> others;
    std::vector<std::int64_t> idle;
    for (const Json& row : At(_world.Common(), {"league_ranking"}).Items()) {
        const std::int64_t other = Number(row.Items().at(0));
        if (other == guild) continue;
        others.push_back(other);
        if (BattleOf(other) == 0) idle.push_back(other);
    }
    // Prefers guilds without a battle in the log, but takes a busy one if there are no others. The
    // league must contain at least one other guild.
    const std::int64_t other = _world.Any(idle.empty() ? others : idle);
    // A friendly battle gets no row in `league_preview`. That is how `FinishLines` and `EndBattle`
    // know that it doesn't count for the league.
    BeginBattle(Json::Object({{"b", _nextBattle++}, {"g1", guild}, {"g2", other}, {"ts", _world.Now()}}));
}

// Adds a guild to the league's table once; further calls change nothing. It schedules no battles,
// so `EnsureBattle` finds only friendly ones for the guild until `ScheduleLeagueBattles` runs
// again.
void Calendar::EnterLeague(std::int64_t guild) {
    Json table = At(_world.Common(), {"league_ranking"});
    const auto isIt = [guild](const Json& row) { return Number(row.Items().at(0)) == guild; };
    if (std::ranges::any_of(table.Items(), isIt)) return;
    table.Add(Json::List({guild, 0, 0, 0}));
    _world.Change(Json::Object({{"league_ranking", table}}), Nobody);
    RankGuilds();
}

void Calendar::ScheduleLeagueBattles(std::int64_t first) {
    std::map<std::int64_t, std::vector<std::int64_t>> divisions;
    for (const Json& row : At(_world.Common(), {"league_ranking"}).Items()) {
        const std::int64_t guild = Number(row.Items().at(0));
        divisions[_world.DivisionOf(guild)].push_back(guild);
    }
    std::vector<Json> rows = At(_world.Common(), {"league_preview"}).Items();
    // The start times and guilds that existing rows already use. They prevent a second battle for
    // a guild at the same time when the schedule is extended.
    std::set<std::pair<std::int64_t, std::int64_t>> busy;
    for (const Json& row : rows) {
        for (const char* guild : {"g1", "g2"}) busy.emplace(Value(row, "ts"), Value(row, guild));
    }
    const std::int64_t end = Number(At(_world.Common(), {"season", "s_end"}));
    for (std::int64_t start = first; start + LINES * LINE <= end; start += DAY) {
        // `guilds` is a copy, because each day removes, adds and reorders entries.
        for (auto [division, guilds] : divisions) {
            std::erase_if(guilds, [&](std::int64_t guild) { return busy.contains({start, guild}); });
            if (guilds.size() < 2) continue;
            // With an odd number of guilds, the one that is paired with 0 has a day off.
            if (guilds.size() % 2 == 1) guilds.push_back(0);
            std::ranges::sort(guilds);
            // The first guild keeps its position and the others move on by one each day, so that each meets
            // all the others.
            std::rotate(guilds.begin() + 1, guilds.begin() + 1 + start / DAY % (std::ssize(guilds) - 1),
                        guilds.end());
            // Pairs the guilds from the outside in. For guilds 1 to 4, day 20000 rotates by 20000
            // % 3 = 2 to 1, 4, 2, 3, which gives 1-3 and 4-2. The next two days give 1-4 and 2-3,
            // then 1-2 and 3-4. If the first entry is 0, its pair is skipped.
            for (std::size_t i = guilds[0] == 0 ? 1 : 0; i < guilds.size() / 2; ++i) {
                rows.push_back(Json::Object({{"b", _nextBattle++},
                                             {"g1", guilds[i]},
                                             {"g2", guilds[guilds.size() - 1 - i]},
                                             {"r1", 0},
                                             {"r2", 0},
                                             {"ts", start}}));
            }
        }
    }
    // Others depend on this order: `Plan` reads the first row, `BeginSeason` the last one, and
    // `NextLeagueBattle` takes the first match.
    std::ranges::stable_sort(rows, {}, [](const Json& row) { return Value(row, "ts"); });
    _world.Change(Json::Object({{"league_preview", Json::List(std::move(rows))}}), Nobody);
}

Json Calendar::RowOf(std::int64_t battle) const {
    for (const Json& row : At(_world.Common(), {"league_preview"}).Items()) {
        if (Value(row, "b") == battle) return row;
    }
    return {};
}

// Looks in the log, then among the archived battles, and finally makes the battle up from its
// league row. Returns null if there is no such row, as for an unknown id. An unfinished battle
// that was made up isn't stored, so each call shows the lines decided by then.
Json Calendar::FindBattle(std::int64_t id) {
    const Json& present = At(_world.Common(), {"battle_log", std::to_string(id)});
    if (!present.IsNull()) return present;
    if (const auto past = _past.find(id); past != _past.end()) return past->second;
    const Json row = RowOf(id);
    if (row.IsNull()) return {};
    Json battle = CreateBattle(row);
    // Keep this battle: it was made up from the guilds' present members, who may change.
    if (IsOver(battle)) _past[id] = battle;
    return battle;
}

// Builds a complete battle from a row: its fighters, and plausible scores for the lines that are
// already decided. It uses no random numbers, so the same row and members give the same battle
// each time.
Json Calendar::CreateBattle(const Json& row) const {
    const std::int64_t day = (Value(row, "ts") - Number(At(_world.Common(), {"season", "s_start"}))) / DAY;
    Json battle = Json::Object({{"typ", "guild"},
                                {"guild1", Value(row, "g1")},
                                {"guild2", Value(row, "g2")},
                                {"linesec", LINE},
                                {"linescnt", LINES},
                                {"livets", Value(row, "ts")},
                                {"finline", LinesDecided(row)},
                                {"r1", Value(row, "r1")},
                                {"r2", Value(row, "r2")},
                                {"sday", day + 1}});
    std::array<Json, LINES> lines;
    lines.fill(Json::List());
    for (const bool isFirst : {true, false}) {
        const std::string guild = std::to_string(Value(row, isFirst ? "g1" : "g2"));
        std::vector<Json::Member> members = At(_world.Common(), {"guilds", guild, "members"}).Members();
        std::ranges::stable_sort(members, std::greater(),
                                 [](const Json::Member& member) { return Value(member.value, "lvl"); });
        Json heads = Json::List();
        for (std::size_t i = 0; i < members.size(); ++i) {
            if (i < 3) heads.Add(Number(Json(members[i].name)));
            lines[i % lines.size()].Add(Fighter(members[i], isFirst));
        }
        battle.Set(isFirst ? "fprv1" : "fprv2", heads);
    }

    // The lines that the first guild has won must be worth exactly its points. Later lines are worth more, so
    // begin with the last.
    const auto& linePoints = At(_world.Common(), {"setup", "linepoints"}).Items();
    // If the lines were worth 1, 2, 3, 4 and 5, a score of 6 to 4 would mean four decided lines.
    // The first guild then wins the line worth 4, leaving 2; it loses the one worth 3, wins the
    // one worth 2, and loses the first. That makes 6 points, and 4 for the other guild.
    std::int64_t points = Value(row, "r1");
    for (auto line = static_cast<std::size_t>(LinesDecided(row)); line-- > 0;) {
        const std::int64_t worth = Number(linePoints.at(line));
        const std::int64_t winner = points >= worth ? 1 : 0;
        if (winner == 1) points -= worth;
        std::vector<Json> scored = lines.at(line).Items();
        const auto isWinner = [winner](const Json& fighter) { return Value(fighter, "tm") == winner; };
        const auto isPlayer = [this](const Json& fighter) { return _world.FindPlayer(Value(fighter, "id")); };
        // Puts the losers first, so that their total is known when the first winner gets a score.
        // On each side players come before the others, so the last entry is a winner who isn't a
        // player, if there is one.
        std::ranges::stable_sort(scored, {}, [&](const Json& fighter) {
            return std::pair(isWinner(fighter), !isPlayer(fighter));
        });
        // One of the winners also gets the total of the losing side, so that the winners have the higher
        // score.
        std::int64_t others = 0;
        for (Json& fighter : scored) {
            // Players may have joined only after this line, so they get no score, unless the winning side has
            // nobody else.
            if (isPlayer(fighter) && &fighter != &scored.back()) continue;
            // Derived from the ids, so that the score is the same whenever the battle is made up
            // again. Fighter 12 in battle 30 gets 100 + (84 + 30) % 50 = 114.
            const std::int64_t score = 100 + (Value(fighter, "id") * 7 + Value(row, "b")) % 50;
            // `exchange` resets the total, so only the first winner with a score receives it. If
            // the losers have 110 and 120, a winner with 105 gets 335.
            fighter.Set("sc", isWinner(fighter) ? score + std::exchange(others, 0) : score);
            if (!isWinner(fighter)) others += score;
        }
        lines.at(line) = Json::List(std::move(scored));
    }
    Json fighters = Json::Object();
    for (std::size_t i = 0; i < lines.size(); ++i) fighters.Set(std::to_string(i), lines[i]);
    battle.Set("fighters", fighters);
    return battle;
}

void Calendar::BeginBattle(const Json& row) {
    const std::array guilds = {Value(row, "g1"), Value(row, "g2")};
    const std::string id = std::to_string(Value(row, "b"));
    const Json battle = CreateBattle(row);
    // From now on the result comes from the fighters, and `DecideUnseenBattles` must leave this
    // battle's row alone.
    _fought.insert(Value(row, "b"));
    Json known = Json::Object();
    for (const std::int64_t number : guilds) {
        Json guild = At(_world.Common(), {"guilds", std::to_string(number)});
        // Keep the guild's previous battle in the list, so that players can still look at it.
        Json battles = Json::List({Value(row, "b")});
        for (const Json& old : At(guild, {"battles"}).Items()) {
            if (battles.Items().size() < 2) battles.Add(old);
        }
        // Players of both guilds receive this update, so they learn the opposing guild's data too,
        // but without its list of members.
        guild.Remove("members");
        guild.Set("battles", battles);
        known.Set(std::to_string(number), guild);
    }
    _world.Change(Json::Object({{"guilds", known}, {"battle_log", Nested({id}, battle)}}),
                  [=](const Player& player) {
                      return World::GuildMates(guilds[0])(player) || World::GuildMates(guilds[1])(player);
                  });
    for (auto& [number, player] : _world.Players())
        if (HasGuild(battle, World::GuildOf(player))) _world.UseAttackPoints(player);
    // Must follow the change above: only now have the guilds' lists dropped the battles that can
    // leave the log.
    ArchiveOldBattles();
}

// Removes finished battles from the log unless somebody may still look at them. Guild battles move
// to `_past`, where `FindBattle` finds them; boss events are gone for good.
void Calendar::ArchiveOldBattles() {
    const Json battles = At(_world.Common(), {"battle_log"});
    for (const auto& [id, battle] : battles.Members()) {
        if (!IsOver(battle)) continue;
        bool isKept = IsBossEvent(battle) && Value(battle, "endts") + REST_BETWEEN_BOSSES > _world.Now();
        for (const char* side : {"guild1", "guild2"}) {
            const std::int64_t guild = Value(battle, side);
            const auto& known = At(_world.Common(), {"guilds", std::to_string(guild), "battles"}).Items();
            // A guild battle stays while a guild that has players still lists it, which
            // `BeginBattle` limits to the newest battle and the one before.
            isKept |= HasPlayers(guild) && std::ranges::find(known, Number(Json(id)), Number) != known.end();
        }
        if (isKept) continue;
        if (!IsBossEvent(battle)) _past[Number(Json(id))] = battle;
        DeleteBattle(id);
    }
}

// Removes a battle from both guilds' lists and from the log. It doesn't put the battle into
// `_past`; a caller who wants to keep it must do that first.
void Calendar::DeleteBattle(const std::string& id) {
    const Json battle = At(_world.Common(), {"battle_log", id});
    for (const char* side : {"guild1", "guild2"}) {
        const std::int64_t guild = Value(battle, side);
        if (guild == 0) continue;
        Json left = Json::List();
        for (const Json& known : At(_world.Common(), {"guilds", std::to_string(guild), "battles"}).Items()) {
            if (Number(known) != Number(Json(id))) left.Add(known);
        }
        _world.Change(Nested({"guilds", std::to_string(guild), "battles"}, left), World::GuildMates(guild));
    }
    _world.Change(Nested({"battle_log", id, "del"}, 1), _world.Spectators(Number(Json(id))));
}

void Calendar::FinishLines(const std::string& id) {
    const Json battle = At(_world.Common(), {"battle_log", id});
    const std::array guilds = {Value(battle, "guild1"), Value(battle, "guild2")};
    // Only league battles have a row. For friendly ones, no results go into the league's table.
    const bool isLeague = !RowOf(Number(Json(id))).IsNull();
    std::int64_t finished = Value(battle, "finline");
    std::array points = {Value(battle, "r1"), Value(battle, "r2")};
    // Overwritten by each finished line, so `sum1` and `sum2` end up with the scores of the latest
    // one.
    std::array<std::int64_t, 2> sums{};
    Tally won;
    const std::int64_t length = Value(battle, "linesec");
    // Finishes every line whose time is up, which can be several if the last call was long ago.
    while (finished < Value(battle, "linescnt") &&
           _world.Now() >= Value(battle, "livets") + length * (finished + 1)) {
        sums = ScoresOf(At(battle, {"fighters", std::to_string(finished)}));
        const auto& linePoints = At(_world.Common(), {"setup", "linepoints"}).Items();
        const auto line = static_cast<std::size_t>(finished++);
        // Nobody gets points for a draw. `LinesDecided` would then count too few lines for this
        // row, so `DecideUnseenBattles` has to skip it by means of `_fought`.
        if (sums[0] == sums[1]) continue;
        const std::size_t winner = sums[0] > sums[1] ? 0 : 1;
        points[winner] += Number(linePoints.at(line));
        if (isLeague) won[guilds[winner]][0] += 1;
    }
    _world.Change(Nested({"battle_log", id}, Json::Object({{"finline", finished},
                                                           {"r1", points[0]},
                                                           {"r2", points[1]},
                                                           {"sum1", sums[0]},
                                                           {"sum2", sums[1]}})),
                  _world.Spectators(Number(Json(id))));
    if (isLeague) WriteResult(Number(Json(id)), points[0], points[1]);
    AddResults(won);
    RankGuilds();
    // `EndBattle` reads the battle from the world again, so the final points must have been stored
    // above. The battle must also count as over, or `EnsureBattle` would find it and not begin the
    // next one.
    if (finished == Value(battle, "linescnt")) EndBattle(id);
}

void Calendar::EndBattle(const std::string& id) {
    const Json battle = At(_world.Common(), {"battle_log", id});
    const std::array guilds = {Value(battle, "guild1"), Value(battle, "guild2")};
    const std::array points = {Value(battle, "r1"), Value(battle, "r2")};
    const auto feats = FeatsIn(battle);
    // These are 0 if nobody has scored or broken a shield. `feats` has no entry for 0, so check
    // before looking one up.
    const std::int64_t champion = Best(feats, &Feats::score);
    const std::int64_t tank = Best(feats, &Feats::shields);
    const Json rewards = SamplePart("rewards", 0);
    for (const std::size_t side : {0, 1}) {
        const bool isWon = points[side] > points[1 - side];
        // Adds only the battle itself, because `FinishLines` has already counted the lines. After
        // a draw, both guilds have one more battle but no win.
        if (!RowOf(Number(Json(id))).IsNull()) AddResults({{guilds[side], {0, isWon, 1}}});
        for (auto& [player, own] : _world.Players()) {
            if (World::GuildOf(own) != guilds[side]) continue;
            const auto found = feats.find(player);
            const Feats mine = found == feats.end() ? Feats() : found->second;
            auto& deeds = own.deeds[guilds[side]];
            deeds[LINES_WON] += mine.wonLines;
            // Members who haven't scored still get the report and the guild's rewards, but the
            // victory isn't added to their record.
            deeds[BATTLES_WON] += isWon && mine.score > 0;
            deeds[BREAKER_TITLES] += player == tank;
            Json details = Json::Object();
            Json sum = Json::Object({{"xp", 0}, {"en", 0}, {"spass", 0}});
            for (const auto& [feat, times] :
                 std::initializer_list<std::pair<const char*, int>>{{"Battle", 1},
                                                                    {"WinBattle", isWon},
                                                                    {"Line1st", mine.bestLines},
                                                                    {"Line2nd", mine.secondLines},
                                                                    {"Tank", player == tank},
                                                                    {"Champion", player == champion}}) {
                if (times == 0) continue;
                Json reward = Json::Object();
                for (const auto& [what, amount] : At(rewards, {feat}).Members()) {
                    // Rewards are multiplied by how often the feat was achieved: being best on two
                    // lines at 30 `xp` each brings 60. `sum` collects the same amounts over all
                    // feats.
                    reward.Set(what, Number(amount) * times);
                    sum.Set(what, Value(sum, what) + Number(amount) * times);
                }
                details.Set(feat, reward);
            }
            const Json reward = Json::Object(
                {{"xp", Value(sum, "xp")}, {"en", Value(sum, "en")}, {"spass_pts", Value(sum, "spass")}});
            _world.AddGift(player, Json::Object({{"layout", REPORT},
                                                 {"reward", reward},
                                                 // The player's guild comes first, and stays first in this
                                                 // report if they change guilds later.
                                                 {"g1", guilds[side]},
                                                 {"g2", guilds[1 - side]},
                                                 {"r1", points[side]},
                                                 {"r2", points[1 - side]},
                                                 {"season_day", Value(battle, "sday")},
                                                 {"champion_id", champion},
                                                 {"champion_sc", champion ? feats.at(champion).score : 0},
                                                 {"tank_id", tank},
                                                 {"tank_sc", tank ? feats.at(tank).shields : 0},
                                                 {"own_sc", mine.score},
                                                 {"own_shc", mine.shields},
                                                 {"details", details}}));
        }
    }
    RankGuilds();
    // Guilds without players need no battle in the log, since `DecideUnseenBattles` settles their
    // league battles.
    for (const std::int64_t guild : guilds) {
        if (HasPlayers(guild)) EnsureBattle(guild);
    }
}

std::int64_t Calendar::LinesDecided(const Json& row) const {
    // Every line is worth points, and without players no line ends in a draw, so the points show how many
    // lines are over.
    std::int64_t points = Value(row, "r1") + Value(row, "r2");
    // Subtracts the lines' worths in order until the points run out. If they were 1, 2, 3, 4 and
    // 5, a total of 6 would leave 0 after three lines, and the fourth would make it negative, so
    // the result is 3.
    std::int64_t lines = 0;
    for (const Json& worth : At(_world.Common(), {"setup", "linepoints"}).Items()) {
        points -= Number(worth);
        if (points < 0) break;
        ++lines;
    }
    return lines;
}

// Decides the due lines of league battles that no player takes part in, by chance. It also
// recalculates `_nextUnseenLine` from all rows, so call it whenever the schedule has changed, even
// if nothing is due.
void Calendar::DecideUnseenBattles() {
    const auto& linePoints = At(_world.Common(), {"setup", "linepoints"}).Items();
    std::vector<Json> rows = At(_world.Common(), {"league_preview"}).Items();
    Tally won;
    _nextUnseenLine = std::numeric_limits<std::int64_t>::max();
    for (Json& row : rows) {
        std::int64_t line = LinesDecided(row);
        if (line == LINES || _fought.contains(Value(row, "b"))) continue;
        const std::array guilds = {Value(row, "g1"), Value(row, "g2")};
        std::array points = {Value(row, "r1"), Value(row, "r2")};
        for (; line < LINES && Value(row, "ts") + (line + 1) * LINE <= _world.Now(); ++line) {
            const auto winner = static_cast<std::size_t>(_world.Random(0, 1));
            points[winner] += Number(linePoints.at(static_cast<std::size_t>(line)));
            won[guilds[winner]][0] += 1;
            // The battle as a whole counts only once its last line is decided. If the points are
            // equal, neither guild gets a win.
            if (line + 1 < LINES) continue;
            for (const std::size_t side : {0, 1}) {
                won[guilds[side]][1] += points[side] > points[1 - side];
                won[guilds[side]][2] += 1;
            }
        }
        row.Set("r1", points[0]);
        row.Set("r2", points[1]);
        if (line < LINES) _nextUnseenLine = std::min(_nextUnseenLine, Value(row, "ts") + (line + 1) * LINE);
    }
    if (won.empty()) return;
    _world.Change(Json::Object({{"league_preview", Json::List(std::move(rows))}}), Nobody);
    AddResults(won);
    RankGuilds();

    // This happens once per call that decides at least one line, however many there were. For
    // example, person 27 gets 0 to 13 points, and person 28 gets none.
    std::vector<Json::Member> earned = At(_world.Common(), {"season_points"}).Members();
    // A townsperson's id decides how many points they can earn each time: none for some, up to 13 for others.
    // So players have to be active to reach the top of the ranking.
    for (auto& [person, sum] : earned)
        sum = Number(sum) + _world.Random(0, static_cast<int>(Number(Json(person)) % 14));
    _world.Change(Json::Object({{"season_points", Json::Object(std::move(earned))}}), Nobody);
    RankPlayers();
}

// Copies the score of a fought league battle to its row, which `DecideUnseenBattles` doesn't
// touch. Without this, the league's schedule would keep showing the score from when the battle
// began.
void Calendar::WriteResult(std::int64_t battle, std::int64_t points1, std::int64_t points2) {
    std::vector<Json> rows = At(_world.Common(), {"league_preview"}).Items();
    for (Json& row : rows) {
        if (Value(row, "b") == battle) Merge(row, Json::Object({{"r1", points1}, {"r2", points2}}));
    }
    _world.Change(Json::Object({{"league_preview", Json::List(std::move(rows))}}), Nobody);
}

// Adds won lines, won battles and battles to the table: `{1, 1, 1}` turns the row 7, 10, 2, 3 into
// 7, 11, 3, 4. The rows aren't sorted again, so call `RankGuilds` afterwards. Guilds that aren't
// in the table are ignored.
void Calendar::AddResults(const Tally& won) {
    std::vector<Json> rows = At(_world.Common(), {"league_ranking"}).Items();
    for (Json& row : rows) {
        const auto& cells = row.Items();
        const auto found = won.find(Number(cells.at(0)));
        if (found == won.end()) continue;
        const auto& [lines, battlesWon, battles] = found->second;
        row = Json::List({cells.at(0), Number(cells.at(1)) + lines, Number(cells.at(2)) + battlesWon,
                          Number(cells.at(3)) + battles});
    }
    _world.Change(Json::Object({{"league_ranking", Json::List(std::move(rows))}}), Nobody);
}

void Calendar::RankGuilds() {
    std::vector<Json> rows = At(_world.Common(), {"league_ranking"}).Items();
    // Sorts by division, then by won lines and won battles, most first. Guilds that are equal in
    // all of these keep their previous order.
    std::ranges::stable_sort(rows, {}, [this](const Json& row) {
        const auto& cells = row.Items();
        return std::tuple(_world.DivisionOf(Number(cells.at(0))), -Number(cells.at(1)), -Number(cells.at(2)));
    });
    Json moved = Json::Object();
    std::map<std::int64_t, std::int64_t> places;
    for (const Json& row : rows) {
        const std::int64_t guild = Number(row.Items().at(0));
        const std::int64_t place = ++places[_world.DivisionOf(guild)];
        const std::string key = std::to_string(guild);
        // `league_stats` goes to everybody, so it's sent only for guilds whose place has changed.
        if (Number(At(_world.Common(), {"league_stats", key, "position"})) != place) {
            moved.Set(key, Json::Object({{"position", place}}));
        }
    }
    _world.Change(Json::Object({{"league_ranking", Json::List(std::move(rows))}}), Nobody);
    if (!moved.Members().empty()) _world.Change(Json::Object({{"league_stats", moved}}), World::Everybody);
}

void Calendar::RankPlayers() {
    std::vector<std::pair<std::int64_t, std::int64_t>> people;
    for (const auto& [id, earned] : At(_world.Common(), {"season_points"}).Members()) {
        // A player's points are in their own data. Skipping them here prevents a second entry in
        // the ranking.
        if (_world.FindPlayer(Number(Json(id)))) continue;
        people.emplace_back(Number(earned), Number(Json(id)));
    }
    for (const auto& [id, player] : _world.Players()) {
        people.emplace_back(Number(At(player.own, {"player", "spass", "ptsrank"})), id);
    }
    // The most points come first; among equals, the higher id does.
    std::ranges::sort(people, std::greater());
    Json list = Json::List();
    for (std::size_t i = 0; i < people.size(); ++i) {
        const auto [points, id] = people[i];
        // People without points have no place in the ranking.
        const std::size_t place = points > 0 ? i + 1 : 0;
        if (place > 0 && place <= LISTED_PLAYERS) list.Add(id);
        Player* player = _world.FindPlayer(id);
        const Json position = Json::Object({{"position", place}});
        const std::string key = std::to_string(id);
        // Only players are told their position, and only if it's new. A player whose points were
        // reset gets place 0.
        if (!player || At(player->own, {"season_rank_pos", key}) == position) continue;
        _world.Change(*player, Nested({"season_rank_pos", key}, position));
    }
    _world.Change(Json::Object({{"players_season_ranking", list}}), Nobody);
}

void Calendar::OpenBossEvent(const Json& plan) {
    const auto& bosses = At(_world.Common(), {"static_bossevents"}).Items();
    const auto indexOf = [&](const Json& event) {
        return std::ranges::find(bosses, Value(event, "id"),
                                 [](const Json& boss) { return Value(boss, "id"); }) -
               bosses.begin();
    };
    const Json boss = bosses.at(static_cast<std::size_t>(indexOf(plan)));
    Json plans = Json::List();
    for (const Json& other : At(_world.Common(), {"boss_events"}).Items()) {
        if (!(other == plan)) plans.Add(other);
    }
    // The new plan follows the latest one that is left, or the event that begins now if there are
    // no others. One plan goes and one comes, so their number stays the same.
    const Json last = plans.Items().empty() ? plan : plans.Items().back();
    // The bosses take turns in the order of their list: with three bosses, index 2 is followed by
    // (2 + 1) % 3 = 0.
    const Json next = bosses.at(static_cast<std::size_t>((indexOf(last) + 1) % std::ssize(bosses)));
    plans.Add(
        Json::Object({{"id", Value(next, "id")}, {"startts", Value(last, "startts") + REST_BETWEEN_BOSSES}}));

    // Delete the old list first: lists whose elements have an "id" are merged by element, which would keep
    // the event that begins now.
    _world.Change(Nested({"boss_events", "del"}, 1), Nobody);
    // A boss event is stored as a battle with a single line that lasts the whole event, so rolls
    // and scores work as in other battles. Its times follow from the plan, so opening it late
    // doesn't make it longer.
    const Json event = Json::Object({{"typ", "event"},
                                     {"eid", Value(boss, "id")},
                                     {"livets", Value(plan, "startts")},
                                     {"endts", Value(plan, "startts") + Value(boss, "d")},
                                     {"linesec", Value(boss, "d")},
                                     {"linescnt", 1},
                                     {"finline", 0},
                                     {"r1", 0},
                                     {"r2", 0},
                                     {"fighters", Json::Object({{"0", Json::List()}})}});
    _world.Change(Json::Object({{"boss_events", plans},
                                {"battle_log", Nested({std::to_string(_nextBattle++)}, event)}}),
                  World::Everybody);
    ArchiveOldBattles();
}

void Calendar::EndBossEvent(const std::string& id) {
    const Json event = At(_world.Common(), {"battle_log", id});
    _world.Change(Nested({"battle_log", id, "finline"}, 1), World::Everybody);
    const std::vector<Json> hunters = Ranked(At(event, {"fighters", "0"}));
    for (std::size_t i = 0; i < hunters.size(); ++i) {
        if (Player* player = _world.FindPlayer(Value(hunters[i], "id")))
            ++player->deeds[World::GuildOf(*player)][BOSSES_BEATEN];
        const auto place = static_cast<std::int64_t>(i) + 1;
        Json reward = RewardFor(At(_world.Common(), {"static_bosseventrewards"}), place);
        // Everyone who took part gets something, even if their place isn't in the table of
        // rewards.
        if (reward.IsNull()) reward = Json::Object({{"en", 10}});
        _world.AddGift(Value(hunters[i], "id"), Json::Object({{"layout", BOSS},
                                                              {"rank", place},
                                                              {"r1", Value(hunters[i], "sc")},
                                                              {"expts", _world.Now() + SEASON},
                                                              {"reward", reward}}));
    }
}

// The order matters. Rewards depend on the old places, divisions and season number, so they come
// before `MoveGuilds` and `BeginSeason`. `ForgetPass` must come after `GiveUncollectedRewards`,
// which still needs the pass's points and the marks of collected rewards. The new schedule needs
// the divisions that `MoveGuilds` has set.
void Calendar::EndSeason() {
    for (auto& [id, player] : _world.Players()) {
        RewardSeason(player);
        GiveUncollectedRewards(player);
        ForgetPass(_world, player);
    }
    Json points = Json::Object();
    for (const auto& [id, earned] : At(_world.Common(), {"season_points"}).Members()) points.Set(id, 0);
    _world.Change(Json::Object({{"season_points", points}}), Nobody);
    MoveGuilds(_world);
    BeginSeason();
}

void Calendar::BeginSeason() {
    const std::int64_t now = _world.Now();
    const Json season = At(_world.Common(), {"season"});
    // Keeps each chest at the same distance from the start of the season: if the old season began
    // at 1000 and this one begins at 5000, a time of 1200 becomes 5200. Times of 0 stay 0.
    const std::int64_t shift = now - Value(season, "s_start");
    std::vector<Json> chests = At(season, {"chests"}).Items();
    for (Json& chest : chests) {
        for (const char* time : {"s", "e"}) {
            if (Value(chest, time) > 0) chest.Set(time, Value(chest, time) + shift);
        }
    }
    // Must precede the scheduling below, which plans battles only up to `s_end`.
    _world.Change(Json::Object({{"season", Json::Object({{"no", Value(season, "no") + 1},
                                                         {"s_start", now},
                                                         {"s_end", now + SEASON},
                                                         {"chests", Json::List(std::move(chests))}})}}),
                  World::Everybody);

    // League battles keep starting at the same time of day.
    std::int64_t day = Value(At(_world.Common(), {"league_preview"}).Items().back(), "ts");
    // Goes to the first such time that isn't in the past. From 100000 with `now` at 300000, two
    // whole days lead to 272800, and the loop adds one more for 359200.
    day += (now - day) / DAY * DAY;
    while (day < now) day += DAY;
    // Without this, last season's rows would stay in the schedule. The last row's time has to be
    // read before.
    _world.Change(Json::Object({{"league_preview", Json::List()}}), Nobody);
    ScheduleLeagueBattles(day);
    DecideUnseenBattles();
    // `DecideUnseenBattles` ranks the guilds only if a line was due, but `MoveGuilds` has changed
    // divisions and reset the table, so the places need updating in any case.
    RankGuilds();
    RankPlayers();
    const Json battles = At(_world.Common(), {"battle_log"});
    for (const auto& [id, battle] : battles.Members()) {
        // These battles were put into the log ahead of time for the old schedule. They must go
        // before `EnsureBattle` runs, which would otherwise take them for the guilds' next
        // battles.
        if (!IsBossEvent(battle) && Value(battle, "livets") > now) DeleteBattle(id);
    }
    _past.clear();
    // Several players may share a guild. The first call begins its battle, and the others find
    // that one and do nothing.
    for (const auto& [id, player] : _world.Players()) EnsureBattle(World::GuildOf(player));
}

void Calendar::RewardSeason(Player& player) {
    const std::int64_t season = Number(At(_world.Common(), {"season", "no"}));
    const std::int64_t guild = World::GuildOf(player);
    const std::string guildKey = std::to_string(guild);
    const std::int64_t guildPlace = Number(At(_world.Common(), {"league_stats", guildKey, "position"}));
    const std::int64_t place =
        Number(At(player.own, {"season_rank_pos", std::to_string(player.id), "position"}));
    const auto give = [&](int layout, std::int64_t rank, const Json& reward) {
        _world.AddGift(player.id, Json::Object({{"layout", layout},
                                                {"season_no", season},
                                                {"rank", rank},
                                                {"guild_id", guild},
                                                {"expts", _world.Now() + SEASON},
                                                {"reward", reward}}));
    };
    const std::int64_t division = _world.DivisionOf(guild);
    for (const Json& row : At(_world.Common(), {"static_leaguerewards"}).Items()) {
        if (Value(row, "div") == division && Value(row, "no") == guildPlace) {
            give(LEAGUE, guildPlace, At(row, {"reward"}));
        }
    }
    const Json& reward = RewardFor(At(_world.Common(), {"static_playerrankingrewards"}), place);
    if (!reward.IsNull()) give(SEASON_RANK, place, reward);
    if (guildPlace == 1) give(GUILD_TROPHY, 1, {});
    if (place == 1) give(PLAYER_TROPHY, 1, {});

    // Also creates the entry if there is none, so the player's history gets a row for the present
    // guild even if they achieved nothing.
    if (guild != 0) player.deeds[guild][GUILD_WON] = guildPlace == 1;
    if (place == 1) player.deeds[guild][SEASON_WON] = 1;
    Json history = Json::List();
    // Empties the record for the next season. Players who served several guilds get one row for
    // each, and the new rows go before the older ones.
    for (const auto& [served, deeds] : std::exchange(player.deeds, {})) {
        history.Add(Json::Object({{"g", served},
                                  {"s", season},
                                  {"v", Json::List(std::vector<Json>(deeds.begin(), deeds.end()))}}));
    }
    const std::string key = std::to_string(player.id);
    for (const Json& old : At(_world.Common(), {"player_history", key}).Items()) history.Add(old);
    _world.Change(Nested({"player_history", key}, history), Nobody);
}

// Saves what the player has earned but not collected: season points from unexpired reports are
// added to those of the pass, and each tier reached but not yet taken becomes a gift. With 480
// points and 30 more in a report, a tier at 500 is reached.
void Calendar::GiveUncollectedRewards(Player& player) {
    const Json pass = At(player.own, {"player", "spass"});
    std::int64_t points = Value(pass, "pts");
    const Json gifts = At(player.own, {"gifts"});
    for (const auto& [id, gift] : gifts.Members()) {
        if (Value(gift, "layout") != REPORT || Value(gift, "expts") <= _world.Now()) continue;
        Json update = Json::Object({{"layout", OPEN_REPORT}});
        for (const auto& [type, count] : {std::pair("type", "cnt"), {"type2", "cnt2"}, {"type3", "cnt3"}}) {
            if (Value(gift, type) != SEASON_POINTS) continue;
            // These points count for the season that is ending, even if the gift is opened in the next one.
            points += Value(gift, count);
            update.Set(count, 0);
        }
        // The layout changes and the season points become 0, so the gift can't add them to the
        // next season's pass as well. Its other rewards stay.
        _world.Change(player, Nested({"gifts", id}, update));
    }
    const Json season = At(_world.Common(), {"season", "no"});
    for (const Json& tier : At(_world.Common(), {"static_seasonpasses"}).Items()) {
        if (!(At(tier, {"season_no"}) == season) || Value(tier, "pts") > points) continue;
        for (const auto& [mask, kind] : {std::pair("tkn_n", "normal"), {"tkn_p", "premium"}}) {
            // Each tier has a normal and a premium reward, and each kind has its own record of
            // what was taken.
            const bool isTaken = World::HasReceived(player, {"player", "spass", mask}, Value(tier, "no"));
            // Premium rewards are given only if the pass is still valid now. Comparing with a
            // `string_view` compares the text, whereas two plain pointers would compare addresses.
            const bool isOpen = kind == std::string_view("normal") || Value(pass, "ex") >= _world.Now();
            if (isTaken || !isOpen) continue;
            _world.AddGift(player.id, Json::Object({{"layout", OPEN_PASS},
                                                    {"season_no", Number(season)},
                                                    {"expts", _world.Now() + SEASON},
                                                    {"reward", At(tier, {kind})}}));
        }
    }
}

}  // namespace server
