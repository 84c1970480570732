/*
 * Plays through searching for guilds, joining them and handling invitations, both as an existing
 * player and as a newcomer. The fixtures start the game in their constructors, so a test first
 * waits for the screen it needs. It then taps through the panels while it changes the server's
 * world, holds or breaks single responses, or feeds updates straight to the client. UntilAnswered
 * separates the steps wherever an earlier request could disturb a later one.
 */
#include "client/core/GameServices.h"
#include "client/core/PanelPicture.h"
#include "engine/render/View.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Invitations.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

class GuildSearchTest : public GameOnDevice {
protected:
    explicit GuildSearchTest(std::int64_t guest = WREN) : GameOnDevice(guest) { Start(); }

    void SearchFor(const std::string& panel, const std::string& text, const std::string& answer) {
        driver->Tap("Query");
        // One Backspace after the tap on the field empties it, so an empty text searches without a
        // name.
        driver->PressKey(engine::Key::Backspace);
        driver->Type(text);
        driver->Tap(panel + "/Content/Search");
        // Wait for the response, because a screen below this one may already show the expected text.
        UntilAnswered();
        WaitFor(answer);
    }
    /// Looks for layout flaws and saves a screenshot.
    void Check(const std::string& panel) {
        driver->SavePicture(testing::TempDir() + "guild_" + panel + ".png");
        for (const std::string& flaw : engine::FindFlaws(driver->Find("Panels/" + panel)))
            ADD_FAILURE() << flaw;
    }
};

TEST_F(GuildSearchTest, KickedPlayerFindsAnotherGuild) {
    WaitFor("PlayerName");
    driver->Tap("BottomMenu/Guilds");
    WaitFor("GuildSearch");
    driver->Tap("GuildSearch/Back");
    driver->Wait(0.5f);
    // The first visit has started a search of its own. It must be over before the override, so
    // that the held answer is the one for the suggestions after the kick.
    UntilAnswered();
    server.OverrideResponse("logged/guild/search", {.isHeld = true});
    Happen("kick");
    WaitFor("GuildKicked");
    EXPECT_FALSE(driver->Sees("How about one of these?")) << "the suggestions haven't arrived yet";
    server.RespondNormally();
    WaitFor("GuildKicked/Content/Guilds/Board/First");
    WaitFor("Night Owls");
    // An invitation that arrives while the farewell is open must be marked on its search button.
    Happen("invite", 21);
    WaitFor("Content/Search/New/Badge");
    Check("GuildKicked");

    driver->Tap("Content/Search");
    WaitFor("GuildSearch");
    Check("GuildSearch");
    // The space at the end is intended: the guild must be found all the same.
    SearchFor("GuildSearch", "foxes ", "Iron Foxes");
    // The error serves a single request. The second application below succeeds without a call of
    // RespondNormally.
    server.OverrideResponse("logged/guild/applicationcreate", {.error = "The door is stuck."});
    driver->Tap("Guilds/Guild/Numbers/Ways/In/Closed/Apply");
    WaitFor("The door is stuck.");
    driver->TapAt(engine::View::Main().ToScreen(driver->Find("Guilds/Guild/Banner").WorldPosition()));
    WaitFor("GuildPreview/Content/Entrance/Apply");
    EXPECT_FALSE(driver->Sees("Entrance/Leaves")) << "there is no guild to leave";
    driver->Tap("GuildPreview/Back");
    driver->Wait(0.6f);
    driver->Tap("Guilds/Guild/Numbers/Ways/In/Closed/Apply");
    WaitFor("Your request is with the guild.\nIf they accept, you're in!");
    SearchFor("GuildSearch", "nobody", "No guild has that name. Try another one!");
    Check("GuildSearch");
    SearchFor("GuildSearch", "brigade", "Kettle Brigade");
    driver->Tap("Guilds/Guild/Numbers/Ways/In/Join");
    WaitFor("GuildJoin");
    EXPECT_TRUE(driver->Sees("Kettle Brigade"));
    Check("GuildJoin");
    driver->Tap("Answer/Join");
    WaitFor("PlayerName");
    server.With([](server::World& world) { EXPECT_EQ(server::World::GuildOf(*world.FindPlayer(WREN)), 18); });
}

