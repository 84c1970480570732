/*
 * Drives the simulated game world in one process and checks how its state answers to requests, to
 * events, to direct changes and to the passing of time. Most tests run on a fixture that builds a
 * fresh world with a fixed seed and clock. A JSON request goes through one helper, which also
 * reads the reply with the client's own model classes. Tests then compare the reply, the shared
 * data in world.Common(), a player's private data in own, or the updates queued for other players.
 * Forced luck, connections and clock changes are persistent state, so they have to be set before
 * the request that depends on them.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

#include "framework/databinding/Root.h"
#include "game/model/Root.h"
#include "server/Happenings.h"
#include "server/SampleWorld.h"

using server::At;
using server::Json;
using server::Number;
using server::Player;
using server::Text;
using server::Value;
using server::World;

namespace {

// The clock counts in seconds, and a day is 86400. The message ids in the first test are tied to
// this value: 1799971200000000000 is (NOW - 28800) * 10^9, a moment eight hours earlier. Keep them
// in step if NOW changes.
constexpr std::int64_t NOW = 1'800'000'000;

// GoogleTest creates a new fixture object for each test, so a test can spoil the world without
// affecting the next one. Tests that need other world options build their own World and call
// Answer directly.
class WorldTest : public testing::Test {
protected:
    /// Sends a request, and checks that the client can read the reply.
    Json Ask(const Player& player, const std::string& task, const std::string& parameters = "{}") {
        // The parameters have to be a JSON object, because the common fields are added to it. With
        // {"msg": "hello"}, the first request of a test becomes that object plus req_id 1, the
        // player's token and the task.
        Json request = Json::Parse(parameters);
        request.Set("req_id", ++_requests);
        request.Set("token", player.token);
        request.Set("task", task);
        Json reply = world.Answer(request);
        // The reply has to repeat the number of its request. The counter was raised before
        // sending, so it still holds that number here.
        EXPECT_EQ(Number(At(reply, {"req_id"})), _requests);
        // Refusals pass through this check as well, so an error reply must also be readable for
        // the client. A failure is recorded, but the reply is still returned and the test goes on.
        EXPECT_NO_THROW(framework::ReadTree<game::model::Root>(reply.Write(), task)) << reply.Write();
        return reply;
    }

    // Looks in the shared data, not in a reply, so it shows what the world has really stored.
    // Battle and line are object keys and therefore text, such as "9001" and "2".
    std::int64_t Score(const Player& player, const char* battle, const char* line) {
        for (const Json& fighter : At(world.Common(), {"battle_log", battle, "fighters", line}).Items()) {
            if (Number(At(fighter, {"id"})) == player.id) return Number(At(fighter, {"sc"}));
        }
        // A player who isn't on the line counts like one with no points. Tests can thus compare
        // the score before and after a roll without caring whether the player had fought there.
        return 0;
    }

    // Reads the current value from the player's private data at each call. Tests keep the result
    // of one call and compare it with a later one to see what a request cost or gave.
    std::int64_t Own(const Player& player, const char* name) {
        return Number(At(player.own, {"player", name}));
    }

    // Has to be declared before the reference below, because members are initialized in the order
    // of their declaration and that reference points to a player of this world.
    World world{{.seed = 1, .now = NOW}};
    // The sample data must contain player 1001, since the pointer is used unchecked. Tests go on
    // using this reference after they create more players, so World has to keep its players at
    // stable addresses.
    Player& wren = *world.FindPlayer(1001);

private:
    // Number of the last request. It runs on through the whole test, even when different players
    // take turns.
    int _requests = 0;
};

// The list is a script, not a set of independent cases: each request meets the state that the
// earlier ones left. The account g-1, for example, is linked before it is used to log in, and the
// new guild is founded before it is edited. Put new entries where their preconditions hold.
TEST_F(WorldTest, RespondsToEveryRequestWithoutAnError) {
    const std::vector<std::pair<const char*, const char*>> requests = {
        {"chat", R"({"msg": "hello"})"},
        {"chatmultitest", R"({"msg": "hello"})"},
        {"unlogged/nop", "{}"},
        {"unlogged/getpreconfig", "{}"},
        {"unlogged/getstaticdata", "{}"},
        {"unlogged/getfilesinfo", R"({"quality": 100})"},
        {"unlogged/getlatestclientversion", "{}"},
        {"unlogged/checkmaintenance", "{}"},
        {"unlogged/checkname", R"({"name": "Somebody", "lang": "en"})"},
        {"unlogged/createplayer", R"({"country_code": "PL", "lang": "pl"})"},
        {"logged/player/setplatformid", R"({"google_id": "g-1"})"},
        {"unlogged/loginbyplatformid", R"({"google_id": "g-1"})"},
        {"logged/player/init", "{}"},
        {"logged/player/void", "{}"},
        {"logged/player/nettest", "{}"},
        {"logged/player/console", R"({"param": "help"})"},
        {"logged/player/console", R"({"param": "gems 500"})"},
        {"logged/battle/getbattlesinfo", "{}"},
        {"logged/battle/getbattle", R"({"battle_id": "9001", "add_observer": 1})"},
        {"logged/battle/getline", R"({"battle_id": "9001", "line_no": "2"})"},
        {"logged/battle/move", R"({"multiplier": 1, "line": 2, "battle_id": 9001, "is_auto": 0})"},
        {"logged/battle/move",
         R"({"multiplier": 1, "line": 2, "battle_id": 9001, "dev_force_move": "Gift"})"},
        {"logged/battle/sendgift", R"({"gift_no": 3})"},
        {"logged/battle/move",
         R"({"multiplier": 1, "line": 2, "battle_id": 9001, "dev_force_move": "Crit"})"},
        {"logged/battle/tutorial", R"({"multiplier": 1, "tutorial_no": 1, "step_no": 6})"},
        {"logged/battle/claimskirmishenergy", "{}"},
        {"logged/battle/delobserver", R"({"battle_id": 9001})"},
        {"logged/battle/getleague", "{}"},
        {"logged/battle/getleagueranking", "{}"},
        {"logged/battle/getleaguestats", "{}"},
        {"logged/bossevent/getplayers", R"({"boss_event_id": 9100})"},
        {"logged/bossevent/move", R"({"multiplier": 2, "line": 0, "battle_id": 9100, "is_auto": 1})"},
        {"logged/guild/addchat", R"({"msg": "Cocoa?"})"},
        {"logged/guild/addchat",
         R"({"msg": "", "share_info": "line", "share_battle_id": 9001, "share_guild2_id": 12})"},
        {"logged/guild/getchat", "{}"},
        {"logged/guild/getchat", R"({"offset": 3, "guild2Id": 12})"},
        {"logged/guild/translatechat", R"({"msg_id": "1799971200000000000"})"},
        {"logged/guild/pinchat", R"({"msg_id": "1799967600000000000", "pin": 1})"},
        {"logged/guild/getinfo", "{}"},
        {"logged/guild/getmembers", "{}"},
        {"logged/guild/getotherguild", R"({"guild_id": 12})"},
        {"logged/guild/gethistory", R"({"id": 12})"},
        {"logged/guild/search", R"({"query": "owl", "country": "", "utc_offset": 60})"},
        {"logged/guild/leftlist", "{}"},
        {"logged/guild/setbanner", R"({"banner_csv": "1,2,3,4,5,0"})"},
        {"logged/guild/joinpopupstatus", R"({"type": "auto"})"},
        {"logged/guild/applicationsget", "{}"},
        {"logged/guild/applicationhandle", R"({"application_id": 71, "action": "reject"})"},
        {"logged/guild/applicationcreate", R"({"guild_id": 13})"},
        {"logged/player/invitetoguild", R"({"player_id": "1502"})"},
        {"logged/player/invitationgetlist", "{}"},
        {"logged/player/rejectinvitationtoguild", R"({"invitation_id": "82"})"},
        {"logged/guild/removemember", R"({"member_id": 1026})"},
        {"logged/guild/makedeputy", R"({"member_id": 1002})"},
        {"logged/guild/demotedeputy", R"({"member_id": 1002})"},
        {"logged/guild/giveowner", R"({"member_id": 1002})"},
        {"logged/guild/takeover",
         R"({"name": "Wren's Nest", "desc": "", "banner_csv": "1,1,1,1,1,1", "is_open": 1})"},
        {"logged/guild/edit", R"({"name": "Wren's Cage", "desc": "", "is_open": 0, "req_level": 3})"},
        {"logged/guild/join", R"({"guild_id": 16, "invitation_id": 0})"},
        {"logged/offer/getoffers", "{}"},
        {"logged/offer/addpending", R"({"product_id": "gems_100", "sub_id": 0})"},
        {"logged/offer/androidverify", R"({"transaction_data": "{\"TransactionID\": \"t-1\"}"})"},
        {"logged/offer/iosverify", R"({"transaction_data": "nonsense"})"},
        {"logged/offer/freeverify", R"({"offer_id": 5})"},
        {"logged/player/shopbuy", R"({"shop_id": 1})"},
        {"logged/player/openchest", R"({"chest_id": 1, "ntimes": 10, "for_key": 0})"},
        {"logged/player/openchest", R"({"chest_id": 1, "ntimes": 1, "for_key": 1})"},
        {"logged/player/changename", R"({"name": "Wrenna"})"},
        {"logged/player/setskin", R"({"skins_csv": "18,178,328,13,501,601,1"})"},
        {"logged/player/mountskin", R"({"skin_id": 702})"},
        {"logged/player/setinfo", R"({"info": "Hi!"})"},
        {"logged/player/getprofile", R"({"id": 1101})"},
        {"logged/player/gethistory", R"({"id": 1001})"},
        {"logged/player/getindividualseasonranking", "{}"},
        {"logged/player/getgifts", "{}"},
        {"logged/player/collectgift", R"({"gift_id": 303})"},
        {"logged/player/collectdailyreward", "{}"},
        {"logged/player/collectseasonpass", R"({"no_normal": 5, "no_premium": 0})"},
        {"logged/player/fbfriends", R"({"facebookid_csv": "a,b"})"},
        {"logged/player/collectfacebookfriendsreward", R"({"no": 2})"},
        {"logged/player/userfriendcode", R"({"code": "1002"})"},
        {"logged/player/usedeeplink", R"({"code": "lantern"})"},
        {"logged/player/addrate", R"({"email": "", "message": "", "stars": 5})"},
        {"logged/player/savetutorial", R"({"tut_ver": 1, "return_to_step": 7})"},
        {"logged/player/sendappsflyerdata", R"({"appsflyer_id": "a-1"})"},
        {"logged/player/setnotificationtoken", R"({"ntoken": ""})"},
    };
    // Raises Wren's rank before the requests that appoint deputies, pass on the guild or answer
    // applications.
    world.Happen("promote", wren, 2);
    world.Happen("newday", wren);
    for (const auto& [task, parameters] : requests) {
        const Json reply = Ask(wren, task, parameters);
        // A reply without an error yields an empty text here. Even the purchase check with
        // "nonsense" as its data must not put anything into this field.
        EXPECT_EQ(server::Text(At(reply, {"error"})), "") << task << parameters;
    }
}

// The values are negative or, like 99999999999, too large for 32 bits. Being refused isn't enough:
// a value that was stored anyway would break later replies, so each case is followed by another
// request.
TEST_F(WorldTest, NumbersThatClientsCannotReadAreNotStored) {
    const std::pair<const char*, const char*> requests[] = {
        {"logged/player/setskin", R"({"skins_csv": "-1"})"},
        {"logged/player/setskin", R"({"skins_csv": "18,178,328,-13,501,601,1"})"},
        {"logged/guild/setbanner", R"({"banner_csv": "99999999999"})"},
        {"logged/guild/takeover", R"({"name": "Wren's Nest", "banner_csv": "1,1,-1"})"},
    };
    // With the higher rank, a refusal of the guild requests can't simply come from a lack of
    // rights.
    world.Happen("promote", wren, 2);
    const std::int64_t gems = Own(wren, "gems");
    for (const auto& [task, parameters] : requests) {
        EXPECT_TRUE(Ask(wren, task, parameters).Find("error")) << task << parameters;
        // The check inside Ask does the work here. It would fail if the refused number had been
        // stored and came back with the player's data.
        Ask(wren, "logged/player/init");
    }
    // The list includes founding a guild, and none of the refused requests may take gems.
    EXPECT_EQ(Own(wren, "gems"), gems);
    // This is the upper limit of a signed 32-bit number, 2147483647. Whatever the world makes of
    // it, the next init must still contain a number that the client can read.
    world.Happen("shields", wren, std::numeric_limits<std::int32_t>::max());
    Ask(wren, "logged/player/init");
}

// Follows one roll through all places that have to agree: the energy, the reply, the shared score
// and the update for a player of the opposing guild.
TEST_F(WorldTest, RollCostsEnergyAndUpdatesTheLineForBothGuilds) {
    Player& other = world.CreatePlayer();
    world.Join(other.id, 12);
    // The tests that read pendingUpdates mark the receiver as connected first. Doing it after the
    // join keeps news about the join from being counted below.
    other.connections = 1;
    const std::int64_t energy = Own(wren, "en");
    const std::int64_t score = Score(wren, "9001", "2");
    // The forced move makes the result an attack, so that there are points to compare. The
    // multiplier of 5 is also the price in energy.
    const Json reply = Ask(wren, "logged/battle/move",
                           R"({"multiplier": 5, "line": 2, "battle_id": 9001, "dev_force_move": "Attack"})");

    EXPECT_EQ(Own(wren, "en"), energy - 5);
    const std::int64_t points = Number(At(reply, {"move", "val"}));
    EXPECT_GT(points, 0);
    EXPECT_EQ(Score(wren, "9001", "2"), score + points);
    // Stops the test if the number is wrong, because the next line accesses the first update. One
    // roll has to arrive as one update, not as several.
    ASSERT_EQ(other.pendingUpdates.size(), 1U);
    const Json& told = At(other.pendingUpdates[0], {"battle_log", "9001", "fighters", "2"});
    // The update must carry the new total of the line, not just the points that were added.
    EXPECT_EQ(Number(At(told.Items().at(0), {"sc"})), score + points);

    // The price of 500 is more than Wren has. The refusal must come before anything is paid, so
    // her energy stays where the first roll left it.
    const char* tooMuch = R"({"multiplier": 500, "line": 2, "battle_id": 9001})";
    EXPECT_EQ(server::Text(At(Ask(wren, "logged/battle/move", tooMuch), {"error"})),
              "You don't have enough energy.");
    EXPECT_EQ(Own(wren, "en"), energy - 5);
}

// Goes to the last second of a line and then one further, to test the exact end.
TEST_F(WorldTest, LinesEndAndEnergyRefillsOverTime) {
    const std::int64_t energy = Own(wren, "en");
    // Seconds until the third line ends, with 7200 seconds per line. If the battle had begun 18000
    // seconds ago, this would be 21600 - 18000 = 3600.
    const std::int64_t left = Number(At(world.Common(), {"battle_log", "9001", "livets"})) + 3 * 7200 - NOW;
    world.Advance(left - 1);
    // One second before the end, only the first two lines count as finished.
    EXPECT_EQ(Number(At(world.Common(), {"battle_log", "9001", "finline"})), 2);
    world.Advance(1);
    const Json& battle = At(world.Common(), {"battle_log", "9001"});
    EXPECT_EQ(Number(At(battle, {"finline"})), 3);
    // Who wins depends on the scores, so only the sum of both results is fixed.
    EXPECT_EQ(Number(At(battle, {"r1"})) + Number(At(battle, {"r2"})), 4);
    const char* late = R"({"multiplier": 1, "line": 2, "battle_id": 9001})";
    EXPECT_EQ(server::Text(At(Ask(wren, "logged/battle/move", late), {"error"})),
              "You can't roll right now.");
    // One energy comes back every 300 seconds, and 100 seconds of the first interval are already
    // over at the start. If left is 3500, that gives 3600 / 300 = 12, where 3500 / 300 would give
    // only 11. The refused roll above must cost nothing.
    EXPECT_EQ(Own(wren, "en"), energy + (left + 100) / 300);
}

TEST_F(WorldTest, GiftsCanBeTakenOnceAndFreeOffersOnceADay) {
    const std::int64_t energy = Own(wren, "en");
    const Json first = Ask(wren, "logged/player/collectgift", R"({"gift_id": 301})");
    // The reply marks the gift as deleted, which tells the client to remove it from its list.
    EXPECT_EQ(Number(At(first, {"gifts", "301", "del"})), 1);
    EXPECT_EQ(Own(wren, "en"), energy + 15);
    EXPECT_TRUE(Ask(wren, "logged/player/collectgift", R"({"gift_id": 301})").Find("error"));

    // Taken after the gift, so that the comparison below covers the free offer alone. Its second
    // use on the same day must add nothing to the 5 gems.
    const std::int64_t gems = Own(wren, "gems");
    Ask(wren, "logged/offer/freeverify", R"({"offer_id": 5})");
    EXPECT_TRUE(Ask(wren, "logged/offer/freeverify", R"({"offer_id": 5})").Find("error"));
    EXPECT_EQ(Own(wren, "gems"), gems + 5);
    world.Advance(86400);
    // A request that fails is deliberately the first one after the day has changed. The world has
    // to report the renewed offers even then, or the client would miss them.
    const Json refused = Ask(wren, "logged/player/collectgift", R"({"gift_id": 301})");
    EXPECT_TRUE(refused.Find("error"));
    EXPECT_FALSE(At(refused, {"offers", "5"}).IsNull()) << "a refusal also contains the new day's changes";
    EXPECT_FALSE(Ask(wren, "logged/offer/freeverify", R"({"offer_id": 5})").Find("error"));
}

TEST_F(WorldTest, GuildKnowsWhenAPlayerReachedTheirLevel) {
    // Moves the clock away from its start. Otherwise a time that was set when the world was
    // created would look the same as the time of the new level.
    world.Advance(60);
    // The experience has to suffice for at least one new level, or the guild would have nothing to
    // record.
    world.Happen("xp", wren, 1760);
    EXPECT_EQ(Number(At(world.Common(), {"guilds", "11", "members", "1001", "lvlup_ts"})), world.Now());
}

TEST_F(WorldTest, ConsoleCommandsWorkWithAndWithoutDot) {
    // Building the parameters with Json::Object escapes the command correctly. The lambda returns
    // a copy, so its result outlives the reply it was taken from.
    const auto run = [&](const std::string& line) {
        return At(Ask(wren, "logged/player/console", Json::Object({{"param", line}}).Write()),
                  {"console", "ok"});
    };
    // The first command sets the gems to 7 and the second adds 5, which makes the 12 expected
    // below.
    EXPECT_EQ(run(".setgems 7"), Json(true));
    EXPECT_EQ(run("gems 5"), Json(true));
    // A word, a number with a letter behind it, a second number and a missing number: each must be
    // refused as a whole. If "5x" were read as 5, the gems would no longer be 12.
    for (const char* const typo : {".setgems abc", ".setgems 5x", ".setgems 1 2", ".setgems"})
        EXPECT_EQ(run(typo), Json(false)) << typo;
    EXPECT_EQ(Own(wren, "gems"), 12);
    EXPECT_EQ(run(".nonsense"), Json(false));
}

TEST_F(WorldTest, ChatReachesOnlyItsChannel) {
    Player& fox = world.CreatePlayer();
    Player& stranger = world.CreatePlayer();
    world.Join(fox.id, 12);
    // Set after the join, so whatever is queued from here on comes from the chat. The stranger
    // belongs to no guild and serves as a check that messages don't go to everybody.
    fox.connections = stranger.connections = 1;
    Ask(wren, "logged/guild/addchat", R"({"msg": "For owls"})");
    EXPECT_TRUE(fox.pendingUpdates.empty());
    Ask(wren, "logged/guild/addchat", R"({"msg": "For foxes", "guild2_id": 12})");
    // The next line takes the last update, which would be undefined for an empty list.
    ASSERT_FALSE(fox.pendingUpdates.empty());
    // The chat is an object keyed by message id, so the entry is taken by position instead of by
    // name.
    const Json& entry = At(fox.pendingUpdates.back(), {"chat"}).Members().at(0).value;
    EXPECT_EQ(Number(At(entry, {"g2"})), 11) << "g2 has to be the sender's guild";
    EXPECT_TRUE(stranger.pendingUpdates.empty());
}

// Walks through one long story in which ranks build on each other: Wren leads, others[0] and
// others[1] become deputies, and others[2] stays an ordinary member. Changing an early step
// changes what the later ones prove.
TEST_F(WorldTest, GuildRanksLimitWhatMembersCanDo) {
    const std::int64_t guild = World::GuildOf(wren);
    const std::string key = std::to_string(guild);
    // The ids are copied into strings of their own, because the following requests change the list
    // of members that they come from.
    std::vector<std::string> others;
    for (const auto& [id, member] : At(world.Common(), {"guilds", key, "members"}).Members())
        if (Number(Json(id)) != wren.id && Number(Json(id)) > 0) others.push_back(std::string(id));
    // Ends the test early if the sample guild is too small for the indexes used below.
    ASSERT_GE(others.size(), 4u);
    // Reads the stored rank anew at each call. A role that is missing counts as not held.
    const auto is = [&](const std::string& id, const char* role) {
        return Number(At(world.Common(), {"guilds", key, "members", id, role})) == 1;
    };
    // Any error counts as a refusal, whatever its text. The request is really carried out, so a
    // call that isn't refused changes the world.
    const auto isRefused = [&](const Player& who, const char* task, const std::string& parameters) {
        return !At(Ask(who, task, parameters), {"error"}).IsNull();
    };
    // Joins text to JSON, which works because ids consist of digits: "1002" becomes {"member_id":
    // 1002}.
    const auto member = [](const std::string& id) { return R"({"member_id": )" + id + "}"; };
    const std::string me = std::to_string(wren.id);
    // Turns one of the townsfolk into a player, who can then send requests with a token of their
    // own.
    Player& mate = world.Enter(Number(Json(others[0])));

    world.Happen("promote", wren, 2);
    // Removes the deputies from the sample data, so that both places are free. The loop runs over
    // the copied ids and not over the list that the requests change.
    for (const std::string& id : others)
        if (is(id, "deputy")) Ask(wren, "logged/guild/demotedeputy", member(id));
    // The master can't hand the guild to herself.
    EXPECT_TRUE(isRefused(wren, "logged/guild/giveowner", member(me)));
    EXPECT_FALSE(isRefused(wren, "logged/guild/makedeputy", member(others[0])));
    EXPECT_FALSE(isRefused(wren, "logged/guild/makedeputy", member(others[1])));
    EXPECT_TRUE(isRefused(wren, "logged/guild/makedeputy", member(others[2])))
        << "a guild has two deputies at most";
    EXPECT_TRUE(isRefused(mate, "logged/guild/removemember", member(me)))
        << "a deputy can't remove the master";
    // Deputies can remove ordinary members, but neither the master nor each other. Here others[1]
    // is a deputy and others[2] is not.
    EXPECT_TRUE(isRefused(mate, "logged/guild/removemember", member(others[1])));
    EXPECT_FALSE(isRefused(mate, "logged/guild/removemember", member(others[2])));

    const std::string text = R"({"msg": "/all To the walls!"})";
    EXPECT_FALSE(isRefused(mate, "logged/guild/addchat", text));
    // The text starts with /all, and the message is stored with type 5 as the newest entry of the
    // chat.
    EXPECT_EQ(Number(At(At(world.Common(), {"chat"}).Members().back().value, {"t"})), 5);
    // The wait applies to the guild and not to the person: the deputy's message blocks the
    // master's as well.
    EXPECT_TRUE(isRefused(wren, "logged/guild/addchat", text)) << "only once an hour";
    // One second more than an hour, so that the wait is surely over.
    world.Advance(3601);
    EXPECT_FALSE(isRefused(wren, "logged/guild/addchat", text));

    // Removing oneself is how a member leaves. It works for the master too, and one of the two
    // deputies has to take over.
    EXPECT_FALSE(isRefused(wren, "logged/guild/removemember", member(me)));
    EXPECT_TRUE(is(others[0], "gm") || is(others[1], "gm"));
    EXPECT_TRUE(isRefused(wren, "logged/guild/join", R"({"guild_id": )" + key + "}"))
        << "former members have to wait for a week";
    // Wren has to wait before she can return to her former guild, so it must not be at the top of
    // the results.
    const Json found = Ask(wren, "logged/guild/search", R"({"country": "GB"})");
    EXPECT_NE(At(found, {"guild_search_ids"}).Items().front(), Json(guild))
        << "guilds that the player can join come first";
}

TEST_F(WorldTest, NewInvitationIsListedFirst) {
    world.Happen("invite", wren, 24);
    const auto& list = At(wren.own, {"invitation_list"}).Items();
    // The sample data starts with two invitations. Checking the size also makes sure that there is
    // a first element to look at.
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(Number(At(list.front(), {"to_guild", "id"})), 24);
}

TEST_F(WorldTest, InvitingGuildIsOnlyFoundByName) {
    // The guild has to appear exactly once, so a duplicate in the results would count as a failure
    // too.
    const auto finds = [&](const char* query) {
        const Json found = Ask(wren, "logged/guild/search", Json::Object({{"query", query}}).Write());
        return std::ranges::count(At(found, {"guild_search_ids"}).Items(), Json(24)) == 1;
    };
    // The name comes from the world's data, so the test keeps working when guild 24 is renamed in
    // the sample.
    const std::string name = Text(At(world.Common(), {"guilds", "24", "n"}));
    // Without this first look, the later absence of the guild would prove nothing.
    EXPECT_TRUE(finds(""));
    world.Happen("invite", wren, 24);
    EXPECT_FALSE(finds("")) << "the game shows it as an invitation";
    EXPECT_TRUE(finds(name.c_str()));
    // Wren now has no guild at all, but the invitation stays and must still hide guild 24 from the
    // general list.
    world.Happen("kick", wren);
    EXPECT_FALSE(finds("")) << "players without a guild see their invitations, too";
}

TEST_F(WorldTest, JoiningAGuildWithdrawsApplicationsAndItsInvitation) {
    // Collects the guild ids in the order of the list, so the comparisons below check the order as
    // well as the content.
    const auto invitingGuilds = [&] {
        std::vector<std::int64_t> guilds;
        for (const Json& invitation : At(wren.own, {"invitation_list"}).Items())
            guilds.push_back(Number(At(invitation, {"to_guild", "id"})));
        return guilds;
    };
    // The starting point: 16 is the guild that she joins first, and 14 must survive both rounds.
    ASSERT_EQ(invitingGuilds(), (std::vector<std::int64_t>{14, 16}));
    const std::pair<const char*, const char*> WAYS[] = {
        {"logged/guild/join", R"({"guild_id": 16})"},
        {"logged/guild/takeover", R"({"name": "Wren's Nest", "is_open": 1})"}};
    // Both rounds use the same world. In the first one Wren accepts the invitation of guild 16,
    // and in the second she leaves that guild by founding her own. Each time she applies to guild
    // 12 beforehand.
    for (const auto& [task, parameters] : WAYS) {
        Ask(wren, "logged/guild/applicationcreate", R"({"guild_id": 12})");
        Ask(wren, task, parameters);
        // Remembers the guild right after the request, before open applications get a chance to be
        // answered.
        const std::int64_t chosen = World::GuildOf(wren);
        // An application that was still open could take effect here and move her to guild 12.
        world.Happen("settle", wren);
        EXPECT_EQ(World::GuildOf(wren), chosen) << task;
        EXPECT_EQ(invitingGuilds(), std::vector<std::int64_t>{14});
    }
}

TEST_F(WorldTest, AbandonedGuildReturnsToTheLeagueWithANewMaster) {
    Ask(wren, "logged/guild/takeover", R"({"name": "Wren's Nest", "is_open": 1})");
    const std::int64_t nest = World::GuildOf(wren);
    // Guild 0 stands for no guild. Wren was the only member, so the new guild is now empty.
    world.Join(wren.id, 0);
    // The table is looked at after a season has ended while the guild was empty. This is where it
    // could have dropped out.
    world.Happen("seasonend", wren);
    const Player& newcomer = world.CreatePlayer();
    Ask(newcomer, "logged/guild/join", Json::Object({{"guild_id", nest}}).Write());
    const std::string key = std::to_string(newcomer.id);
    // The first person to join an empty guild has to become its master, or nobody could manage it.
    EXPECT_EQ(Number(At(world.Common(), {"guilds", std::to_string(nest), "members", key, "gm"})), 1);
    const auto& table = At(world.Common(), {"league_ranking"}).Items();
    // Each row is a list that starts with the guild's id, which the projection extracts. The guild
    // must be neither missing nor listed twice.
    EXPECT_EQ(std::ranges::count(table, nest, [](const Json& row) { return Number(row.Items().at(0)); }), 1);
}

TEST_F(WorldTest, AbandonedGuildIsNotFoundAndItsNameIsFree) {
    const auto createGuild = [&](const Player& player) {
        return Ask(player, "logged/guild/takeover", R"({"name": "Wren's Nest", "is_open": 1})");
    };
    // The query is in lower case while the name has a capital letter. The lambda returns a copy of
    // the list, which has to outlive the temporary reply.
    const auto search = [&] {
        return At(Ask(wren, "logged/guild/search", R"({"query": "nest"})"), {"guild_search_ids"}).Items();
    };
    createGuild(wren);
    // Has to be built while Wren is still a member, since GuildOf would no longer name this guild
    // after she has left.
    const Json join = Json::Object({{"guild_id", World::GuildOf(wren)}});
    EXPECT_EQ(search().size(), 1u);
    world.Join(wren.id, 0);
    EXPECT_TRUE(search().empty());

    Player& newcomer = world.CreatePlayer();
    // Gives the newcomer gems to pay with, so that the name is the only thing that could stand in
    // the way.
    world.Happen("setgems", newcomer, 100);
    EXPECT_EQ(At(createGuild(newcomer), {"error"}), Json());
    // Seven days and one second. Former members have to wait for a week, so an earlier attempt
    // would be refused for that reason and prove nothing about the name.
    world.Advance(604801);
    EXPECT_NE(At(Ask(wren, "logged/guild/join", join.Write()), {"error"}), Json())
        << "another guild has its name now";
}

// The guild is closed, so people can enter only by invitation or application. Both kinds are left
// open when its only member goes away.
TEST_F(WorldTest, AbandonedGuildLosesInvitationsAndApplications) {
    Ask(wren, "logged/guild/takeover", R"({"name": "Wren's Nest", "is_open": 0})");
    const std::int64_t nest = World::GuildOf(wren);
    const Player& newcomer = world.CreatePlayer();
    const Player& fox = world.Enter(1101);
    // Person 1201 hasn't entered the game as a player, so invitations to both kinds of people are
    // covered.
    for (const std::int64_t person : {newcomer.id, std::int64_t{1201}}) world.Invite(person, wren.id, nest);
    world.Apply(fox.id, nest);
    world.Join(wren.id, 0);
    const auto invites = [nest](const Json& invitation) {
        return Number(At(invitation, {"to_guild", "id"})) == nest;
    };
    EXPECT_TRUE(std::ranges::none_of(At(newcomer.own, {"invitation_list"}).Items(), invites));
    // Gives the open invitations and applications an occasion to be answered. If any had survived,
    // the abandoned guild could gain a member.
    world.Happen("settle", wren);
    world.Happen("settle", *world.FindPlayer(fox.id));
    EXPECT_EQ(Number(At(world.Common(), {"guilds", std::to_string(nest), "m"})), 0);
}

TEST_F(WorldTest, FinishedBattlesStayUnchangedUntilTheSeasonEnds) {
    // Asks for the battle like a client does and returns a copy of its fighters, so the result can
    // be compared after the world has changed.
    const auto look = [this](const std::string& id) {
        const Json reply = Ask(wren, "logged/battle/getbattle", Json::Object({{"battle_id", id}}).Write());
        return At(reply, {"battle_log", id, "fighters"});
    };
    // Gives a real player a score in the battle, so it also holds data that didn't come from the
    // generator.
    world.AddScore(9001, 2, wren.id, 459);
    world.Happen("battleend", wren);
    const Json fought = look("9001");
    // A battle of the season's first day, which the server makes up when somebody looks at it.
    const Json unseen = At(world.Common(), {"league_preview"}).Items().front();
    // The preview names the battle by a number, while requests and object keys need text.
    const std::string other = std::to_string(Value(unseen, "b"));
    // The first look is what creates this battle. From then on it has to be as fixed as one that
    // was really fought.
    const Json composed = look(other);
    world.Advance(4 * 86400);
    const Json members = At(world.Common(), {"guilds", std::to_string(Value(unseen, "g1")), "members"});
    // Changes the level of a member of one of the two guilds. If the battle were made up again
    // from the current members, it would differ from the first look.
    world.ChangeMember(Value(unseen, "g1"), Number(Json(members.Members().back().name)),
                       Json::Object({{"lvl", 90}}));
    // The battle has left the shared data after these days, so the next look can't simply read it
    // from there.
    EXPECT_TRUE(At(world.Common(), {"battle_log", "9001"}).IsNull())
        << "clients no longer get this battle unasked";
    EXPECT_TRUE(look("9001") == fought);
    EXPECT_TRUE(look(other) == composed);
    world.Happen("seasonend", wren);
    // At the end of the season both kinds of battles are gone, even when somebody asks for them.
    EXPECT_TRUE(look("9001").IsNull());
    EXPECT_TRUE(look(other).IsNull());
}

TEST_F(WorldTest, EverySeasonHasANameAndASeasonPass) {
    // Ends several seasons in a row, so the static lists have to cover more than the season of the
    // sample data.
    for (int i = 0; i < 8; ++i) {
        world.Happen("seasonend", wren);
        const std::int64_t season = Number(At(world.Common(), {"season", "no"}));
        // The two lists keep the season's number under different names, so the name is passed
        // along with the list.
        const auto has = [&](const char* list, const char* number) {
            return std::ranges::any_of(At(world.Common(), {list}).Items(),
                                       [&](const Json& item) { return Value(item, number) == season; });
        };
        EXPECT_TRUE(has("static_seasons", "no") && has("static_seasonpasses", "season_no")) << season;
    }
}

TEST_F(WorldTest, RequestedChatHasNoExpiredPins) {
    // Sends a new request at each call. What counts is the chat that the client gets, not what the
    // world may still store.
    const auto countPins = [this] {
        const Json reply = Ask(wren, "logged/guild/getchat");
        return std::ranges::count_if(At(reply, {"chat"}).Members(), [](const Json::Member& message) {
            return Value(message.value, "pin") > 0;
        });
    };
    EXPECT_EQ(countPins(), 1);
    // A pin has run out after one day.
    world.Advance(86400);
    EXPECT_EQ(countPins(), 0);
}

TEST_F(WorldTest, BattlesCancelledAtSeasonEndLeaveTheGuildsList) {
    world.Happen("battleend", wren);
    world.Happen("seasonend", wren);
    // Each battle that the guild still lists must exist in the shared data. A number left over
    // from a cancelled battle would point to nothing.
    for (const Json& battle : At(world.Common(), {"guilds", "11", "battles"}).Items())
        EXPECT_FALSE(At(world.Common(), {"battle_log", std::to_string(Number(battle))}).IsNull());
}

TEST(HappeningsTest, EveryHappeningWorksAsAConsoleCommand) {
    for (const server::Happening& happening : server::AllHappenings()) {
        // Each happening gets its own world, so the result can't depend on which ones ran before
        // it.
        World world{{.seed = 1, .now = NOW}};
        Player& wren = *world.FindPlayer(1001);
        // Has to be set before the command, so that the updates it causes are queued for the check
        // below.
        wren.connections = 1;
        const std::string name(happening.name);
        // Most happenings accept 5 as their amount, but two need the id of something that exists.
        // This gives "skin 129", "become 1002" and, for instance, "gems 5".
        const std::string line = name + (name == "skin" ? " 129" : name == "become" ? " 1002" : " 5");
        const Json reply = world.Answer(
            Json::Object({{"task", "logged/player/console"}, {"token", wren.token}, {"param", line}}));
        EXPECT_EQ(server::Text(At(reply, {"console", "msg"})), "done") << name;
        // The reply is put at the end of the updates, so one loop checks that the client can read
        // all of them.
        wren.pendingUpdates.push_back(reply);
        for (const Json& update : wren.pendingUpdates) {
            EXPECT_NO_THROW(framework::ReadTree<game::model::Root>(update.Write(), name)) << update.Write();
        }
    }
}

// Unknown happenings are skipped without an error, as the next test shows. A misspelt name in the
// sample data would therefore go unnoticed without this check.
TEST(HappeningsTest, EveryHabitIsAKnownHappening) {
    const std::vector<server::Happening> all = server::AllHappenings();
    const Json habits = server::SamplePart("habits", NOW);
    for (const auto& [name, seconds] : habits.Members())
        EXPECT_TRUE(std::ranges::find(all, name, &server::Happening::name) != all.end())
            << seconds.Place() << ": " << name;
}

TEST(HappeningsTest, UnknownHappeningsAreSkipped) {
    World world{{.seed = 1, .now = NOW, .bustle = 1}};
    world.Schedule("miracle", *world.FindPlayer(1001), 5);
    // A name that the world doesn't know must not stop the clock. It has to reach the full 60
    // seconds, as the next line checks.
    EXPECT_NO_THROW(world.Advance(60));
    EXPECT_EQ(world.Now(), NOW + 60);
}

TEST_F(WorldTest, TutorialHasScriptedRollsGiftsAndSavedStep) {
    Player& newcomer = world.CreatePlayer();
    // The roll itself carries the step to return to, 71. The requests below rely on the world
    // having stored it.
    const char* roll =
        R"({"multiplier": 1, "tutorial_no": 2, "step_no": 1, "tut_ver": 14, "return_to_step": 71})";
    const Json reply = Ask(newcomer, "logged/battle/tutorial", roll);
    EXPECT_EQ(At(reply, {"move", "slots"}), Json::List({7, 7, 7}));
    const Json& gifts = At(reply, {"giftselect"});
    ASSERT_EQ(gifts.Items().size(), 3U);
    for (const Json& gift : gifts.Items()) {
        // The same reply has to contain a profile for everybody who can be chosen, or the client
        // couldn't show them.
        EXPECT_FALSE(At(reply, {"pinfo", std::to_string(Number(At(gift, {"pl"})))}).IsNull());
    }
    // This save names no step to return to, so it must keep the 71 from the roll. The init then
    // shows what a restarted client would get.
    Ask(newcomer, "logged/player/savetutorial", R"({"tut_ver": 14})");
    EXPECT_EQ(Number(At(Ask(newcomer, "logged/player/init"), {"tutorial", "ret_to_step"})), 71);

    // The ninth roll of the first training brings a new level. Saving the same step twice gives its rewards
    // only once.
    Ask(newcomer, "logged/battle/tutorial", R"({"multiplier": 1, "tutorial_no": 1, "step_no": 9})");
    EXPECT_EQ(Own(newcomer, "lvl"), 2);
    // Sends exactly the same save twice. The counts below are 1 in the end, and would be 2 if the
    // rewards were given again.
    for (int time = 0; time < 2; ++time)
        Ask(newcomer, "logged/player/savetutorial", R"({"tut_ver": 14, "step_no": 48})");
    EXPECT_EQ(Number(At(newcomer.own, {"player_skins", "256", "c"})), 1)
        << "a later save has to give this, too";
    EXPECT_EQ(Number(At(newcomer.own, {"player_skins", "153", "c"})), 1)
        << "the other keys belong to a later step";
    EXPECT_EQ(Number(At(newcomer.own, {"player_skins", "155", "c"})), 1);
}

// Uses a world of its own, with the tutorial switched on and two accounts that belong to Wren.
TEST(TownWithTutorial, LinkedAccountsLogInAsWrenAndUnknownTokensAsNewPlayers) {
    World world{
        {.seed = 1, .now = NOW, .hasTutorial = true, .wrensAccounts = {"google:wren", "facebook:fb-wren"}}};
    // Answers a request without a token, which is how a client logs in before it knows its player.
    const auto idOf = [&](const char* request) {
        return Number(At(world.Answer(Json::Parse(request)), {"login", "id"}));
    };
    EXPECT_EQ(idOf(R"({"task": "unlogged/loginbyplatformid", "google_id": "wren"})"), 1001);
    EXPECT_NE(idOf(R"({"task": "unlogged/createplayer"})"), 1001);

    Player& wren = *world.FindPlayer(1001);
    // Returns the linked platforms together with the gems, so one comparison shows both whether
    // the link holds and whether it was rewarded.
    const auto link = [&](const char* account, const char* id) {
        world.Answer(Json::Object(
            {{"task", "logged/player/setplatformid"}, {"token", wren.token}, {"confirm", 1}, {account, id}}));
        return std::pair(wren.Number("platform"), wren.Number("gems"));
    };
    // Read before the first link. Google must add nothing to it, while Facebook adds 50 the first
    // time and nothing the second time.
    const std::int64_t gems = wren.Number("gems");
    EXPECT_EQ(wren.Number("platform"), 6) << "the accounts with which she signs in are linked";
    EXPECT_EQ(link("google_id", "wren"), std::pair(std::int64_t{6}, gems));
    EXPECT_EQ(link("facebook_id", "fb-wren"), std::pair(std::int64_t{6}, gems + 50));
    EXPECT_EQ(link("facebook_id", "fb-wren"), std::pair(std::int64_t{6}, gems + 50))
        << "only the first link is rewarded";

    const auto enter = [&](const char* request) { return world.Answer(Json::Parse(request)); };
    // This token was not given out by this world. It has to lead to a new player whose tutorial
    // starts at the beginning, instead of an error.
    const char* stranger = R"({"task": "logged/player/init", "token": "of an earlier server"})";
    const Json reply = enter(stranger);
    EXPECT_EQ(Number(At(reply, {"tutorial", "tut_ver"})), 0);
    EXPECT_EQ(At(enter(stranger), {"player", "id"}), At(reply, {"player", "id"}))
        << "the same token has to belong to the same player";
}

TEST_F(WorldTest, NewMemberHasABattleWithinADayAndDecidedLinesHaveWinners) {
    // A copy, because the joins inside the loop change the guilds that it runs over.
    const Json guilds = At(world.Common(), {"guilds"});
    for (const auto& [id, guild] : guilds.Members()) {
        const std::int64_t joined = Number(Json(id));
        const std::int64_t newcomer = world.CreatePlayer().id;
        world.Join(newcomer, joined);
        // Copied after the join, so it includes a battle that was created for the new member.
        const Json battles = At(world.Common(), {"battle_log"});
        EXPECT_TRUE(std::ranges::any_of(battles.Members(), [&](const Json::Member& battle) {
            const auto value = [&battle](const char* name) { return Number(At(battle.value, {name})); };
            // Seconds until the battle starts, negative if it is already running. With 4 lines of
            // 7200 seconds each, the wait has to be above -28800, as the battle would be over
            // otherwise, and below a day.
            const std::int64_t wait = value("livets") - world.Now();
            return (value("guild1") == joined || value("guild2") == joined) && wait < 86400 &&
                   wait > -value("linesec") * value("linescnt");
        })) << id;
        for (const auto& [number, battle] : battles.Members()) {
            // A battle may be created after some of its lines are over. The scores made up for them must
            // still show a winner.
            for (std::int64_t line = 0; line < Value(battle, "finline"); ++line) {
                // Adds the points of one side and subtracts those of the other. With 300 and 200
                // against 450, the lead is 50. A result of 0 would be a draw, which a finished
                // line must not have.
                std::int64_t lead = 0;
                for (const Json& fighter : At(battle, {"fighters", std::to_string(line)}).Items()) {
                    lead += Value(fighter, "sc") * (Value(fighter, "tm") == 1 ? 1 : -1);
                    // The newcomer has just joined and can't have fought on a line that was
                    // already over, so no score may be made up for them.
                    if (Value(fighter, "id") == newcomer) EXPECT_EQ(Value(fighter, "sc"), 0) << number;
                }
                EXPECT_NE(lead, 0) << number << ", line " << line;
            }
        }
    }
}

// The queues in luck replace random results and are used from the front. Each request takes what
// it needs, so the order of the requests has to fit the order of the entries.
TEST_F(WorldTest, TestsCanChooseRandomResults) {
    world.luck.dice = {{2, 2, 2}, {1, 4, 1}};
    // The target gets two shields. The crit is blocked by one of them, which leaves the one that
    // is expected below.
    world.luck.shields = {2};
    world.luck.chests = {Json::Object({{"skin", 603}, {"dupen", 8}})};
    const char* roll = R"({"multiplier": 1, "line": 2, "battle_id": 9001})";
    // A copy, since the reply it is taken from only lives until the end of this statement.
    const Json crit = At(Ask(wren, "logged/battle/move", roll), {"move", "crit_result"});
    EXPECT_EQ(Number(At(crit, {"block"})), 1);
    EXPECT_EQ(Number(At(crit, {"sh"})), 1);
    // The second roll has to take the second entry of the dice, and no longer the first.
    EXPECT_EQ(At(Ask(wren, "logged/battle/move", roll), {"move", "slots"}), Json::List({1, 4, 1}));
    const Json chest = Ask(wren, "logged/player/openchest", R"({"chest_id": 1, "ntimes": 1, "for_key": 1})");
    EXPECT_EQ(Number(At(At(chest, {"chest_result"}).Items().at(0), {"skin"})), 603);
}

TEST_F(WorldTest, ChestsShowBestRewardLastAndPayEnergyForDuplicates) {
    // Wren already has the rolling pin (603). The beard (99) is new only the first time. Mounts (701) are
    // used up, so she can get more.
    for (const int skin : {608, 99, 603, 99, 701})
        world.luck.chests.push_back(Json::Object({{"skin", skin}}));
    // The gems are drawn last but shown first, which proves that the reply is sorted and not in
    // the order of the draws.
    world.luck.chests.push_back(Json::Object({{"gems", 25}}));
    const std::int64_t energy = Own(wren, "en");
    const Json reply = Ask(wren, "logged/player/openchest", R"({"chest_id": 1, "ntimes": 6, "for_key": 0})");
    // Pairs of item and energy paid for a duplicate. A reward without an item, such as the gems,
    // appears as 0 and 0.
    std::vector<std::pair<std::int64_t, std::int64_t>> brought;
    for (const Json& reward : At(reply, {"chest_result"}).Items())
        brought.emplace_back(Number(At(reward, {"skin"})), Number(At(reward, {"dupen"})));
    EXPECT_EQ(brought, (std::vector<std::pair<std::int64_t, std::int64_t>>{
                           {0, 0}, {603, 5}, {701, 0}, {99, 0}, {99, 10}, {608, 0}}));
    // The sum of the two duplicates, 5 for item 603 and 10 for the second 99.
    EXPECT_EQ(Own(wren, "en"), energy + 15);
    EXPECT_EQ(Number(At(wren.own, {"player_skins", "608", "c"})), 1);
}

// Opens each chest 5000 times, in 500 requests of ten, and compares how often each rarity occurred
// with the percentages that the chest promises.
TEST_F(WorldTest, ChestRaritiesMatchTheirChances) {
    // This reference and the one in the loop are kept while requests change the world, so the
    // static lists have to stay in place.
    const Json& skins = At(world.Common(), {"static_skins"});
    for (const Json& chest : At(world.Common(), {"static_chests"}).Items()) {
        std::array<int, 4> found{};
        for (int i = 0; i < 500; ++i) {
            // Refills the gems before each purchase, so that hundreds of them can't fail for lack
            // of money.
            world.Happen("setgems", wren, 10'000);
            const Json reply =
                Ask(wren, "logged/player/openchest",
                    Json::Object({{"chest_id", At(chest, {"id"})}, {"ntimes", 10}, {"for_key", 0}}).Write());
            for (const Json& reward : At(reply, {"chest_result"}).Items()) {
                const Json* const item = server::FindThing(skins, Value(reward, "skin"));
                // Rarities run from 1 to 4 and become the indexes 0 to 3; at() throws for any
                // other value. Rewards that aren't items have no rarity and are left out.
                if (item) ++found.at(static_cast<std::size_t>(Value(*item, "q") - 1));
            }
        }
        // Counts only the items, because the promised percentages are shares of the items and not
        // of all rewards.
        const double all = std::accumulate(found.begin(), found.end(), 0);
        for (std::size_t i = 0; i < found.size(); ++i) {
            const double promised = *At(chest, {"prv_qual"}).Items().at(i).AsFloat() / 100;
            // Four standard deviations of a share among this many draws. For a promise of 25% and
            // 5000 items, that is 4 * sqrt(0.25 * 0.75 / 5000), about 0.024. A promise of 0%
            // leaves no tolerance at all, so a single such item fails.
            const double chance = 4 * std::sqrt(promised * (1 - promised) / all);
            EXPECT_NEAR(found[i] / all, promised, chance)
                << At(chest, {"name"}).Write() << ", rarity " << i + 1;
        }
    }
}

TEST_F(WorldTest, ChestThatLacksAPromisedRarityIsRefusedAndCostsNothing) {
    // Make the chest promise only items of rarity 4, which it doesn't contain.
    world.Change(Json::Parse(R"({"static_chests": [{"id": 1, "prv_qual": [0, 0, 0, 100]}]})"),
                 World::Everybody);
    const std::int64_t gems = Own(wren, "gems");
    const Json reply = Ask(wren, "logged/player/openchest", R"({"chest_id": 1, "ntimes": 10, "for_key": 0})");
    // The expected text still names the chest, though the change contained only its id and
    // chances. The change has to be merged into the chest instead of replacing it.
    EXPECT_EQ(Text(At(reply, {"error"})), "Fishing Crate has no items of rarity 4.");
    // The refusal has to come before the payment, even though ten openings were requested.
    EXPECT_EQ(Own(wren, "gems"), gems);
}

// Takes the base points from the world's own message about a new level and applies the bonuses to
// them. The test therefore doesn't depend on the numbers in the level table.
TEST_F(WorldTest, RollPointsDependOnLevelAndBonuses) {
    world.Happen("xp", wren, 2000);
    const Json told = At(Ask(wren, "logged/player/console", R"({"param": "xp 5000"})"), {"levelup_rewards"});
    // Each of these lists holds the value before the new level first and the value after it
    // second.
    const std::int64_t attack = Number(At(told, {"attack"}).Items().at(1));
    const std::int64_t crit = Number(At(told, {"crit"}).Items().at(1));
    EXPECT_GT(attack, Number(At(told, {"attack"}).Items().at(0)));

    // The bonuses in percent: 50 in a guild's battle once it has begun, 10 for Wren's mount, and 4 for her
    // streak against the boss.
    const struct {
        const char* name;
        const char* battle;
        // Negative if the battle is still to come: -1 puts its start one second after NOW.
        int secondsSinceStart;
        int multiplier;
        bool isRiding;
        // All three dice show this face. Three times 1 is an attack, and three times 2 is a crit.
        int face;
        // Bonuses are added up, not multiplied: 50 and 10 make 160 percent. The division comes
        // last and rounds down. With a crit of 33 and a multiplier of 2, 2 * 33 * 160 / 100 is
        // 105, while rounding each crit first would give 2 * 52 = 104.
        std::int64_t points;
    } CASES[] = {{"a battle", "9001", 0, 1, false, 1, attack * 150 / 100},
                 {"riding", "9001", 0, 2, true, 2, 2 * crit * 160 / 100},
                 {"before the battle", "9001", -1, 1, true, 1, attack * 110 / 100},
                 {"a boss", "9100", 0, 1, true, 1, attack * 114 / 100},
                 {"before the boss comes", "9100", -1, 1, true, 1, 0}};
    for (const auto& roll : CASES) {
        // The value is the time when the ride ends. Setting it to NOW means that it is just over,
        // so the mount gives no bonus.
        world.Change(wren, server::Nested({"player", "horse", "ts"}, roll.isRiding ? NOW + 60 : NOW));
        // Moves the start of the battle to the wanted distance from the current time, which
        // decides whether the bonus of the battle applies.
        world.Change(server::Nested({"battle_log", roll.battle, "livets"}, NOW - roll.secondsSinceStart),
                     World::Everybody);
        world.luck.dice = {{roll.face, roll.face, roll.face}};
        // Without shields, the crit can't be blocked and brings its full points. Assigning the
        // lists in each round also drops entries that an earlier case didn't use.
        world.luck.shields = {0};
        const Json request =
            Json::Object({{"battle_id", roll.battle}, {"line", 0}, {"multiplier", roll.multiplier}});
        const Json reply = Ask(wren, "logged/battle/move", request.Write());
        EXPECT_EQ(Number(At(reply, {"move", "val"})), roll.points) << roll.name;
    }
}

TEST_F(WorldTest, BrokenShieldsStayBrokenAndAreCounted) {
    // Shields left for each target, as last reported. Someone who isn't in it yet hasn't been hit
    // in this test.
    std::map<std::int64_t, std::int64_t> left;
    std::int64_t broken = 0;
    for (int i = 0; i < 60; ++i) {
        // Forces a crit each time but leaves the targets and their shields to chance, so that some
        // hits are blocked and others are not.
        world.luck.dice = {{2, 2, 2}};
        const Json reply =
            Ask(wren, "logged/battle/move", R"({"multiplier": 1, "line": 2, "battle_id": 9001})");
        const Json& crit = At(reply, {"move", "crit_result"});
        const bool isBlocked = Value(crit, "block") == 1;
        const auto known = left.find(Value(crit, "pl"));
        // The first hit on somebody can only be recorded. From then on, the block must follow from
        // the last count: after a report of 1 the next hit is blocked and reports 0, and the one
        // after that gets through.
        if (known != left.end()) EXPECT_EQ(isBlocked, known->second > 0);
        left[Value(crit, "pl")] = Value(crit, "sh");
        broken += isBlocked;
    }
    // Makes sure that the run contained blocked hits at all, or the comparison of the totals would
    // be empty.
    EXPECT_GT(broken, 0);
    const Json& line = At(world.Common(), {"battle_log", "9001", "fighters", "2"});
    EXPECT_EQ(Value(*server::FindThing(line, wren.id), "shc"), broken);
}

// A block means that the weak spot was missed. The result is random, so the test only demands that
// both outcomes occur within 40 attacks.
TEST_F(WorldTest, PlayersFindABosssWeakSpotOnlySometimes) {
    constexpr int ATTACKS = 40;
    int missed = 0;
    for (int i = 0; i < ATTACKS; ++i) {
        world.luck.dice = {{2, 2, 2}};
        const Json reply =
            Ask(wren, "logged/bossevent/move", R"({"multiplier": 1, "line": 0, "battle_id": 9100})");
        missed += Number(At(reply, {"move", "crit_result", "block"})) == 1;
    }
    EXPECT_GT(missed, 0);
    EXPECT_LT(missed, ATTACKS);
}

TEST_F(WorldTest, PointsBetweenBattlesCountForTheNextOne) {
    world.Happen("battleend", wren);
    // A battle number of 0 means that the guild has no battle at the moment.
    ASSERT_EQ(world.CurrentLine(11).first, 0);
    // A copy of the number, because the guild's list changes when the battle starts and ends.
    const Json next = At(world.Common(), {"guilds", "11", "battles"}).Items().at(0);
    Ask(wren, "logged/player/collectgift", R"({"gift_id": 303})");
    // The gift is worth 120 points. With no battle going on, they have to go to the next one,
    // where a number has to be written as text to serve as a key.
    EXPECT_EQ(Score(wren, next.Write().c_str(), "3"), 120) << "on her own line";
    world.luck.dice = {{1, 1, 1}};
    const Json roll = Json::Object({{"battle_id", next}, {"line", 0}, {"multiplier", 1}});
    const Json reply = Ask(wren, "logged/battle/move", roll.Write());
    // Plays the next battle from start to end without further rolls, so its report can contain
    // only what was earned beforehand.
    world.Happen("battlestart", wren);
    world.Happen("battleend", wren);
    const Json& report = At(wren.own, {"gifts"}).Members().back().value;
    // The points from the gift and from the roll were made on different lines, and the report has
    // to add both.
    EXPECT_EQ(Value(report, "own_sc"), 120 + Number(At(reply, {"move", "val"})));
}

TEST_F(WorldTest, GuildsHaveNoBattleInASeasonsLastHoursAndKeepTheirPoints) {
    // Goes to the point one hour before the season ends.
    world.Advance(Number(At(world.Common(), {"season", "s_end"})) - NOW - 3600);
    // Lists the battles of guild 11 that aren't over yet, whether they have begun or not.
    const auto battles = [&] {
        std::vector<std::string> open;
        for (const auto& [id, battle] : At(world.Common(), {"battle_log"}).Members())
            if (server::HasGuild(battle, 11) && !server::IsOver(battle)) open.emplace_back(id);
        return open;
    };
    EXPECT_EQ(battles(), std::vector<std::string>());
    // There is no battle that could take these points. The world has to keep them until the new
    // season brings one.
    world.GiveReward(wren, Json::Object({{"score", 120}}));
    world.Advance(3600);
    // The new season must give the guild one battle. The check also protects the access to the
    // first element below.
    ASSERT_EQ(battles().size(), 1u);
    EXPECT_EQ(Score(wren, battles()[0].c_str(), "3"), 120);
}

TEST_F(WorldTest, AttacksTakeNoShieldsWhileExperienceIsSafe) {
    const std::int64_t shields = Own(wren, "sh");
    // At the start Wren's experience is still protected, so the attack must leave her shields
    // alone.
    world.Happen("attack", wren);
    EXPECT_EQ(Own(wren, "sh"), shields);
    // Lets the protection end at this very moment. The time equals the clock, which already counts
    // as over.
    world.Change(wren, server::Nested({"player", "xpsafe"}, NOW));
    world.Happen("attack", wren);
    EXPECT_EQ(Own(wren, "sh"), shields - 1);
}

TEST_F(WorldTest, BattleReportRanksLineOwnersBeforeHelpers) {
    // Fighters on their own line rank before those who only help there.
    world.AddScore(9001, 2, wren.id, 1000);
    // The helper gets nine times as many points as Wren does here, so an order by score alone
    // would put Wren second.
    world.AddScore(9001, 2, 1003, 9000);
    world.Happen("battleend", wren);
    const Json& report = At(wren.own, {"gifts"}).Members().back().value;
    EXPECT_FALSE(At(report, {"details", "Line1st"}).IsNull());
    EXPECT_TRUE(At(report, {"details", "Line2nd"}).IsNull());
}

// Both sides get a report of the same battle, and each has to see its own guild first. The results
// must be swapped along with the guilds.
TEST_F(WorldTest, BattleReportListsReceiversGuildFirst) {
    const std::array sides = {&wren, &world.Enter(1101)};
    world.AddScore(9001, 2, wren.id, 90'000);
    world.Happen("battleend", wren);
    for (const Player* player : sides) {
        const Json& report = At(player->own, {"gifts"}).Members().back().value;
        EXPECT_EQ(Value(report, "g1"), World::GuildOf(*player));
        // Ties the result to the message about the victory: the own guild has more points exactly
        // when the report announces a win. This must hold for the winner's and for the loser's
        // report.
        EXPECT_EQ(Value(report, "r1") > Value(report, "r2"), !At(report, {"details", "WinBattle"}).IsNull());
    }
}

// Both people break one shield with equal points, so only the time can decide. Running it in both
// orders rules out that the lower id or the place in the list does.
TEST_F(WorldTest, FirstToBreakTheMostShieldsIsTheShieldBreaker) {
    for (const std::array order : {std::array<std::int64_t, 2>{1002, 1001}, {1001, 1002}}) {
        // Ends the current battle and starts another, so that neither the sample data nor the
        // first round leaves broken shields behind.
        world.Happen("battleend", wren);
        world.Happen("battlestart", wren);
        for (const std::int64_t who : order) {
            world.AddScore(world.CurrentLine(11).first, 0, who, 10, server::Crit{.isBlocked = true});
            // Gives the two hits different times, without which nobody would be first.
            world.Advance(1);
        }
        world.Happen("battleend", wren);
        const Json& report = At(wren.own, {"gifts"}).Members().back().value;
        EXPECT_EQ(Value(report, "tank_id"), order[0]);
        // Wren's report mentions the title only if she won it herself, while the line above shows
        // that it names the winner either way.
        EXPECT_EQ(At(report, {"details", "Tank"}).IsNull(), order[0] != wren.id);
    }
}

TEST_F(WorldTest, NewNameIsShownInTheCurrentBattle) {
    // Gives Wren an entry on this line, which is where the new name has to appear.
    world.AddScore(9001, 2, wren.id, 10);
    Player& mate = world.Enter(1002);
    mate.connections = 1;
    Ask(wren, "logged/player/changename", R"({"name": "大和"})");
    // The change may arrive in several updates. They are merged in their order, as a client would
    // do, and only the result is checked.
    Json told = Json::Object();
    for (const Json& update : mate.pendingUpdates) server::Merge(told, update);
    const Json& line = At(told, {"battle_log", "9001", "fighters", "2"});
    ASSERT_TRUE(server::FindThing(line, wren.id));
    EXPECT_EQ(server::Text(At(*server::FindThing(line, wren.id), {"nm"})), "大和");
    // The entry in the update has to bring her score along, so that the new name doesn't reset her
    // points for others.
    EXPECT_EQ(Value(*server::FindThing(line, wren.id), "sc"), Score(wren, "9001", "2"));
}

TEST_F(WorldTest, FormerGuildMatesReceiveTheLatestName) {
    Player& mate = world.Enter(1002);
    mate.connections = 1;
    Ask(wren, "logged/player/changename", R"({"name": "Zed"})");
    // Wren leaves right after the change. Her old guild mates must still end up with the new name,
    // although she is no longer among their members.
    world.Join(wren.id, 12);
    Json told = Json::Object();
    for (const Json& update : mate.pendingUpdates) server::Merge(told, update);
    EXPECT_EQ(server::Text(At(told, {"pinfo", "1001", "name"})), "Zed");
}

TEST_F(WorldTest, AtMostTwoGuildMembersShareAByname) {
    // Collects the names of all guilds, while the bynames are counted for each guild separately.
    std::set<std::string> names;
    for (const auto& [id, guild] : At(world.Common(), {"guilds"}).Members()) {
        std::map<std::string, int> bynames;
        for (const auto& [person, member] : At(guild, {"members"}).Members()) {
            // The names of people with lower ids are fixed, not generated.
            if (Number(Json(person)) < 10'000) continue;
            const std::string name = server::Text(At(member, {"name"}));
            EXPECT_TRUE(names.insert(name).second) << name;
            // The byname is everything from the first space on: "Ada of the Hill" counts for " of
            // the Hill". Names without a space have none.
            if (const auto end = name.find(' '); end != name.npos) ++bynames[name.substr(end)];
        }
        for (const auto& [byname, count] : bynames) EXPECT_LE(count, 2) << byname << ", guild " << id;
    }
}

TEST_F(WorldTest, ChatRepliesAreFromOnlineMembers) {
    const std::int64_t guild = 27;
    world.Join(wren.id, guild);
    // Counts the members who are shown as online, without Wren herself. The guild is looked up in
    // each person's profile.
    const auto online = [&] {
        return std::ranges::count_if(At(world.Common(), {"onids"}).Items(), [&](const Json& person) {
            return Number(person) != wren.id && Value(world.Profile(Number(person)), "guild") == guild;
        });
    };
    // Nobody is online at first, so the replies themselves have to bring members online.
    EXPECT_EQ(online(), 0);
    for (int i = 0; i < 40; ++i) {
        world.Happen("reply", wren);
        const std::int64_t who = Value(At(world.Common(), {"chat"}).Members().back().value, "p");
        const auto& there = At(world.Common(), {"onids"}).Items();
        // The sender must be in the list exactly once, so coming online repeatedly must not add a
        // second entry.
        EXPECT_EQ(std::ranges::count(there, who, Number), 1) << who;
    }
    EXPECT_GE(online(), 5) << "several members have to be online by now";
}

// One code is sent twice and then in two altered forms, followed by an unknown one and Wren's own.
// Only the very first may count, so the total is a single reward of 30.
TEST_F(WorldTest, FriendCodeIsRewardedOnce) {
    const std::int64_t energy = Own(wren, "en");
    for (const char* const code : {"1005", "1005", "01005", "1005a", "9", "1001"})
        Ask(wren, "logged/player/userfriendcode", Json::Object({{"code", code}}).Write());
    EXPECT_EQ(Own(wren, "en"), energy + 30);
}

TEST_F(WorldTest, RefusalsAreInThePlayersLanguage) {
    // With room for one member, guild 16 counts as full, which one of the cases needs.
    world.Change(server::Nested({"setup", "guildmembers"}, 1), World::Everybody);
    const struct {
        const char* task;
        const char* parameters;
        const char* answer;
        const char* text;
    } CASES[] = {
        {"logged/guild/takeover", R"({"name": "iron foxes"})", "error", "T_GUILD_NAME_TAKEN"},
        {"logged/guild/join", R"({"guild_id": 16})", "error", "T_GUILD_FULL"},
        {"logged/player/changename", R"({"name": "Mira"})", "error", "T_NAME_TAKEN"},
        {"logged/battle/move", R"({"battle_id": 9001, "line": 1})", "error", "T_ROLL_CLOSED"},
        {"logged/player/userfriendcode", R"({"code": "9"})", "friend_code_status", "T_FRIEND_CODE_UNKNOWN"},
        {"logged/player/userfriendcode", R"({"code": "1005"})", "friend_code_status", "T_FRIEND_CODE_USED"}};
    // Uses the code once before the loop, so that the same code is refused in every round.
    Ask(wren, "logged/player/userfriendcode", R"({"code": "1005"})");
    // The first value is what the client asks for, the second what it should get. The unknown "xx"
    // falls back to English.
    for (const auto& [told, spoken] : {std::pair("de", "de"), {"pl", "pl"}, {"xx", "en"}}) {
        Ask(wren, "logged/player/init", Json::Object({{"player_lang", told}}).Write());
        for (const auto& refused : CASES) {
            const Json& text = At(world.Common(), {"static_clientstrings", refused.text, spoken});
            EXPECT_FALSE(text.IsNull()) << refused.text;
            // The cases can be repeated for each language because refused requests change nothing
            // that they depend on.
            EXPECT_EQ(At(Ask(wren, refused.task, refused.parameters), {refused.answer}), text);
        }
    }
}

TEST_F(WorldTest, NamesAreComparedWithoutCaseAndOuterSpaces) {
    const std::pair<const char*, const char*> CASES[] = {{"लक्ष्मीनारायण त्रिपाठी", ""},
                                                         {" \u3000 ", "T_NAME_TOO_SHORT"},
                                                         {"mira ", "T_NAME_TAKEN"},
                                                         {"łucja", ""},
                                                         {" Łucja", ""}};
    for (const auto& [name, problem] : CASES) {
        const Json reply = Ask(wren, "logged/player/changename", Json::Object({{"name", name}}).Write());
        EXPECT_EQ(Text(At(reply, {"error"})), world.Translate(problem, "en")) << name;
    }

    Ask(wren, "logged/guild/takeover", R"({"name": "Łowcy Совы"})");
    // The same name in capital letters and with a space behind it. Comparing only ASCII letters
    // without case would miss it, as it consists of Polish and Cyrillic ones.
    const Json refusal = Ask(world.CreatePlayer(), "logged/guild/takeover", R"({"name": "ŁOWCY СОВЫ "})");
    EXPECT_EQ(Text(At(refusal, {"error"})), world.Translate("T_GUILD_NAME_TAKEN", "en"));
    for (const char* const query : {"łowcy", "совы "}) {
        const Json found = Ask(wren, "logged/guild/search", Json::Object({{"query", query}}).Write());
        EXPECT_EQ(At(found, {"guild_search_ids"}).Items().size(), 1u) << query;
    }
}

TEST_F(WorldTest, GiftChoiceHasThreePeopleEvenInSmallGuilds) {
    const auto offer = [&](const Player& player) {
        const char* const roll = R"({"multiplier": 1, "tutorial_no": 2, "step_no": 1})";
        const Json reply = Ask(player, "logged/battle/tutorial", roll);
        // A set drops duplicates, so its size of 3 proves that the three people are different.
        std::set<std::int64_t> people;
        for (const Json& gift : At(reply, {"giftselect"}).Items()) people.insert(Value(gift, "pl"));
        EXPECT_FALSE(people.contains(player.id));
        EXPECT_EQ(people.size(), 3u);
        return people;
    };
    Ask(wren, "logged/guild/takeover", R"({"name": "Wren's Nest", "is_open": 1})");
    offer(wren);
    // Guild 1005 is not meant here: 1005 is a person who becomes the only other member of Wren's
    // guild. The other two people have to come from elsewhere.
    world.Join(1005, World::GuildOf(wren));
    EXPECT_TRUE(offer(wren).contains(1005)) << "members of the player's guild come first";
    // A copy, because each join changes the list of members.
    const Json owls = At(world.Common(), {"guilds", "11", "members"});
    // Empties guild 11, so that its people belong to no guild any more. The choice must still find
    // three.
    for (const auto& [id, member] : owls.Members()) world.Join(Number(Json(id)), 0);
    offer(wren);
}

/// Players must not be promised items to wear that they already have: they would only get a little energy.
TEST_F(WorldTest, EveryRewardedItemToWearIsNew) {
    std::vector<Json> rewards;
    for (const auto& [id, offer] : At(wren.own, {"offers"}).Members()) rewards.push_back(At(offer, {"rw"}));
    for (const Json& tier : At(world.Common(), {"static_seasonpasses"}).Items())
        for (const char* const kind : {"normal", "premium"}) rewards.push_back(At(tier, {kind}));
    // These rewards keep their items under two names. They are brought into the form with "skin",
    // so that the loop below can treat all rewards alike.
    for (const Json& friends : At(world.Common(), {"static_facebookfriendsreward"}).Items())
        for (const char* const skin : {"skin1", "skin2"})
            rewards.push_back(Json::Object({{"skin", At(friends, {"reward", skin})}}));
    // These rewards can be received repeatedly, so each is added twice. An item to wear among them
    // then counts as its own duplicate and fails the test.
    for (const char* const comeAgain :
         {"static_dailyloginrewards", "static_bosseventrewards", "static_playerrankingrewards"})
        for (const Json& row : At(world.Common(), {comeAgain}).Items())
            rewards.insert(rewards.end(), 2, At(row, {"reward"}));
    std::set<std::int64_t> worn;
    for (const Json& reward : rewards) {
        // A reward can name a list of items, a single one or both, so they are joined into one
        // list.
        std::vector<Json> skins = At(reward, {"skins"}).Items();
        skins.push_back(At(reward, {"skin"}));
        for (const Json& skin : skins) {
            const Json* const item = server::FindThing(At(world.Common(), {"static_skins"}), Number(skin));
            // Skips missing items and things that can be collected more than once, such as mounts.
            // Only kinds up to LAST_WORN are worn.
            if (!item || Value(*item, "t") > server::LAST_WORN) continue;
            // Fails if two rewards promise the same item. The next line does the same for items
            // that Wren owns from the start.
            EXPECT_TRUE(worn.insert(Number(skin)).second) << reward.Write();
            EXPECT_TRUE(At(wren.own, {"player_skins", Json(skin).Write()}).IsNull()) << reward.Write();
        }
    }
    // Guards against a renamed list: if nothing was found, the checks above would never have run.
    EXPECT_FALSE(worn.empty());
}

TEST_F(WorldTest, OfferEndsOnceThePlayerHasItsItem) {
    // Asks for the offers first, because this request gives the world the occasion to renew or end
    // them. The answer then comes from the player's stored data.
    const auto isOn = [&] {
        Ask(wren, "logged/offer/getoffers");
        return Value(At(wren.own, {"offers", "7"}), "exp") > world.Now();
    };
    world.Advance(4 * 86400);
    EXPECT_TRUE(isOn()) << "the offer has to be renewed";
    // Gives Wren the item of this offer in another way than by buying it.
    world.Happen("skin", wren, 507);
    EXPECT_FALSE(isOn());
    world.Advance(4 * 86400);
    // After the same time the offer was renewed above, but now it must stay away.
    EXPECT_FALSE(isOn());
}

TEST_F(WorldTest, RenewedFlashOfferOpensOnceAtTheNextStart) {
    // Tells whether this very reply asks the client to open the offer. The offer itself has to be
    // running in any case.
    const auto opensIn = [&](const std::string& task) {
        const Json offer = At(Ask(wren, task), {"offers", "8"});
        EXPECT_GT(Value(offer, "exp"), world.Now()) << task;
        return Value(offer, "prm") == 1;
    };
    world.Advance(4 * 86400);
    // This request is the first after the offer ran out and therefore renews it, but the opening
    // is saved for the request that a client sends at its start.
    EXPECT_FALSE(opensIn("logged/player/void")) << "it would open now and at the next start";
    EXPECT_TRUE(opensIn("logged/offer/getoffers"));
    // The mark was used up by the request before, so a second one must not open the offer again.
    EXPECT_FALSE(opensIn("logged/offer/getoffers"));
    world.Advance(4 * 86400);
    EXPECT_TRUE(opensIn("logged/offer/getoffers")) << "the start itself renews the offer";
}

// Compares two views of the same past: the best players in a guild's history and the seasons in
// each one's own history.
TEST_F(WorldTest, HallOfFameMatchesPlayersCareers) {
    for (const char* const guild : {"11", "12"}) {
        const Json reply = Ask(wren, "logged/guild/gethistory", Json::Object({{"id", guild}}).Write());
        for (const Json& best : At(reply, {"guild_history", guild, "top3"}).Items()) {
            const Json person = At(best, {"pl"});
            const Json career = Ask(wren, "logged/player/gethistory", Json::Object({{"id", person}}).Write());
            const auto& seasons = At(career, {"player_history", person.Write()}).Items();
            // The guild's entry has to count as many seasons as the career lists.
            EXPECT_EQ(Value(best, "seasons"), std::ssize(seasons)) << person.Write();
            EXPECT_GE(seasons.size(), 4u);
            std::int64_t titles = 0;
            // Adds up the fifth value of each season, which has to stay within the number of
            // titles that the guild's history shows.
            for (const Json& season : seasons) titles += Number(At(season, {"v"}).Items().at(4));
            EXPECT_LE(titles, Value(best, "mvps"));
        }
    }
}

TEST_F(WorldTest, PastSeasonsKeepTheirGuildWhenTownsfolkMove) {
    // Returns a copy of the list, so an earlier state can be compared with a later one.
    const auto careerOf = [&](std::int64_t person) {
        const std::string key = std::to_string(person);
        const Json reply = Ask(wren, "logged/player/gethistory", R"({"id": )" + key + "}");
        return At(reply, {"player_history", key}).Items();
    };
    constexpr std::int64_t TOM = 1007;
    constexpr std::int64_t LONER = 1503;
    const std::vector<Json> before = careerOf(TOM);
    ASSERT_GE(before.size(), 4u);
    const auto hallOfFame = [&] {
        const Json reply = Ask(wren, "logged/guild/gethistory", R"({"id": 11})");
        return At(reply, {"guild_history", "11", "top3"});
    };
    const Json heroes = hallOfFame();
    // Moves Tom out and in twice, and leaves him in guild 12, which matters for the new season's
    // entry below.
    for (const std::int64_t guild : {0, 12, 0, 12}) {
        world.Join(TOM, guild);
        EXPECT_EQ(careerOf(TOM), before) << "in guild " << guild;
    }
    EXPECT_EQ(hallOfFame(), heroes);
    world.Join(LONER, 12);
    // Joining a guild must not create a past for somebody who had none.
    EXPECT_EQ(careerOf(LONER), std::vector<Json>()) << "this person had no guild before";

    // Goes one minute beyond the end of the season, after which both people have to have one more
    // entry.
    world.Advance(Number(At(world.Common(), {"season", "s_end"})) - world.Now() + 60);
    // The newest season comes first and records the guild at that time. Only this entry may show
    // the move.
    for (const std::int64_t person : {TOM, LONER}) EXPECT_EQ(Value(careerOf(person).front(), "g"), 12);
    EXPECT_EQ(careerOf(TOM).size(), before.size() + 1);
    EXPECT_EQ(careerOf(LONER).size(), 1u);
}

TEST_F(WorldTest, OfferChainRestartsWithItsFirstOffer) {
    // The order matters, as each purchase opens the next link: 9 leads to 11, and 11 to 12.
    for (const int link : {9, 11}) world.BuyOffer(wren, link);
    const auto links = [&] {
        std::vector<std::string> ids;
        for (const auto& [id, offer] : At(wren.own, {"offers"}).Members())
            if (server::Text(At(offer, {"typ"})) == "Chain") ids.push_back(id);
        return ids;
    };
    EXPECT_EQ(links(), (std::vector<std::string>{"9", "11", "12"}));
    world.Advance(4 * 86400);
    Ask(wren, "logged/offer/getoffers");
    // Once the chain has run out, it starts again with its first link alone, and the later ones
    // have to disappear.
    EXPECT_EQ(links(), std::vector<std::string>{"9"});
    // The first offer was bought in the previous round, which must not prevent buying it again.
    EXPECT_NO_THROW(world.BuyOffer(wren, 9));
}

// Entering must take over the name, the rank and the guild that the person already had. This
// covers a person from the sample, one with a high id, and an id that belongs to nobody, which is
// refused.
TEST_F(WorldTest, TownsfolkKeepTheirDataWhenTheyBecomePlayers) {
    const Json master = Ask(world.Enter(1002), "logged/player/init");
    EXPECT_EQ(server::Text(At(master, {"player", "name"})), "Mira");
    EXPECT_EQ(At(master, {"guilds", "11", "members", "1002", "gm"}), Json(true));
    const Json stranger = Ask(world.Enter(16001), "logged/player/init");
    EXPECT_EQ(Number(At(stranger, {"player", "guild"})), 16);
    EXPECT_THROW(world.Enter(9), server::Refusal);
}

}  // namespace
