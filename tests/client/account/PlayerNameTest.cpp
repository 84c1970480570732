/*
 * Types player names into the two panels that can change them, and checks when the button for
 * confirming becomes usable. A name is checked by the server while the player types, so the tests
 * hold back, drop or replace responses to produce each order of typing, response and result. They
 * count the requests received by the server to learn which names were checked and whether a change
 * was sent. `CanConfirm` shows what the game makes of the answers.
 */
#include "framework/ui/VorlithButton.h"
#include "tests/client/SentRequests.h"
#include "tests/client/account/AccountFixture.h"

namespace client {
namespace {

class PlayerNameTest : public AccountFixture {
protected:
    // Clears the field with 20 backspaces, which is enough for the longest name, as the length is
    // shown as "6/20". The field must already have the focus.
    void TypeInstead(const std::string& name) {
        for (int i = 0; i < 20; ++i) driver->PressKey(engine::Key::Backspace);
        driver->Type(name);
    }
    // Waits for exactly this number of checks since the start, not for that many new ones. If more
    // are sent, the wait can't succeed.
    void WaitForChecks(std::size_t count, Where where = Where::current()) {
        Until([this, count] { return Sent("unlogged/checkname") == count; }, where);
    }
    // The button is "Confirm" in the panel for changing the name and "Save" in the player's
    // profile.
    bool CanConfirm(const char* button) {
        return driver->Find<framework::VorlithButton>(button).IsInteractable();
    }
    void WaitForName(const std::string& name, Where where = Where::current()) {
        const auto isCalled = [&] {
            return GameServices::Data(&game::model::Root::player, &game::model::Player::name) == name;
        };
        Until(isCalled, where, name);
    }
};

TEST_F(PlayerNameTest, OnlyTheCheckOfTheNameInTheFieldCounts) {
    Open(PanelType::ChangePlayerName);
    driver->Tap("ChangePlayerName/Window/Content/Name");
    // The first check is answered at once. From the second one on, responses are held until
    // `RespondNormally`.
    server.OverrideResponse("unlogged/checkname", {.isHeld = true, .from = 2});
    driver->Type("Otter");
    driver->Type("s");
    // The first name is free, but the field contains another one by now.
    WaitForChecks(2);
    EXPECT_FALSE(CanConfirm("Confirm"));
    server.RespondNormally();
    Until([this] { return CanConfirm("Confirm"); });
    EXPECT_EQ(driver->Text("NameLine/Length"), "6/20");

    TypeInstead("Mira");
    Until([this] { return driver->Sees("This name is taken."); });
    EXPECT_FALSE(CanConfirm("Confirm"));
    driver->SavePicture(testing::TempDir() + "taken.png");

    TypeInstead("Otters");
    Until([this] { return CanConfirm("Confirm"); });
    driver->Tap("Confirm");
    Until([] { return !Shown(PanelType::ChangePlayerName); });
    WaitForName("Otters");
}

TEST_F(PlayerNameTest, ReturnKeyConfirmsTheNameUnlessItIsTaken) {
    Open(PanelType::ChangePlayerName);
    driver->Tap("ChangePlayerName/Window/Content/Name");
    driver->Type("Mira");
    // The key is pressed right after typing, without waiting for the check. The panel must still
    // stay open when the name turns out to be taken.
    driver->PressKey(engine::Key::Return);
    UntilAnswered();
    UntilSeen("This name is taken.");
    driver->Wait(0.5f);
    EXPECT_TRUE(Shown(PanelType::ChangePlayerName));
    driver->Tap("ChangePlayerName/Window/Content/Name");
    TypeInstead("Otters");
    driver->PressKey(engine::Key::Return);
    // A second press directly after the first must not disturb the change.
    driver->PressKey(engine::Key::Return);
    Until([] { return !Shown(PanelType::ChangePlayerName); });
    WaitForName("Otters");
}

TEST_F(PlayerNameTest, FastTypingSkipsChecksOfUnfinishedNames) {
    Open(PanelType::ChangePlayerName);
    driver->Tap("ChangePlayerName/Window/Content/Name");
    server.OverrideResponse("unlogged/checkname", {.isHeld = true});
    for (const char* letter : {"O", "t", "t", "e", "r", "s"}) driver->Type(letter);
    // The first check is held, and no other may be sent while it is unanswered. After the release,
    // one more check follows for the complete name, so six letters cause two checks instead of
    // six.
    WaitForChecks(1);
    server.RespondNormally();
    Until([this] { return CanConfirm("Confirm"); });
    const auto checks = SentRequests(server, "unlogged/checkname");
    // Stops the test here if the number is wrong, because the next line reads the second element.
    ASSERT_EQ(checks.size(), 2u);
    EXPECT_EQ(server::Text(server::At(checks[1], {"name"})), "Otters");
}

TEST_F(PlayerNameTest, ResultOfTheCheckMayFollowTheResponseOrBeMissing) {
    // Answers the latest check with its request id alone, so the game learns that the request was
    // carried out but not whether the name is free.
    const auto reply = [this] {
        const auto id = server::Value(SentRequests(server, "unlogged/checkname").back(), "req_id");
        server.SendRaw(R"({"req_id": )" + std::to_string(id) + "}");
        driver->Wait(0.3f);
    };
    server.OverrideResponse("unlogged/checkname", {.isSilent = true, .times = server::GameServer::ALWAYS});
    Open(PanelType::ChangePlayerName);
    driver->Tap("ChangePlayerName/Window/Content/Name");
    long count = 0;
    for (const char* const problem : {"Too short", "", "Taken"}) {
        driver->Type("O");
        WaitForChecks(++count);
        reply();
        // The response alone isn't enough yet, because the result may still follow. The end of the
        // test shows that the game waits only for a limited time.
        EXPECT_FALSE(CanConfirm("Confirm"));
        server.SendRaw(std::string(R"({"checkname": ")") + problem + R"("})");
        // The result contains the problem as text to show to the player. A result without text
        // means that the name is free.
        const bool isFree = std::string_view(problem).empty();
        Until([&] { return isFree ? CanConfirm("Confirm") : driver->Sees(problem); });
        EXPECT_EQ(CanConfirm("Confirm"), isFree);
    }
    // If no result follows a response, the name counts as free.
    driver->Type("O");
    WaitForChecks(++count);
    reply();
    Until([this] { return CanConfirm("Confirm"); });
}

TEST_F(PlayerNameTest, CanBeConfirmedIfTheServerRefusesToCheckIt) {
    // A refused check must not keep the player from trying, since the server can still decide when
    // the name is changed.
    server.OverrideResponse("unlogged/checkname", {.error = "not now"});
    Open(PanelType::ChangePlayerName);
    driver->Tap("ChangePlayerName/Window/Content/Name");
    driver->Type("Otters");
    Until([this] { return CanConfirm("Confirm"); });
}

TEST_F(PlayerNameTest, IsChangedOnlyByTheButton) {
    Open(PanelType::Settings);
    // The button comes last because it is the only way that sends the change. The count at the
    // start of each round then proves that the previous way sent nothing.
    const std::pair<const char*, std::function<void()>> WAYS[] = {
        {"the cross", [this] { driver->Tap("EditPlayer/Window/Close"); }},
        {"the back key",
         [this] {
             // In this panel, Return must not save the name, unlike in the panel for changing the
             // name.
             driver->PressKey(engine::Key::Return);
             driver->PressBack();
         }},
        {"the button", [this] { driver->Tap("Save"); }}};
    for (const auto& [way, leave] : WAYS) {
        SCOPED_TRACE(way);
        EXPECT_EQ(Sent("logged/player/changename"), 0u);
        driver->Tap("Ways/Name");
        WaitFor(PanelType::EditPlayer);
        driver->Tap("Change name");
        EXPECT_TRUE(CanConfirm("Save")) << "the player's own name needs no check";
        TypeInstead("Otters");
        Until([this] { return CanConfirm("Save"); });
        leave();
        Until([] { return !Shown(PanelType::EditPlayer); });
    }
    WaitForName("Otters");
}

TEST_F(PlayerNameTest, LostChangeShowsAnAlert) {
    // The server ends the connection instead of answering, so the game can't know the outcome and
    // has to tell the player.
    server.OverrideResponse("logged/player/changename", {.isHangingUp = true});
    Open(PanelType::EditPlayer);
    driver->Tap("Change name");
    TypeInstead("Otters");
    Until([this] { return CanConfirm("Save"); });
    driver->Tap("Save");
    UntilSeen("Your name couldn't be changed.\nTry again later!");
}

}  // namespace
}  // namespace client
