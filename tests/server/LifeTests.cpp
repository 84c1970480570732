/*
 * Lets a `World` run through minutes, days and whole seasons and checks what players get to see.
 * No network is involved: `Viewer` calls `World::Answer` directly and merges replies and queued
 * updates into a `Root`, the client's model. `ExpectUpToDate` then compares this tree with one
 * from a new login. Other tests read the world's shared JSON tables, which helpers turn into
 * results per guild and lists per division. `Advance` moves the clock, and a fixed seed and start
 * time are given to each world.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "game/model/BattleActionsBase.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEvents.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "server/World.h"

using game::model::Root;
using server::At;
using server::Json;
using server::Number;
using server::Player;
using server::Value;
using server::World;

namespace {

// Times are in seconds.
constexpr std::int64_t NOW = 1'800'000'000;
constexpr std::int64_t HOUR = 3600;
constexpr std::int64_t DAY = 24 * HOUR;

/// A client that shows the home screen: it logs in, requests its battles and receives updates.
class Viewer {
public:
    // The player counts as connected as long as this object lives. The destructor sets zero
    // instead of subtracting one, so a player can have only one viewer at a time. World and player
    // are held by reference and must outlive it.
    Viewer(World& world, Player& player) : _world(world), _player(player) {
        player.connections = 1;
        Fetch(tree);
    }
    ~Viewer() { _player.connections = 0; }

    // The target is a parameter so that the same requests can fill the running tree or a fresh
    // one. Battles are requested one by one, with ids from the world's shared list.
    void Fetch(Root& into) {
        Ask(into, "logged/player/init");
        Ask(into, "logged/guild/getinfo");
        Ask(into, "logged/battle/getbattlesinfo");
        const std::string guild = std::to_string(World::GuildOf(_player));
        const Json battles = At(_world.Common(), {"guilds", guild, "battles"});
        for (const Json& id : battles.Items()) {
            Ask(into, "logged/battle/getbattle", Json::Object({{"battle_id", std::to_string(Number(id))}}));
        }
    }

    void Say(const std::string& text) { Ask(tree, "logged/guild/addchat", Json::Object({{"msg", text}})); }

    /// Lets time pass with a developers' command, which puts all updates into one reply.
    void Wait(std::int64_t seconds) {
        const Json command = Json::Object({{"param", "wait " + std::to_string(seconds)}});
        Ask(tree, "logged/player/console", command);
    }

    void Listen() {
        // Empties the queue before its updates are merged, so none is taken twice. Only these
        // updates are counted, not the replies to requests.
        for (const Json& update : std::exchange(_player.pendingUpdates, {})) {
            Take(tree, update);
            ++updateCount;
        }
    }

    /// Checks that all updates since the login add up to what a new login gets.
    void ExpectUpToDate() {
        // The player's energy grows only when a client sends a request.
        Ask(tree, "logged/player/void");
        Root fresh;
        // The replies go to `fresh`, but updates that arrive meanwhile go to `tree`, because
        // `Listen` fills no other. Both trees therefore describe the same moment.
        Fetch(fresh);
        Listen();
        const Json merged = tree.Write();
        const Json latest = fresh.Write();
        for (const char* key : {"player", "battle_log", "season", "boss_events", "onids"}) {
            ExpectSame(At(latest, {key}), At(merged, {key}), key);
        }
        const std::string guild = std::to_string(World::GuildOf(_player));
        ExpectSame(At(latest, {"guilds", guild}), At(merged, {"guilds", guild}), "guild");
        // The running tree may still hold gifts that have expired since they arrived, which would
        // spoil the comparison of the counts.
        tree.gifts->RemoveExpired(_world.Now());
        EXPECT_EQ(fresh.gifts->GetGifts().size(), tree.gifts->GetGifts().size());
    }

    Root tree;
    int updateCount = 0;

private:
    void Ask(Root& into, const std::string& task, Json request = Json::Object()) {
        request.Set("task", task);
        request.Set("token", _player.token);
        const Json reply = _world.Answer(request);
        // A failed assertion leaves only this method; the test itself goes on.
        ASSERT_FALSE(reply.Find("error")) << reply.Write();
        // Queued updates are merged first, so where both contain a value, the one from the reply
        // remains.
        Listen();
        Take(into, reply);
    }

    static void Take(Root& into, const Json& update) {
        // Goes through text, so that updates are read by the same model code that a client uses.
        const auto read = framework::ReadTree<Root>(update.Write(), "update");
        into.Update(*read);
    }

    /// Checks that `merged` contains everything in `latest`. It may also contain older data.
    static void ExpectSame(const Json& latest, const Json& merged, const std::string& path) {
        // Objects are compared key by key. Lists and single values have to match as a whole, so
        // even an additional item in a list is an error.
        if (!latest.Is(Json::Kind::Object)) {
            EXPECT_EQ(latest.Write(), merged.Write()) << path;
            return;
        }
        for (const auto& [name, value] : latest.Members()) {
            // Skip `lts`, the time at which a person was last seen: a login changes it.
            if (name != "lts") ExpectSame(value, At(merged, {name}), path + "/" + name);
        }
    }

    World& _world;
    Player& _player;
};

TEST(TownLifeTest, ChatGetsRepliesAndUpdatesPerHourStayWithinLimits) {
    World world({.seed = 4, .now = NOW, .bustle = 1});
    Viewer wren(world, *world.FindPlayer(1001));
    Viewer fox(world, world.Enter(1104));
    for (int minute = 0; minute < 60; ++minute) {
        world.Advance(60);
        wren.Listen();
        fox.Listen();
    }
    // This is a reference to the world's chat and grows with it, so the old size has to be kept
    // separately. Wren's message and at least one reply make `before + 2`.
    const auto& chat = At(world.Common(), {"chat"}).Members();
    const std::size_t before = chat.size();
    wren.Say("Anybody there?");
    world.Advance(30);
    EXPECT_GE(chat.size(), before + 2) << "somebody has to reply";
    for (const Viewer* viewer : {&wren, &fox}) {
        // These limits mean more than 5 and fewer than 17 updates per minute over the hour.
        EXPECT_GT(viewer->updateCount, 300);
        EXPECT_LT(viewer->updateCount, 1000);
    }
    wren.ExpectUpToDate();
    fox.ExpectUpToDate();
}

TEST(TownLifeTest, TownsfolkDoNotRepeatRecentPhrases) {
    World world({.seed = 4, .now = NOW, .bustle = 1});
    // The messages in the chat of each boss event, and those from each guild to its enemy.
    std::map<std::int64_t, std::vector<std::string>> talks;
    std::string last;
    for (int hour = 0; hour < 3 * 24; ++hour) {
        world.Advance(HOUR);
        for (const auto& [id, entry] : At(world.Common(), {"chat"}).Members()) {
            // Entries stay in the chat for longer than an hour, so those seen before are skipped.
            // Ids are compared as text, which needs ids of equal length to match their numeric
            // order.
            if (id <= last) continue;
            last = id;
            // Messages with neither `be` nor `g2` are left out. The others are grouped by boss
            // event or else by the guild that sent them.
            const std::int64_t boss = Value(entry, "be");
            if (boss != 0 || Value(entry, "g2") != 0)
                talks[boss != 0 ? boss : Value(entry, "g1")].push_back(server::Text(At(entry, {"msg"})));
        }
    }
    // Without this the loop below could pass with nothing to check.
    ASSERT_GE(talks.size(), 3u);
    for (const auto& [where, said] : talks) {
        for (std::size_t i = 5; i < said.size(); ++i) {
            // Covers the message at `i` and the four before it: for `i` = 5, indices 1 to 5. If
            // all five differ, the newest repeats none of the four.
            const std::set<std::string> latest(said.begin() + i - 4, said.begin() + i + 1);
            EXPECT_EQ(latest.size(), 5u) << where << ": " << said[i];
        }
    }
}

/// Returns how many levels these people have gained on average. `members` is an earlier state of a guild's
/// members.
double LevelsGained(const World& world, const Json& members) {
    // Two people who go from 4 to 5 and from 7 to 7 give 0.5. `members` must not be empty, because
    // the sum is divided by their number.
    double sum = 0;
    for (const auto& [id, member] : members.Members())
        sum += Value(world.Profile(Number(Json(id))), "lvl") - Value(member, "lvl");
    return sum / static_cast<double>(members.Members().size());
}

TEST(TownLifeTest, AWeekBringsBattlesBossesAndReports) {
    World world({.seed = 4, .now = NOW, .bustle = 0.2});
    // Not a reference, because `LevelsGained` needs the levels from before the week.
    const Json guilds = At(world.Common(), {"guilds"});
    Viewer wren(world, *world.FindPlayer(1001));
    std::set<std::int64_t> battles;
    std::set<std::int64_t> bosses;
    std::set<std::string> tables;
    std::int64_t reports = 0;
    bool isBossRewarded = false;
    for (int hour = 0; hour < 7 * 24; ++hour) {
        world.Advance(HOUR);
        wren.Listen();
        const game::model::BattleLog& log = *wren.tree.battleLog;
        // Taken after `Listen`, so the log already includes this hour's updates.
        const std::int64_t battle = log.GetCurrentBattle(11, world.Now());
        ASSERT_NE(battle, 0);
        ASSERT_GE(log.GetBattle(battle)->Actions().GetEndTimestamp(), world.Now());
        ASSERT_LE(log.GetAllBattles().size(), 6U) << "old battles have to be removed";
        ASSERT_FALSE(wren.tree.bossEvents->GetFutureEvents(world.Now()).empty());
        battles.insert(battle);
        if (const auto boss = log.GetCurrentBossEvent(world.Now())) bosses.insert(*boss);
        tables.insert(At(world.Common(), {"league_ranking"}).Write());
        // Stays true once the gift has been seen, even if it is gone in later hours. In the same
        // way `reports` keeps the highest count, not the last.
        isBossRewarded |= wren.tree.gifts->GetFirstHiddenGift(game::model::Gift::Group::EBattle) != nullptr;
        reports = std::max<std::int64_t>(reports, std::ssize(wren.tree.gifts->GetBattleGifts()));
    }
    // The sets keep each id or table once, so seven days need seven different battles and seven
    // different states of the league table.
    EXPECT_GE(battles.size(), 7U);
    EXPECT_GE(bosses.size(), 2U);
    EXPECT_GE(tables.size(), 7U);
    EXPECT_GE(reports, 3);
    EXPECT_TRUE(isBossRewarded);
    // Guilds should gain levels at about the same rate.
    for (const char* guild : {"11", "12", "13", "30"})
        EXPECT_NEAR(LevelsGained(world, At(guilds, {guild, "members"})), 0.3, 0.3) << guild;
    wren.ExpectUpToDate();
    // The week before arrived in hourly portions. This checks that two days in a single reply lead
    // to a correct tree as well.
    wren.Wait(2 * DAY);
    wren.ExpectUpToDate();
}

/// Returns how many battles each guild has won and finished, according to the schedule.
std::map<std::int64_t, std::pair<std::int64_t, std::int64_t>> WonAndDone(const World& world) {
    std::map<std::int64_t, std::pair<std::int64_t, std::int64_t>> guilds;
    for (const Json& battle : At(world.Common(), {"league_preview"}).Items()) {
        // Positive if `g1` is ahead. With 3 to 5 the lead is -2: `g2` gets a win, and both guilds
        // get a finished battle. A draw is a win for neither.
        const std::int64_t lead = Value(battle, "r1") - Value(battle, "r2");
        // A battle counts ten hours after its `ts`; before that its results are ignored.
        const bool isOver = Value(battle, "ts") + 10 * HOUR <= world.Now();
        for (const auto& [guild, isWon] : {std::pair("g1", lead > 0), {"g2", lead < 0}}) {
            // Creates a pair of zeros for a new guild, so guilds whose battles are all unfinished
            // are in the map too. The flags add 0 or 1.
            auto& [won, done] = guilds[Value(battle, guild)];
            won += isOver && isWon;
            done += isOver;
        }
    }
    return guilds;
}

std::map<std::int64_t, std::vector<std::int64_t>> Divisions(const World& world) {
    std::map<std::int64_t, std::vector<std::int64_t>> divisions;
    for (const Json& row : At(world.Common(), {"league_ranking"}).Items()) {
        const std::int64_t guild = Number(row.Items().at(0));
        // Keeps the order of the ranking, so in each list `front` is the best guild of its
        // division and `back` the last.
        divisions[world.DivisionOf(guild)].push_back(guild);
    }
    return divisions;
}

TEST(TownLifeTest, LeagueCountsResultsAndMovesGuildsBetweenDivisions) {
    World world({.seed = 4, .now = NOW});
    for (int day = 0; day < 22; ++day) {
        const auto guilds = WonAndDone(world);
        for (const Json& row : At(world.Common(), {"league_ranking"}).Items()) {
            const auto& cells = row.Items();
            const auto& [won, done] = guilds.at(Number(cells.at(0)));
            // Cell 0 is the guild, cell 2 its wins and cell 3 its finished battles. They have to
            // match what the schedule gives.
            ASSERT_EQ(Number(cells.at(2)), won) << "guild " << Number(cells.at(0)) << ", day " << day;
            ASSERT_EQ(Number(cells.at(3)), done);
            // Six battles are finished at the start and one is added per day, which makes 27 in
            // the last round.
            ASSERT_EQ(done, 6 + day) << "every guild fights each day";
        }
        world.Advance(DAY);
    }
    // Leads to 23 days and 7 hours after the start. The season changes within the following day,
    // so `before` holds the last table of the old one.
    world.Advance(31 * HOUR);
    const auto before = Divisions(world);
    world.Advance(DAY);
    ASSERT_EQ(Number(At(world.Common(), {"season", "no"})), 8);
    // As many guilds have to enter a division as leave it.
    for (const auto& [division, guilds] : Divisions(world)) EXPECT_EQ(guilds.size(), 16U) << division;
    // The first of the middle division rises, the last one falls, and the ninth stays.
    EXPECT_EQ(world.DivisionOf(before.at(2).front()), 1);
    EXPECT_EQ(world.DivisionOf(before.at(2).back()), 3);
    EXPECT_EQ(world.DivisionOf(before.at(2).at(8)), 2);
    EXPECT_EQ(world.DivisionOf(before.at(3).front()), 2);
}

TEST(TownLifeTest, SeasonEndGivesRewardsAndResetsTheTable) {
    World world({.seed = 4, .now = NOW, .bustle = 0.05});
    Player& player = *world.FindPlayer(1001);
    Viewer wren(world, player);
    // Just after the change of season, so the rewards have been given but the new season has no
    // finished battles yet.
    world.Advance(23 * DAY + 12 * HOUR);
    wren.Listen();
    // Removes expired gifts first, so that the search finds only rewards that can still be
    // claimed.
    wren.tree.gifts->RemoveExpired(world.Now());
    using Group = game::model::Gift::Group;
    for (const Group group : {Group::League, Group::AClaimedBattle, Group::AClaimedSPass}) {
        EXPECT_TRUE(wren.tree.gifts->GetFirstHiddenGift(group)) << static_cast<int>(group);
    }
    EXPECT_EQ(wren.tree.season->no->Value(), 8);
    EXPECT_EQ(Number(At(player.own, {"player", "spass", "pts"})), 0);
    for (const Json& row : At(world.Common(), {"league_ranking"}).Items()) {
        EXPECT_EQ(Number(row.Items().at(3)), 0);
    }
    // Battles have to go on in the new season, and the updates across the change have to add up to
    // a correct tree.
    world.Advance(2 * DAY);
    EXPECT_NE(wren.tree.battleLog->GetCurrentBattle(11, world.Now()), 0);
    wren.ExpectUpToDate();
}

/// Returns the player's newest gift with this layout.
Json LastGift(const Player& player, std::int64_t layout) {
    Json last;
    // A later match replaces an earlier one, so this relies on gifts being stored from oldest to
    // newest.
    for (const auto& [id, gift] : At(player.own, {"gifts"}).Members())
        if (Value(gift, "layout") == layout) last = gift;
    return last;
}

TEST(TownLifeTest, BossRewardIsStillThereAWeekLater) {
    World world({.seed = 4, .now = NOW});
    Player& wren = *world.FindPlayer(1001);
    world.Happen("bossend", wren);
    world.Advance(7 * DAY);
    // Logs in only after the week, so the gift has to come from the stored data and not from an
    // earlier update.
    Viewer late(world, wren);
    late.tree.gifts->RemoveExpired(world.Now());
    EXPECT_TRUE(late.tree.gifts->GetFirstHiddenGift(game::model::Gift::Group::EBattle));
}

TEST(TownLifeTest, SeasonPrizesAndTrophiesMatchTheFinalRankings) {
    World world({.seed = 4, .now = NOW});
    Player& wren = *world.FindPlayer(1001);
    Player& founder = world.CreatePlayer();
    world.Happen("setgems", founder, 100);
    const auto ask = [&](const Player& player, const char* task, Json request = Json::Object()) {
        request.Set("task", task);
        request.Set("token", player.token);
        return world.Answer(request);
    };
    ask(founder, "logged/guild/takeover", Json::Object({{"name", "Late Risers"}, {"is_open", 1}}));
    const std::int64_t founded = World::GuildOf(founder);
    ASSERT_NE(founded, 0);

    for (int season = 0; season < 4; ++season) {
        // Read before the season ends, because prizes and trophies carry the number of the season
        // that is over.
        const Json number = At(world.Common(), {"season", "no"});
        // Stops one minute before the end, which leaves time to award points and read the final
        // tables. `Advance(60)` below then ends the season.
        world.Advance(Number(At(world.Common(), {"season", "s_end"})) - world.Now() - 60);
        const auto divisions = Divisions(world);
        // The guild was founded during the first season, so it is expected in the league from the
        // second one on.
        if (season > 0) {
            const auto& last = divisions.at(world.DivisionOf(founded));
            EXPECT_NE(std::ranges::find(last, founded), last.end());
            EXPECT_GE(WonAndDone(world)[founded].second, 25) << "league battles";
        }
        world.Happen("seasonpoints", founder, 500);
        EXPECT_GT(Number(At(founder.own, {"season_rank_pos", std::to_string(founder.id), "position"})), 100)
            << "players who play little aren't among the first";
        // In the last minute Wren gets many points. In every second season the founder gets one more than she
        // does.
        ask(wren, "logged/player/console", Json::Object({{"param", "seasonpoints 90000"}}));
        ask(founder, "logged/player/console",
            Json::Object({{"param", season % 2 == 0 ? "seasonpoints 90001" : "seasonpoints 1"}}));
        const Json ranking = ask(wren, "logged/player/getindividualseasonranking");
        const auto& places = At(ranking, {"players_season_ranking"}).Items();
        // Turns the index into a place that starts at 1. `Number` converts each entry for the
        // comparison. If Wren were missing, this would be the length of the list plus one.
        const std::int64_t place = std::ranges::find(places, wren.id, Number) - places.begin() + 1;
        EXPECT_LE(place, 2);
        EXPECT_EQ(Number(At(ranking, {"season_rank_pos", "1001", "position"})), place);

        world.Advance(60);
        const Json prize = LastGift(wren, 8);
        EXPECT_EQ(At(prize, {"season_no"}), number);
        EXPECT_EQ(Value(prize, "rank"), place);
        EXPECT_EQ(Value(prize, "cnt"), place == 1 ? 500 : 400);
        for (const auto& [division, guilds] : divisions) {
            // `divisions` is from before the change, so the first guild is the winner even if it
            // has moved up since.
            const std::string winner = std::to_string(guilds.front());
            const Json& trophies = At(world.Common(), {"guild_history", winner, "trophies"});
            EXPECT_EQ(trophies.Items().back(), Json::Object({{"s", number}, {"d", division}}));
        }
        // The newest season comes first here, whereas the newest trophy is last in its list.
        const Json& career = At(world.Common(), {"player_history", "1001"}).Items().front();
        EXPECT_EQ(At(career, {"s"}), number);
        EXPECT_EQ(At(career, {"v"}).Items().back(), Json(place == 1 ? 1 : 0));
        EXPECT_EQ(At(career, {"v"}).Items().front(), Json(0)) << "others have won the lines";
    }
}

}  // namespace
