/*
 * Plays through the friends panel and the friend code window by tapping nodes in the running game,
 * while a test server answers. Tests prepare a situation in one of three ways: they change the
 * server's world, override the reply to a request, or feed an update straight to the client. They
 * then wait for a text or node before checking values, because replies and animations take time.
 * An override has to be set before the tap that sends its request.
 */
#include <cstdlib>
#include <limits>

#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "framework/ui/ProgressBar.h"
#include "framework/ui/VorlithButton.h"
#include "game/model/FacebookFriends.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"
#include "tests/program/TestVariable.h"

namespace client {
namespace {

using game::model::Root;

const tests::TestVariable ACCOUNTS("TARNWICK_ACCOUNTS", "server/accounts.json");

/// Wren, on a computer with a Facebook account that has friends.
class FriendsPanelTest : public GameOnDevice {
protected:
    FriendsPanelTest() {
        Start();
        EnterHome();
    }

    // Adds the ids 1002 to 1001 + count to the friends already there. Ids that are present count
    // once: with 2 friends, AddFriends(6) leads to 7, not 8.
    void AddFriends(int count) {
        server.With([count](server::World& world) {
            server::Json friends = server::Json::Object();
            for (int i = 0; i < count; ++i) friends.Set(std::to_string(1002 + i), "friend");
            world.Change(*world.FindPlayer(WREN), server::Json::Object({{"player2facebook", friends}}));
        });
    }
    // Changes the goal of one reward for all players. The list is sent as a whole, so the other
    // entries are copied unchanged; a number that matches no entry changes nothing.
    void RequireFriends(std::int64_t reward, int count) {
        server.With([reward, count](server::World& world) {
            server::Json rewards = server::Json::List();
            for (server::Json entry : server::At(world.Common(), {"static_facebookfriendsreward"}).Items()) {
                if (server::Value(entry, "no") == reward) entry.Set("required_friends_count", count);
                rewards.Add(entry);
            }
            world.Change(server::Json::Object({{"static_facebookfriendsreward", rewards}}),
                         server::World::Everybody);
        });
    }
    // Counts the claims that were sent, including those the server refused.
    std::size_t Claims() const { return Sent("logged/player/collectfacebookfriendsreward"); }
    static std::int64_t Energy() { return GameServices::Data(&Root::player, &game::model::Player::energy); }
};

// One long session in which each step builds on the friends and rewards left by the one before, so
// the steps can't be reordered.
TEST_F(FriendsPanelTest, LinkedAccountShowsFriendsAndUnlocksRewardsByTheirNumber) {
    const auto gems = [] { return GameServices::Data(&Root::player, &game::model::Player::gems); };
    const std::int64_t gemsBefore = gems();
    driver->Tap("Content/Friends");
    WaitFor("FacebookConnect/Window/Content/Connect");
    driver->Tap("FacebookConnect/Window/Content/Connect");
    WaitFor("Panels/Friends");
    EXPECT_EQ(gems(), gemsBefore + 50) << "the reward for linking the account";

    // Two friends of the linked account play the game.
    WaitFor("Friends playing: 2 (goal: 1)");
    const std::int64_t before = Energy();
    // The refusal is used up by one claim, so the second tap gets the normal reply without a
    // reset.
    server.OverrideResponse("logged/player/collectfacebookfriendsreward", {.error = "not now"});
    driver->Tap("Claim/Collect");
    Until([this] { return Claims() == 1; });
    // After a refusal, the reward can be claimed again.
    WaitFor("Claim/Collect");
    driver->Tap("Claim/Collect");
    WaitFor("Friends playing: 2 (goal: 3)");
    EXPECT_FALSE(driver->Sees("Claim/Collect"));
    EXPECT_GE(Energy(), before + 30);
    // Reads the energy anew at each attempt, because the number on screen may still be catching up
    // with the data.
    Until([&] { return driver->Sees(std::to_string(Energy()) + "/100"); });

    // Raises the goal of the current reward from 3 to 10. The reward after it asks for 5, which
    // shows that rewards follow their own order and not the size of their goals.
    RequireFriends(3, 10);
    AddFriends(6);
    WaitFor("Friends playing: 7 (goal: 10)");
    EXPECT_FALSE(driver->Sees("Claim/Collect"));
    // 7 of 10 friends fill the bar to 0.7.
    EXPECT_FLOAT_EQ(driver->Find<framework::ProgressBarBase>("Next/Progress").Value(), 0.7f);
    driver->Tap("Panels/Friends/Back");
    // The ids 1002 to 1012 bring 5 new friends, so 7 become 12 and the goal of 10 is passed while
    // the panel is closed.
    AddFriends(11);
    WaitFor("Content/Friends/Reward");
    EXPECT_FALSE(driver->Sees("Content/Friends/New"))
        << "the reward is shown instead of the number of new friends";
    driver->Tap("Content/Friends");
    WaitFor("Friends playing: 12 (goal: 10)");
    driver->Tap("Claim/Collect");
    WaitFor("Friends playing: 12 (goal: 5)");
    driver->Tap("Claim/Collect");
    WaitFor("You've got every reward. Thanks for bringing everyone!");
    EXPECT_TRUE(driver->Sees("Friends playing: 12"));

    // The language changes while the panel is open, and the invitation must follow it without
    // reopening.
    GameServices::LocalData()->preferredLanguage.Set("de");
    driver->Tap("Content/Invite");
    // Has to end the test on failure, because back() on an empty list is undefined behaviour.
    ASSERT_FALSE(system->shared.empty());
    EXPECT_EQ(system->shared.back().first, "Komm, würfle mit mir!");
}

TEST_F(FriendsPanelTest, PanelOpensEvenIfTheLinkArrivesAfterTheResponse) {
    constexpr const char* LINK = "logged/player/setplatformid";
    // Another player already owns Wren's Facebook account, so connecting leads to a question
    // first.
    server.With([](server::World& world) { world.Enter(1002).outsideAccounts.insert("facebook:fb-wren"); });
    driver->Tap("Content/Friends");
    WaitFor("FacebookConnect/Window/Content/Connect");
    driver->Tap("FacebookConnect/Window/Content/Connect");
    WaitFor("Confirm/Window/Content/Buttons/Yes");
    // Set between the two link requests: the first needs its normal reply to bring up the
    // question, and the second must stay silent so that the test can send the status and the
    // update itself, in that order.
    server.OverrideResponse(LINK, {.isSilent = true});
    driver->Tap("Confirm/Window/Content/Buttons/Yes");
    // The first request came from Connect, the second from Yes.
    Until([this] { return Sent(LINK) == 2; });
    SendStatus(server, LINK);
    driver->Wait(0.2f);
    SimulateUpdate(R"({"player": {"platform": 4}, "set_platform_id": "ok"})");
    WaitFor("Panels/Friends");
}

TEST_F(FriendsPanelTest, FriendsAreSentAgainUntilTheServerHasReceivedThem) {
    constexpr const char* LINK = "logged/player/setplatformid";
    constexpr const char* FRIENDS = "logged/player/fbfriends";
    constexpr const char* ALL = "fb-chloe,fb-saoirse";
    const auto sentAfter = [this](const std::function<void()>& action) {
        // Forgetting earlier requests makes front() the first list sent because of this action.
        // Waiting for the answer keeps it from mixing with the next step.
        server.ForgetRequests();
        action();
        Until([this] { return Sent(FRIENDS) > 0; });
        UntilAnswered();
        return server::Text(server::At(SentRequests(server, FRIENDS).front(), {"facebookid_csv"}));
    };
    const auto openAgain = [this] {
        WaitFor("Panels/Friends/Back");
        driver->Tap("Panels/Friends/Back");
        WaitFor("Content/Friends");
        driver->Tap("Content/Friends");
    };
    driver->Tap("Content/Friends");
    WaitFor("FacebookConnect/Window/Content/Connect");
    // Holding the reply lets sign-in be switched to failing after the link request has gone out,
    // but before the client goes on to send friends.
    server.OverrideResponse(LINK, {.isHeld = true});
    driver->Tap("FacebookConnect/Window/Content/Connect");
    Until([this] { return Sent(LINK) > 0; });
    outside->socialNetwork.SetSignIn(platform::SignInOutcome::Fails);
    EXPECT_EQ(sentAfter([this] { server.RespondNormally(); }), "");

    outside->socialNetwork.SetSignIn(platform::SignInOutcome::Works);
    // Refuses each attempt until RespondNormally, however often the client tries. A refused list
    // must be sent again at the next opening, and an accepted one must not.
    server.OverrideResponse(FRIENDS, {.error = "not now", .times = server::GameServer::ALWAYS});
    EXPECT_EQ(sentAfter(openAgain), ALL);
    server.RespondNormally();
    EXPECT_EQ(sentAfter(openAgain), ALL);
    EXPECT_EQ(sentAfter(openAgain), "") << "the server already has the list";
}

TEST_F(FriendsPanelTest, ListIsNotCalledEmptyBeforeTheServerHasSentIt) {
    // A restart clears the list, too.
    if (const auto& friends = GameServices::Writable()->facebookFriends) friends->Clear();
    SimulateUpdate(R"({"player": {"platform": 4}})");
    PanelsManager::Show(PanelType::FriendsPanel);
    // Waits until the panel is drawn; otherwise the check below could pass merely because nothing
    // is on screen yet.
    WaitFor("Friends playing: 0 (goal: 1)");
    EXPECT_FALSE(driver->Sees("List/Nobody"));
    // An empty list from the server differs from no list at all: just the former may show that
    // nobody is there.
    SimulateUpdate(R"({"player2facebook": {}})");
    UntilSeen("List/Nobody");
    SimulateUpdate(R"({"player2facebook": {"1005": "friend"}})");
    UntilSeen("Friends playing: 1 (goal: 1)");
    EXPECT_FALSE(driver->Sees("List/Nobody"));
}

TEST_F(FriendsPanelTest, UnknownFriendIsNotRequestedAgainAtOtherUpdates) {
    constexpr const char* PROFILE = "logged/player/getprofile";
    SimulateUpdate(R"({"player": {"platform": 4}, "player2facebook": {"1005": "friend", "9999": "gone"}})");
    PanelsManager::Show(PanelType::FriendsPanel);
    Until([&] { return Sent(PROFILE) > 0; });
    UntilAnswered();
    // Taken after the answers have arrived, so that requests caused by opening the panel belong to
    // the baseline.
    const std::size_t asked = Sent(PROFILE);
    for (const int energy : {77, 78, 79}) {
        SimulateUpdate(server::Nested({"player", "en"}, energy).Write());
        // Gives the client time to send a wrong request, which the final count would then reveal.
        driver->Wait(0.2f);
        UntilAnswered();
    }
    EXPECT_EQ(Sent(PROFILE), asked);
    // The profile can still arrive by itself later, and the panel must then show the name.
    SimulateUpdate(R"({"pinfo": {"9999": {"name": "Back again"}}})");
    UntilSeen("Back again");
}

TEST_F(FriendsPanelTest, RewardIsNotOfferedAgainWhileItIsBeingClaimed) {
    SimulateUpdate(R"({"player": {"platform": 4}, "player2facebook": {"1005": "friend", "1016": "friend"}})");
    PanelsManager::Show(PanelType::FriendsPanel);
    WaitFor("Claim/Collect");
    // The held reply keeps the claim open while an unrelated energy update arrives, which must not
    // bring the button back.
    server.OverrideResponse("logged/player/collectfacebookfriendsreward", {.isHeld = true, .isBare = true});
    driver->Tap("Claim/Collect");
    Until([this] { return Claims() == 1; });
    SimulateUpdate(R"({"player": {"en": 77}})");
    EXPECT_FALSE(driver->Sees("Claim/Collect"));
    server.RespondNormally();
    UntilAnswered();
    // The next reward comes with this separate update, after the claim has been answered.
    SimulateUpdate(R"({"player": {"fbreward_tkn": 3}})");
    UntilSeen("Friends playing: 2 (goal: 3)");
}

TEST_F(FriendsPanelTest, RefusedFriendCodeDoesNotShowThePreviousReward) {
    constexpr const char* CODE = "logged/player/userfriendcode";
    const std::int64_t before = Energy();
    PanelsManager::Show(PanelType::FriendCode);
    WaitFor("FriendCode/Window/Content/Ways/Send");
    const auto send = [this](const char* code) {
        driver->Tap("Code/Field");
        driver->Type(code);
        driver->Tap("Ways/Send");
    };
    const auto canSend = [this] {
        return driver->Find<framework::VorlithButton>("Ways/Send").IsInteractable();
    };
    EXPECT_FALSE(canSend());
    driver->Tap("Code/Field");
    driver->Type("100");
    EXPECT_FALSE(canSend()) << "too short";
    // Continues the "100" that is already in the field, which makes "1005 " with a space at the
    // end.
    send("5 ");
    WaitFor("It's yours!");
    WaitFor("Ways/Send");
    EXPECT_FALSE(canSend());
    Until([&] { return Energy() >= before + 30 && driver->Sees(std::to_string(Energy()) + "/100"); });

    server.OverrideResponse(CODE, {.error = "not now"});
    send("1016");
    // The first request was for 1005, the second is the refused one.
    Until([this] { return Sent(CODE) == 2; });
    UntilAnswered();
    // The absence of a window can't be waited for, so a wrong one gets a second to appear.
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("It's yours!"));
    // A second reward of 30 would have lifted the energy to at least before + 60.
    EXPECT_LT(Energy(), before + 60);
    // Nothing is typed here: the code must have stayed in the field after the refusal.
    driver->Tap("Ways/Send");
    WaitFor("It's yours!");
    WaitFor("Ways/Send");
    const std::int64_t after = Energy();
    // The largest 64-bit number has 19 digits and must reach the server exact, without the space
    // and line break around it.
    const std::string longest = std::to_string(std::numeric_limits<std::int64_t>::max());
    driver->Get<engine::Display>().SetClipboardText(" " + longest + "\n");
    driver->Tap("Code/Paste");
    driver->Tap("Ways/Send");
    WaitFor("error: Nobody has this code.");
    EXPECT_EQ(server::Text(server::At(SentRequests(server, CODE).back(), {"code"})), longest);
    EXPECT_EQ(Energy(), after);
}

}  // namespace
}  // namespace client