TEST_F(GuildSearchTest, InvitationsAreMarkedUntilSeenAndReappearIfRejectingFails) {
    WaitFor("PlayerName");
    server.With([](server::World& world) { world.Invite(WREN, 1002, 18); });
    WaitFor("Guilds/New/Badge");
    driver->Tap("BottomMenu/Guilds");
    WaitFor("Invited by Mira");
    const auto reject = [this] { driver->Tap(*driver->FindAll("Invitation/Reject").at(0)); };
    // The rejection is held first and fails later, so the test can look at the list in both
    // states.
    server.OverrideResponse("logged/player/rejectinvitationtoguild",
                            {.isHeld = true, .error = "Mira insists."});
    const auto isAsked = [this](std::size_t times) {
        return Sent("logged/player/rejectinvitationtoguild") == times;
    };
    reject();
    Until([&] { return isAsked(1); });
    // Searching while the rejection is pending must not bring the invitation back. Only the
    // failure does that, once the answer is released.
    driver->Tap("Content/Search");
    EXPECT_FALSE(driver->Sees("Invited by Mira"));
    server.RespondNormally();
    WaitFor("Invited by Mira");
    reject();
    Until([&] { return isAsked(2); });
    // Gives a rejected invitation time to reappear by mistake, because a check right after the
    // request would prove little.
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Invited by Mira"));
    driver->Tap("GuildSearch/Back");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Guilds/New/Badge"));
}

TEST_F(GuildSearchTest, SearchByNameHidesOtherInvitationsAndLeavesThemUnseen) {
    const auto invite = [this](std::int64_t guild) {
        server.With([guild](server::World& world) { world.Invite(WREN, 1002, guild); });
    };
    // Seven invitations, none of them from Iron Foxes, which is guild 12. A search for "foxes"
    // therefore has to hide them all.
    for (std::int64_t guild = 14; guild <= 20; ++guild) invite(guild);
    WaitFor("PlayerName");
    driver->Tap("BottomMenu/Guilds");
    WaitFor("Invitation/Reject");
    SearchFor("GuildSearch", "nobody", "No guild has that name. Try another one!");
    SearchFor("GuildSearch", "foxes", "Iron Foxes");
    EXPECT_FALSE(driver->Sees("Invitation/Reject"));
    invite(13);
    // Waits until the client knows of the invitation; otherwise its absence from the list would
    // prove nothing. As it was never shown, the badge must appear after going back.
    Until([] { return GameServices::Data()->newGuildInvitation != nullptr; });
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Invitation/Reject"));
    driver->Tap("GuildSearch/Back");
    WaitFor("Guilds/New/Badge");
    driver->Tap("BottomMenu/Guilds");
    WaitFor("Invitation/Reject");
    UntilAnswered();

    // Covers both phases of a failing search: the invitations are hidden while it waits and return
    // with the error.
    server.OverrideResponse("logged/guild/search", {.isHeld = true, .error = "The list is lost."});
    driver->Tap("Query");
    driver->Type("foxes");
    driver->PressKey(engine::Key::Return);
    WaitFor("Guilds/Waiting");
    EXPECT_FALSE(driver->Sees("Invitation/Reject"));
    server.RespondNormally();
    WaitFor("The list is lost.");
    WaitFor("Invitation/Reject");
    // The text is still in the field, so the search must go through after the lost connection and
    // hide the invitations again.
    server.OverrideResponse("logged/guild/search", {.isHangingUp = true});
    driver->Tap("Content/Search");
    WaitFor("Guilds/Guild/Title/Name");
    EXPECT_FALSE(driver->Sees("Invitation/Reject"));
    // An empty search shows the invitations at last, so they count as seen and the badge
    // disappears.
    SearchFor("GuildSearch", "", "Invitation/Reject");
    driver->Tap("GuildSearch/Back");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Guilds/New/Badge"));
}

TEST_F(GuildSearchTest, SearchKeepsInvitationsFromFoundGuilds) {
    for (const std::int64_t guild : {12, 13, 14})
        server.With([guild](server::World& world) { world.Invite(WREN, 1002, guild); });
    WaitFor("PlayerName");
    driver->Tap("BottomMenu/Guilds");
    const auto invitations = [this] { return driver->FindAll("Invitation/Reject").size(); };
    Until([&] { return invitations() >= 3; });
    // The player may have other invitations from the start, so the number is measured instead of
    // assumed to be three.
    const std::size_t all = invitations();
    SearchFor("GuildSearch", "foxes", "Guilds/Guild/Title/Name");
    // Of the guilds 12, 13 and 14, only 12 is Iron Foxes.
    EXPECT_EQ(invitations(), 1u);

    driver->Tap("Query");
    // Emptying the field is enough to get the complete lists back, without a tap on the search
    // button.
    driver->PressKey(engine::Key::Backspace);
    Until([&] { return invitations() == all && driver->FindAll("Guilds/Guild").size() > 1; });
}

