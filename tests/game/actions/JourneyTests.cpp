/*
 * Plays one long session against the fixture's server, from creating a player through a broken
 * connection, a late answer, a failing server, a maintenance and a pause, and then searches the
 * log and the stored files for secrets. The steps share one game and one server and build on each
 * other, so their order matters. ExpectRequests ties them together: it compares the tasks that the
 * server has received with an exact list and then forgets them, so that the next step starts from
 * an empty one.
 */
#include <fstream>
#include <iterator>

#include "game/model/ControlNodes.h"
#include "game/model/Gifts.h"
#include "game/model/Shop.h"
#include "tests/game/actions/GameFixture.h"

namespace game {
namespace {

using framework::Lines;
using framework::ValueOf;
using model::GameState;

constexpr std::int64_t GUILD = 11;

// These lists are joined into longer sequences by ExpectRequests. After a restart the steps expect
// STATIC_DATA and LOGIN, but after a hang-up or a pause only RELOAD and LOGIN.
const Lines STATIC_DATA = {"unlogged/nop", "unlogged/getstaticdata"};
const Lines CREATION = {"unlogged/createplayer"};
const Lines FIRST_LOGIN = {"unlogged/nop", "logged/offer/getoffers", "logged/player/init",
                           "logged/player/invitationgetlist"};
const Lines LOGIN = {"logged/offer/getoffers", "logged/player/init", "logged/battle/getbattlesinfo",
                     "logged/player/invitationgetlist"};
const Lines RELOAD = {"unlogged/nop"};

/// A new player's first evening, with all kinds of trouble with the connection and the server.
class JourneyTests : public GameFixture {
protected:
    using GameFixture::OnEvent;
    /// Starts the game and creates the player, as the loading screen and `PanelsManager` do.
    void OnEvent(const model::GameStateEventData& event) override {
        // The override replaces the fixture's handler, so without this call the states would no
        // longer be recorded for TakeStates.
        GameFixture::OnEvent(event);
        // The test itself calls Start only once. When the game reports Startup again later, it is
        // started from here.
        if (event.state == GameState::Startup) Play().gameActions.Start();
        if (event.state == GameState::CreatePlayer) Play().playerActions.CreatePlayer();
    }

    /// Waits until the server has received these requests, and expects no others.
    void ExpectRequests(std::initializer_list<Lines> parts) {
        Lines expected;
        for (const Lines& part : parts) expected.insert(expected.end(), part.begin(), part.end());
        // Surplus requests also end this wait, and then fail the comparison below instead of
        // running into the timeout. The order counts as well: one chat task with RELOAD and LOGIN
        // makes 1 + 1 + 4 = 6 tasks in just that sequence. If nothing is expected, the wait ends
        // at once and Settle alone gives unwanted requests time to show up.
        EXPECT_TRUE(Until([&] { return server.Tasks().size() >= expected.size(); }));
        Settle();
        EXPECT_EQ(TakeTasks(), expected);
        // The game may wait up to a second before it connects again.
        time.Advance(2);
    }

    void PlayTwentyRolls() {
        BattleRoll roll;
        server.With([&](server::World& world) {
            const auto [battle, line] = world.CurrentLine(GUILD);
            roll.battleId = battle;
            roll.line = static_cast<std::int32_t>(line);
        });
        Play().battleActions.GetBattle(roll.battleId, true, {});
        ExpectRequests({{"logged/battle/getbattle"}});
        int successes = 0;
        // The callback counts in a local variable, so it must not run after this method has
        // returned. ExpectRequests sees to that by waiting until no requests are pending.
        roll.onFinish = [&](bool success) { successes += success; };
        for (int i = 0; i < 20; ++i) EXPECT_TRUE(Play().battleActions.BattleRollDices(roll)) << i;
        ExpectRequests({Lines(20, "logged/battle/move")});
        EXPECT_EQ(successes, 20);
    }
    void Chat() { Play().guildActions.SendGuildChat("Good evening, Tarnwick!"); }
    void CollectGift() {
        Play().guildActions.GetGifts();
        ExpectRequests({{"logged/player/getgifts"}});
        bool isCollected = false;
        Play().guildActions.CollectGift(1, [&](bool success) { isCollected = success; });
        ExpectRequests({{"logged/player/collectgift"}});
        EXPECT_TRUE(isCollected);
    }

