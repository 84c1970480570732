/*
 * Checks the messages that the running game puts in front of the player: brief alerts, the notice
 * about a lost connection, the sign for a pending request and the confirmation panel. The test
 * server is made to hang up, go down or hold back answers, while the driver advances time and
 * looks at the screen. Many checks come in pairs, just before and just after a moment when
 * something should appear or vanish.
 */
#include "client/core/PanelsManager.h"
#include "client/notices/ConfirmPanel.h"
#include "client/notices/ErrorNotifier.h"
#include "game/actions/Gameplay.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class NoticesTest : public GameOnDevice {
protected:
    NoticesTest() {
        Start();
        Until([this] { return driver->Sees("PlayerName"); });
        driver->Wait(0.5f);
    }

    void Save(const std::string& name) {
        driver->SavePicture(testing::TempDir() + "notices_" + name + ".png");
    }
};

TEST_F(NoticesTest, NewAlertReplacesThePreviousOneAndStaysForItsOwnTime) {
    EXPECT_FALSE(driver->Sees("Alert"));
    ErrorNotifier::ShowAlert("I_LINK_GIFT_EXPIRED");
    driver->Wait(1.5f);
    EXPECT_TRUE(driver->Sees("This gift is no longer available."));
    Save("alert");
    game::model::RaiseEvent<game::model::ErrorEventData>("out of <b>cheese</b>");
    // The first alert began 3.2 s ago and the second 1.7 s ago. If the second inherited the first
    // one's remaining time, it could vanish too early.
    driver->Wait(1.7f);
    EXPECT_EQ(driver->Text("Alert"), "out of <b>cheese</b>");
    ErrorNotifier::ShowAlertTranslated("");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Alert"));
}

TEST_F(NoticesTest, LongAlertStaysUntilPlayersHaveReadItOrTouchIt) {
    const std::string text(80, 'm');
    ErrorNotifier::ShowAlertTranslated(text);
    // An alert of 80 letters is still there after 6.3 s and gone after 6.8 s.
    driver->Wait(6.3f);
    EXPECT_EQ(driver->Text("Alert"), text);
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Alert"));

    ErrorNotifier::ShowAlertTranslated(text);
    // After 2.5 s the alert is far from its end, so only the tap can explain why it is gone 0.3 s
    // later.
    driver->Wait(2.5f);
    EXPECT_TRUE(driver->Sees("Alert"));
    driver->TapAt(engine::MiddleOnScreen(driver->Find("Alert")));
    driver->Wait(0.3f);
    EXPECT_FALSE(driver->Sees("Alert"));
}

TEST_F(NoticesTest, LostConnectionIsShownOnlyIfItIsNotRestoredSoon) {
    const std::string notice = "No connection.\nTrying again...";
    bool wasShown = false;
    // `wasShown` stays true once the notice has been seen, so even a brief appearance between
    // checks of the connection fails the test.
    const auto checkNotice = [&] { return wasShown = wasShown || driver->Sees(notice); };
    // Clearing the record makes the first `init` seen below a new one, sent after the hang-up.
    server.ForgetRequests();
    server.HangUp();
    // `Until` gives the server time to respond. Otherwise, on a busy machine, the connection might seem to be
    // lost for long.
    Until([&] { return checkNotice() || Sent("logged/player/init") > 0; });
    // Another 50 steps of 0.1 s give a delayed notice 5 s to show up after the reconnection.
    for (int i = 0; i < 50; ++i) {
        driver->Step(1, 0.1f);
        checkNotice();
    }
    ASSERT_FALSE(wasShown);
    // Unlike after `HangUp`, the game can't reconnect until `ComeBack`, so now the notice must
    // appear.
    server.GoDown();
    Until([&] { return driver->Sees(notice); });
    driver->Wait(0.5f);
    Save("no_connection");
    server.ComeBack();
    Until([&] { return !driver->Sees(notice); });
}

TEST_F(NoticesTest, ImportantRequestBlocksInputAndShowsAWaitingSign) {
    constexpr const char* REQUEST = "logged/player/changename";
    constexpr const char* SIGN = "MessageBlocker/Area/Waiting";
    // The override is set before the request is sent, so its answer stays pending until
    // `RespondNormally`.
    const auto ask = [&](const char* name, std::function<void(bool)> onAnswer) {
        server.OverrideResponse(REQUEST, {.isHeld = true});
        GameServices::Gameplay()->playerActions.ChangePlayerName(name, std::move(onAnswer));
    };
    bool isAnswered = false;
    // The second request is sent from within the first one's answer, which leaves no pause in
    // which the sign should disappear.
    ask("Robin", [&](bool) { ask("Wren", [&](bool) { isAnswered = true; }); });
    driver->Wait(0.4f);
    // Input is blocked from the start, before the sign is visible: the tap fails after only 0.4 s.
    EXPECT_THROW(driver->Tap("Fight/Go"), engine::DriverError);
    EXPECT_FALSE(driver->Sees(SIGN)) << "the sign only appears after a moment";
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees(SIGN));
    Save("waiting");

    server.RespondNormally();
    bool isSteady = true;
    // The sign is checked on each call. `frames` only counts calls after the second request was
    // sent, so the sign must last for six of them.
    const auto isNextRequestSent = [&, frames = 0]() mutable {
        isSteady = isSteady && driver->Sees(SIGN);
        return Sent(REQUEST) == 2 && ++frames > 5;
    };
    Until(isNextRequestSent);
    EXPECT_TRUE(isSteady) << "the sign stays while one request follows another";

    // The second `ask` held the answers again, so they have to be let through once more.
    server.RespondNormally();
    Until([&] { return isAnswered; });
    driver->Step(2);
    EXPECT_FALSE(driver->Sees(SIGN));
    // A tap throws while input is blocked, so this one passing shows that the block is gone.
    driver->Tap("Fight/Go");
}

TEST_F(NoticesTest, ConfirmPanelCallsBackOnceHoweverThePlayerClosesIt) {
    std::vector<bool> answers;
    const auto ask = [&](bool isGoodbye = false) {
        ConfirmPanel::Show({.translationTag = "T_ACCOUNT_ALREADY_EXISTS_WARNING",
                            .onConfirm = [&](bool isSure) { answers.push_back(isSure); },
                            .isGoodbye = isGoodbye});
        Until([this] { return driver->Sees("Confirm"); });
        driver->Wait(0.5f);
    };
    ask();
    Save("confirm");
    driver->Tap("Buttons/Yes");
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Confirm"));
    for (const char* button : {"Buttons/No", "Window/Close"}) {
        ask();
        driver->Tap(button);
        driver->Wait(0.5f);
    }
    ask();
    driver->PressBack();
    driver->Wait(0.5f);
    // Comparing the whole list catches a missing answer as well as a doubled one. Yes gives true,
    // while No, the close button and the back key each give one false.
    EXPECT_EQ(answers, std::vector({true, false, false, false}));
    answers.clear();
    for (const char* button : {"Goodbye/Leave", "Goodbye/Stay"}) {
        ask(true);
        driver->Tap(button);
        driver->Wait(0.5f);
    }
    EXPECT_EQ(answers, std::vector({true, false}));
    EXPECT_FALSE(driver->Sees("Confirm"));
}

}  // namespace
}  // namespace client