TEST_F(GuildSearchTest, NewInvitationMayReuseTheIdOfARejectedOne) {
    WaitFor("PlayerName");
    driver->Tap("BottomMenu/Guilds");
    WaitFor("Invited by Priya");
    const auto count = [this] { return driver->FindAll("Invitation/Reject").size(); };
    const std::size_t before = count();
    const std::int64_t id = GameServices::Data()->guildInvitationList->Value().at(0)->id;
    driver->Tap(*driver->FindAll("Invitation/Reject").at(0));
    Until([&] { return count() == before - 1; });
    // The rejection must be over before its id is used again.
    UntilAnswered();
    server.With([id](server::World& world) {
        server::Player& wren = *world.FindPlayer(WREN);
        // The list is stored as a whole, so the new invitation is added to a copy of it and the
        // others are kept.
        server::Json list = server::At(wren.own, {"invitation_list"});
        list.Add(
            server::Json::Parse(R"({"from_user": {"id": 1002}, "to_guild": {"id": 12}, "invitation_id": )" +
                                std::to_string(id) + "}"));
        world.Change(wren, server::Json::Object({{"invitation_list", list}}));
    });
    Until([&] { return count() == before; });
    // The rejected row could also have come back. The guild's name shows that this is the new
    // invitation.
    EXPECT_TRUE(driver->Sees("Iron Foxes"));
}

TEST_F(GuildSearchTest, InvitationIsCompletedWhenItsGuildAndSenderArrive) {
    WaitFor("PlayerName");
    driver->Tap("BottomMenu/Guilds");
    WaitFor("Invited by Priya");
    UntilAnswered();
    // Neither the guild nor the sender is known to the client yet. The row must appear
    // nevertheless and fill in each name when its update arrives. This list also replaces the old
    // one, which is why a single row is left.
    SimulateUpdate(R"({"invitation_list": [
        {"invitation_id": 900, "from_user": {"id": 8001}, "to_guild": {"id": 8000}}]})");
    Until([this] { return driver->FindAll("Invitation/Reject").size() == 1; });
    SimulateUpdate(R"({"guilds": {"8000": {"n": "Late Larks"}}})");
    WaitFor("Late Larks");
    SimulateUpdate(R"({"pinfo": {"8001": {"name": "Lara"}}})");
    WaitFor("Invited by Lara");
    driver->TapAt(engine::MiddleOnScreen(driver->Find("Late Larks")));
    WaitFor(PanelType::GuildPreview);
}

class NewPlayerGuildTest : public GuildSearchTest {
protected:
    // With 0, no existing player is logged in, so the game begins with the questions for
    // newcomers.
    NewPlayerGuildTest() : GuildSearchTest(0) {}
};

TEST_F(NewPlayerGuildTest, RecommendsGuildsAndLetsThePlayerRetryAfterFailures) {
    for (const char* const answer : {"Agree and play", "Play as a guest"}) {
        WaitFor(answer);
        driver->Tap(answer);
    }
    WaitFor("Invitation");
    Check("ChooseGuild");
    // Going back must not close this panel, because the next search still uses it.
    driver->PressBack();
    SearchFor("ChooseGuild", "foxes", "Iron Foxes");
    driver->Tap("Guilds/Guild/Numbers/Ways/In/Closed/Apply");
    WaitFor("You need to be level 12 to join this guild.");
    SearchFor("ChooseGuild", "", "Recommended for you");
    // After reconnecting, the game searches for the text that is in the field by then.
    driver->Tap("Query");
    driver->Type("foxes");
    LeaveGameBriefly();
    WaitFor("Iron Foxes");
    EXPECT_FALSE(driver->Sees("Recommended for you"));
    driver->PressKey(engine::Key::Return);
    SearchFor("ChooseGuild", "", "Recommended for you");
    WaitFor("Ropewalk Rovers");
    driver->Tap(*driver->FindAll("Guilds/Guild/Numbers/Ways/In/Join").at(0));
    WaitFor("GuildJoin");

    // The player can try again after a refusal and after a lost connection.
    server.OverrideResponse("logged/guild/join", {.error = "Somebody was faster."});
    driver->Tap("Answer/Join");
    WaitFor("Somebody was faster.");
    server.OverrideResponse("logged/guild/join", {.isHangingUp = true});
    driver->Tap("Answer/Join");
    // The refused request counts as well, so the one with the lost connection is the second.
    Until([this] { return Sent("logged/guild/join") == 2; });
    const auto isReloading = [this] { return !driver->FindAll("ReloadInfo/Cover").empty(); };
    Until(isReloading);
    // The cover must have come and gone before the next tap, which would otherwise land on it.
    Until([&] { return !isReloading(); });
    driver->Tap("Answer/Join");
    WaitFor("PlayerName");
}

}  // namespace
}  // namespace client