    void LoseTheConnection() {
        server.OverrideResponse("logged/guild/addchat", {.isHangingUp = true});
        Chat();
        // The chat message is expected only once, so it must not be sent again after the new
        // login.
        ExpectRequests({{"logged/guild/addchat"}, RELOAD, LOGIN});
    }
    void ReceiveALateResponse() {
        server.OverrideResponse("logged/guild/addchat", {.isSilent = true});
        Chat();
        ASSERT_TRUE(Until([&] { return server.Tasks().size() == 1; }));
        // The request is copied now because ExpectRequests makes the server forget it, and its
        // req_id is needed for the answer below.
        const server::Json late = server.Requests().back();
        time.Advance(11);
        ExpectRequests({{"logged/guild/addchat"}, STATIC_DATA, LOGIN});
        // The game has logged in again by now, so this answers a request from before that login.
        server.SendRaw(server::Json::Object({{"req_id", server::At(late, {"req_id"})}}).Write());
    }
    void SurviveAServerFailure() {
        // Refusing has to begin before the hang-up, or the game could connect again in between and
        // the wait for isServerDown might fail.
        server.RefuseUpgrades(502);
        server.HangUp();
        ASSERT_TRUE(Until([&] { return Data().maintenanceOn && Data().maintenanceOn->isServerDown; }));
        ExpectRequests({});
        server.RefuseUpgrades(0);
        Data().maintenanceOn->Clear();
        Play().gameActions.Restart();
        ExpectRequests({STATIC_DATA, LOGIN});
    }
    void SitOutAMaintenance() {
        server.With([](server::World& world) { world.SetMaintenance(600); });
        ASSERT_TRUE(Until([&] { return ValueOf(Data().maintenanceOn) > 0; }));
        // While the maintenance lasts, a check causes no request but its own. Once it is over, the
        // same check makes the game load the static data and log in again.
        Play().serverActions.CheckForMaintenance();
        ExpectRequests({{"unlogged/checkmaintenance"}});
        server.With([](server::World& world) { world.SetMaintenance(0); });
        Play().serverActions.CheckForMaintenance();
        ExpectRequests({{"unlogged/checkmaintenance"}, STATIC_DATA, LOGIN});
    }
    void TakeAPause() {
        locator->ApplicationController().NotifyApplicationPaused(true);
        time.Advance(60);
        // A minute on the game's clock must pass without a single request while the application is
        // paused.
        ExpectRequests({});
        locator->ApplicationController().NotifyApplicationPaused(false);
        ExpectRequests({RELOAD, LOGIN});
    }

    /// Returns the contents of all files that the game has stored on the device.
    std::string ReadDataFolder() const {
        std::string all;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.path)) {
            if (!entry.is_regular_file()) continue;
            // Binary mode keeps the bytes as they are on platforms that would otherwise translate
            // line ends.
            std::ifstream file(entry.path(), std::ios::binary);
            all.append(std::istreambuf_iterator<char>(file), {});
        }
        return all;
    }
};

TEST_F(JourneyTests, GameRecoversFromTroubleAndKeepsSecretsOutOfLogsAndFiles) {
    Play().gameActions.Start();
    ExpectRequests({STATIC_DATA, CREATION, FIRST_LOGIN});
    const std::string token = game->LocalData().token.Get().value_or("");
    // The new player's id isn't known here, so the server looks the player up by token. The
    // invitation has the id 1 and leads to guild 11, which are the values passed to JoinGuild
    // below.
    server.With([&token](server::World& world) {
        world.Change(*world.FindPlayer(token), server::Json::Parse(R"({"invitation_list": [
            {"invitation_id": 1, "from_user": {"id": 1002}, "to_guild": {"id": 11}}]})"));
    });
    Play().guildActions.JoinGuild(GUILD, 1, {}, false);
    ExpectRequests({{"logged/guild/join"}, STATIC_DATA, LOGIN});

    PlayTwentyRolls();
    Chat();
    ExpectRequests({{"logged/guild/addchat"}});
    CollectGift();

    // Each of these steps ends with the game logged in again, which the next one needs to begin.
    LoseTheConnection();
    ReceiveALateResponse();
    SurviveAServerFailure();
    SitOutAMaintenance();
    TakeAPause();
    Play().gameActions.Restart();
    ExpectRequests({STATIC_DATA, LOGIN});
    PlayTwentyRolls();

    Play().shopActions.AddPendingTransaction("gems_100", 0, {});
    Play().shopActions.VerifyAndroidTransaction(
        R"({"orderId":"T-1","purchaseToken":"receipt-s3cret","signature":"receipt-s1gned"})");
    Play().gameActions.RateGame("wren@tarnwick.example", "I \"like\" it", 5, {});
    Play().gameActions.SendPushNotificationToken("push-s3cret", {});
    Play().socialActions.SetPlatformId({.facebookId = "17", .facebookToken = "facebook-s3cret"}, {}, {});
    ExpectRequests({{"logged/offer/addpending", "logged/offer/androidverify", "logged/player/addrate",
                     "logged/player/setnotificationtoken", "logged/player/setplatformid"}});
    ASSERT_TRUE(Data().paymentStatus);

    const std::string log = ReadLog();
    const std::string files = ReadDataFolder();
    // Finding a task name in both texts shows that they have been read and can be searched.
    // Without this, the checks below would also pass on empty texts.
    for (const std::string* text : {&log, &files})
        EXPECT_NE(text->find("logged/offer/androidverify"), text->npos);
    // Some entries are only the beginning of a value, so that a shortened copy is found, too.
    // "receipt-s" covers both the purchase token and the signature.
    for (const std::string& secret :
         {game->LocalData().token.Get().value(), std::string("receipt-s"), std::string("wren@tarnwick"),
          std::string("push-s3cret"), std::string("facebook-s3cret")}) {
        EXPECT_EQ(log.find(secret), log.npos) << secret;
        EXPECT_EQ(files.find(secret), files.npos) << secret;
    }
}

}  // namespace
}  // namespace game
