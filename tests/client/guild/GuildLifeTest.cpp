/*
 * Plays through life in a guild, from applications and ranks to founding, handing over and
 * leaving, by tapping through the client while a test server keeps the world. GuildPageTest holds
 * the steps both suites share: it acts through the screen but reads roles and memberships from the
 * server. GuildLifeTest begins each test at home, while GuildStoryTest restarts the game so that
 * several players act in turn in the same world. Server and screen don't change at the same
 * moment, so the tests wait for the state they need before the next tap.
 */
#include "client/core/GuildLookup.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/members/GuildApplicationSlot.h"
#include "client/guild/members/GuildMemberSlot.h"
#include "framework/ui/VorlithButton.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"
#include "tests/driver/Flaws.h"
#include "tests/driver/Reach.h"

namespace client {
namespace {

class GuildPageTest : public GameOnDevice {
protected:
    static constexpr std::int64_t MIRA = 1002;

    using GameOnDevice::GameOnDevice;

    // As a default argument, Where::current() is evaluated at the call, and the helpers pass it
    // on, so that Tap and WaitFor get the place of the calling test and not of this helper.
    void OpenGuild(Where where = Where::current()) {
        driver->Tap("BottomMenu/Guild", where);
        WaitFor("Panels/Guild", where);
    }
    void TapWhenThere(const std::string& target, Where where = Where::current()) {
        WaitFor(target, where);
        driver->Tap(target, where);
    }

    // The text must match exactly one guild. With no match or with two, the wait for a single row
    // can't succeed.
    void SearchFor(const std::string& text, const std::string& answer) {
        TapWhenThere("Query");
        driver->Type(text);
        driver->PressKey(engine::Key::Return);
        // Wait for the new list, because the previous one may contain the expected guild, too.
        Until([this] { return driver->FindAll("Guilds/Guild").size() == 1; });
        WaitFor(answer);
    }

    static std::string NameOn(const GuildMemberSlot& slot) {
        return slot.Owner().Find("Name")->Get<engine::Label>()->Text();
    }
    // Rows show the place before the name, as in "1. Mira". Comparing the end with ". Mira" spares
    // callers the place, and the ". " keeps "Ann" from matching "2. Joann". Returns null if the
    // member has no row, which tests also use to see that somebody has left.
    engine::Node* FindRow(const std::string& name) {
        for (auto* const slot : driver->Find("Panels/Guild").GetAllInChildren<GuildMemberSlot>())
            if (NameOn(*slot).ends_with(". " + name)) return &slot->Owner();
        return nullptr;
    }
    /// Chooses an entry in a member's menu and confirms it. Opens the menu again if an update of the guild
    /// has closed it.
    void Decide(const std::string& name, const std::string& decision) {
        // Each poll does one step: it either finds the entry active or taps the button that opens
        // the menu. After a tap it returns false, so that the next poll looks at the menu afresh
        // instead of trusting that it has opened.
        const auto isOffered = [&] {
            engine::Node* const row = FindRow(name);
            if (!row) return false;
            if (row->Find("Menu/" + decision)->IsActive()) return true;
            if (row->Find("Manage/Open")->IsActive()) driver->Tap(*row->Find("Manage/Open"));
            driver->Wait(0.2f);
            return false;
        };
        Until(isOffered);
        // The row is looked up again, because the polls above report only whether the entry is
        // there.
        driver->Tap(*FindRow(name)->Find("Menu/" + decision));
        TapWhenThere("Confirm/Window/Content/Buttons/Yes");
        // The request may still be on its way when this returns. Callers wait for the server's
        // state themselves, for example with HasRole.
        driver->Wait(0.5f);
    }

    /// Whether the member has this role on the server: "gm" or "deputy".
    bool HasRole(const char* role, std::int64_t member) {
        bool has = false;
        server.With([&](server::World& world) {
            // Roles are stored per guild, so the member's own guild is read first. For Mira in
            // guild 11, the role "gm" is then found under guilds, 11, members, 1002, gm.
            const std::int64_t guild = server::Number(server::At(world.Profile(member), {"guild"}));
            has = server::Number(server::At(world.Common(), {"guilds", std::to_string(guild), "members",
                                                             std::to_string(member), role})) == 1;
        });
        return has;
    }
    // Returns 0 for somebody without a guild, which is how the tests recognise a kicked or
    // rejected player.
    std::int64_t GuildOf(std::int64_t person) {
        std::int64_t guild = 0;
        server.With([&](server::World& world) {
            guild = server::Number(server::At(world.Profile(person), {"guild"}));
        });
        return guild;
    }
};

class GuildLifeTest : public GuildPageTest {
protected:
    // Some updates below spell out 11 and 1005 in their JSON, so those strings have to change
    // together with these constants.
    static constexpr std::int64_t CHLOE = 1005, BEATRIZ = 1006, HAZEL = 1501, PETRA = 1503;
    static constexpr std::int64_t NIGHT_OWLS = 11, KETTLE_BRIGADE = 18;

    GuildLifeTest() {
        Start();
        EnterHome();
    }

    // Rank 0 is a plain member, 1 may handle applications and kick members, and 2 leads the guild;
    // the table in EachRankSeesOnlyTheButtonsItMayUse lists the buttons for each. The client
    // learns of the new rank through an update, so wait for its effect before relying on it.
    void SetRank(int rank) { Happen("promote", rank); }

    /// Returns the names of the visible buttons in order, separated by spaces.
    std::string ButtonsOn(const engine::Node& part) {
        std::string names;
        for (const auto* const button : part.GetAllInChildren<framework::VorlithButton>())
            names += (names.empty() ? "" : " ") + button->Owner().Name();
        return names;
    }
    // Returns the entries as ButtonsOn lists them, such as "Promote HandOver Kick", or an empty
    // string if the player can't manage this member. The row must turn up first, so asking for
    // somebody outside the guild runs into the wait.
    std::string MenuOf(const std::string& member) {
        Until([&] { return FindRow(member) != nullptr; });
        engine::Node& row = *FindRow(member);
        std::string buttons;
        // Updates of the guild close the menu again.
        const auto isOpen = [&] {
            if (row.Find("Manage/Open")->IsActive()) driver->Tap(*row.Find("Manage/Open"));
            driver->Wait(0.2f);
            buttons = ButtonsOn(*row.Find("Menu"));
            // An empty menu counts as the answer only if the row has no active Manage part.
            // Otherwise the menu is just closed, and the next poll opens it again.
            return !buttons.empty() || !row.Find("Manage")->IsActive();
        };
        Until(isOpen);
        return buttons;
    }
};

// One long run, in which each part builds on the one before: the tour must be over before the page
// can be used, and the player hands over the guild before moving to another one.
TEST_F(GuildLifeTest, GuildMasterManagesMembersThenHandsOverAndLeaves) {
    // Two applications are waiting at the start. The first in the list is Hazel's, who is accepted
    // below, and the other is Petra's, who is rejected.
    WaitFor("BottomMenu/Guild/New/Badge");
    EXPECT_EQ(driver->Text("BottomMenu/Guild/New/Badge"), "2");
    SetRank(2);
    OpenGuild();
    // The tour opens by itself, but only once. It still highlights the same button after the size of the
    // screen has changed.
    WaitFor("Texts/Lead");
    driver->Get<engine::Display>().Resize(960, 1280);
    driver->Step();
    EXPECT_NEAR(driver->Find("GuildMasterTips/Cutout").WorldBounds().Center().x,
                driver->Find("Ways/Lead").WorldBounds().Center().x, 1);
    // The same area is tapped for each step, so waiting for the text first proves the order of the
    // steps and keeps a tap from counting for the wrong one.
    for (const char* const step : {"Texts/Lead", "Texts/Members", "Texts/Move"}) {
        WaitFor(step);
        driver->Tap("GuildMasterTips/Tap");
    }
    driver->Wait(0.5f);
    EXPECT_TRUE(GameServices::LocalData()->seenGuildMasterTips.Get());

    driver->Tap("Ways/Lead");
    TapWhenThere("Lead/Applications");
    WaitFor("GuildApplications");
    driver->Tap(*driver->FindAll("Application/Accept").at(0));
    Until([this] { return GuildOf(HAZEL) == NIGHT_OWLS; });
    const auto isListUpdated = [this] {
        auto& panel = driver->Find("Panels/GuildApplications");
        return panel.GetAllInChildren<GuildApplicationSlot>(true).size() == 1;
    };
    // The server knows of Hazel's acceptance before the list does. While her row is still there,
    // the tap on Application/Reject could hit it instead of Petra's.
    Until(isListUpdated);
    driver->Tap("Application/Reject");
    WaitFor("Nobody is waiting at the door.");
    EXPECT_EQ(GuildOf(PETRA), 0);
    driver->Tap("GuildApplications/Window/Close");
    driver->Wait(0.5f);
    driver->Tap("Ways/Lead");

    // The path of an entry includes the role it is for: Promote is found under OfMember, and
    // Demote under OfDeputy once the promotion has reached the client.
    Decide("Chloé", "OfMember/Promote");
    Until([this] { return HasRole("deputy", CHLOE); });
    Decide("Chloé", "OfDeputy/Demote");
    Until([this] { return !HasRole("deputy", CHLOE); });
    Decide("Beatriz", "OfMember/Kick");
    Until([this] { return GuildOf(BEATRIZ) == 0; });
    Until([this] { return !FindRow("Beatriz"); });

    // Handing over changes two members at once, so the wait covers both: Mira must have become
    // guild master, and the player must have stopped being one.
    Decide("Mira", "OfMember/HandOver");
    Until([this] { return HasRole("gm", MIRA) && !HasRole("gm", WREN); });
    Until([this] { return !driver->Sees("Ways/Lead"); });

    driver->Tap("Ways/Move");
    WaitFor("Kettle Brigade");
    // Takes the first guild that can be joined directly. The check of the player's guild below
    // expects this to be Kettle Brigade, so the order of the suggestions matters here.
    driver->Tap(*driver->FindAll("Guilds/Guild/Numbers/Ways/In/Join").at(0));
    TapWhenThere("Answer/Join");
    Until([this] { return GuildOf(WREN) == KETTLE_BRIGADE; });
    WaitFor("PlayerName");
    OpenGuild();
    WaitFor("Kettle Brigade");
}

TEST_F(GuildLifeTest, EachRankSeesOnlyTheButtonsItMayUse) {
    // The strings are compared with the results of ButtonsOn, so names must be in the order on the
    // screen, and an empty string means no buttons. Mira's column differs from the deputy's at
    // rank 2, because the player then leads the guild and she is a plain member.
    constexpr struct {
        int rank;
        const char* page;
        const char* lead;
        const char* onMember;
        const char* onDeputy;
        const char* onMira;
    } CASES[] = {
        {0, "Move", "", "", "", ""},
        {1, "Lead Move", "Applications", "Kick", "", ""},
        {2, "Lead Move", "Applications Details Banner", "Promote HandOver Kick", "Demote HandOver Kick",
         "Promote HandOver Kick"},
    };
    // Without this, the tour for new guild masters would open at rank 2 and get in the way of the
    // taps.
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    for (const auto& [rank, page, lead, onMember, onDeputy, onMira] : CASES) {
        SCOPED_TRACE(rank);
        SetRank(rank);
        OpenGuild();
        // The update with the new rank may arrive after the page has opened.
        engine::Node& ways = driver->Find("Panels/Guild/Content/About/Ways");
        // Ranks 1 and 2 show the same "Lead Move" on the page, so these buttons alone can't prove
        // that the update has arrived. Alex's menu can: it is empty for rank 1 and "Demote
        // HandOver Kick" for rank 2.
        Until([&] { return ButtonsOn(ways) == page && MenuOf("Alex") == onDeputy; });
        // At rank 0 the string is empty, and there is no Ways/Lead to tap.
        if (*lead) {
            driver->Tap("Ways/Lead");
            WaitFor("Lead/Applications");
            EXPECT_EQ(ButtonsOn(driver->Find("Content/Lead")), lead);
            driver->Tap("Ways/Lead");
            driver->Wait(0.2f);
        }
        EXPECT_EQ(MenuOf("Chloé"), onMember);
        EXPECT_EQ(MenuOf("Mira"), onMira) << "Mira leads the guild unless the player does";
        // The player's own row offers no menu at any rank.
        EXPECT_EQ(MenuOf("Wren"), "");
        driver->Tap("BottomMenu/Home");
        WaitFor("PlayerName");
    }
}

TEST_F(GuildLifeTest, MenuOfTheLowestVisibleMemberOpensWithinTheView) {
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    SetRank(2);
    OpenGuild();
    Until([this] { return driver->Sees("Manage/Open"); });
    driver->Wait(0.5f);
    // A button can exist in the list and still be covered or outside the view. It counts as
    // reachable only if nothing stands in the way of a tap on its middle.
    const auto isInReach = [](const engine::Node* node) {
        return engine::FindObstacle(*node, engine::MiddleOnScreen(*node), engine::TouchKind::Tap).empty();
    };
    const std::vector<engine::Node*> buttons = driver->FindAll("Manage/Open");
    // Searches from the end of the list, so the first hit is the last row that can really be
    // tapped.
    const auto lowest = std::ranges::find_if(buttons.rbegin(), buttons.rend(), isInReach);
    // An assertion that ends the test, because the iterator is dereferenced in the next line.
    ASSERT_NE(lowest, buttons.rend());
    driver->TapAt(engine::MiddleOnScreen(**lowest));
    driver->Wait(0.5f);
    // Kick is the last entry of the menu, so it would be cut off first if the menu opened beyond
    // the edge. The row found above has to be a plain member's for this path to match.
    EXPECT_TRUE(isInReach(&driver->Find("OfMember/Kick")));
}

TEST_F(GuildLifeTest, LosingTheRankClosesThePanelsForLeaders) {
    // No SetRank is needed here, because the player starts with a rank that already shows
    // Ways/Lead.
    OpenGuild();
    driver->Tap("Ways/Lead");
    TapWhenThere("Lead/Applications");
    WaitFor("Panels/GuildApplications");
    SetRank(0);
    Until([this] { return !driver->Sees("Ways/Lead"); });
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Panels/GuildApplications"));
    EXPECT_FALSE(driver->Sees("Lead/Applications"));
}

TEST_F(GuildLifeTest, NewApplicantsAreShownWithTheirNames) {
    Happen("apply");
    OpenGuild();
    driver->Tap("Ways/Lead");
    TapWhenThere("Lead/Applications");
    // Two applications from the start and the new one make three. The names are read half a second
    // later, since they may arrive after the rows.
    Until([this] { return driver->FindAll("Application/Accept").size() == 3; });
    driver->Wait(0.5f);
    for (const engine::Node* const name : driver->FindAll("Application/Name"))
        EXPECT_NE(name->Get<engine::Label>()->Text(), "");
}

TEST_F(GuildLifeTest, RejectedApplicationsStayHiddenWhileRequestsArePending) {
    SetRank(2);
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    OpenGuild();
    driver->Tap("Ways/Lead");
    TapWhenThere("Lead/Applications");
    Until([this] { return driver->FindAll("Application/Reject").size() == 2; });
    driver->Wait(0.5f);
    const auto holdAnswer = [this] {
        server.OverrideResponse("logged/guild/applicationhandle", {.isHeld = true});
    };
    holdAnswer();
    const auto waitForRequest = [this](std::size_t number) {
        Until([=, this] { return Sent("logged/guild/applicationhandle") == number; });
    };
    // Both rows are rejected before any answer arrives. The client sends the requests one after
    // the other, so the count stays at 1 while the first answer is held.
    for (engine::Node* const button : driver->FindAll("Application/Reject")) driver->Tap(*button);
    waitForRequest(1);
    // Releases the first answer and holds the next one straight away. Without the second hold, the
    // other rejection would be answered too, and the last check would no longer cover a pending
    // request.
    server.RespondNormally();
    holdAnswer();
    waitForRequest(2);
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Application/Reject"));
}

TEST_F(GuildLifeTest, NewApplicationMayReuseTheIdOfARejectedOne) {
    const auto& applications = GameServices::Data()->guildApplicationList;
    OpenGuild();
    driver->Tap("Ways/Lead");
    TapWhenThere("Lead/Applications");
    const auto countRows = [this] { return driver->FindAll("Application/Reject").size(); };
    Until([&] { return countRows() == 2; });
    driver->Wait(0.5f);
    const std::int64_t id = applications->GetOpen().at(0)->id;
    driver->Tap(*driver->FindAll("Application/Reject").at(0));
    // The row must be gone from the screen and the application from the client's data. Together
    // with UntilAnswered, this makes sure that the rejection is over before its id comes back.
    Until([&] { return countRows() == 1 && !applications->Get(id); });
    UntilAnswered();
    server.With([id](server::World& world) {
        world.Change(server::Nested({"guild_applications", std::to_string(id)},
                                    server::Json::Object({{"p", HAZEL}, {"g", NIGHT_OWLS}})),
                     server::World::GuildMates(NIGHT_OWLS));
    });
    // The second row appears only if the client no longer hides the id it has just rejected.
    Until([&] { return countRows() == 2; });
}

TEST_F(GuildLifeTest, MembersAreRequestedAgainIfAnUpdateLeavesNoGuildMaster) {
    SetRank(2);
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    OpenGuild();
    // The server still carries out the promotion, as HasRole shows below, but the client hears
    // nothing. The test then sends the status and the update by hand, in this order.
    server.OverrideResponse("logged/guild/makedeputy", {.isSilent = true});
    Decide("Chloé", "OfMember/Promote");
    Until([this] { return HasRole("deputy", CHLOE); });
    EXPECT_FALSE(driver->Sees("Ways/Lead"));
    SendStatus(server, "logged/guild/makedeputy");
    // This update names only Chloé and says nothing about a guild master. Ways/Lead must come back
    // nevertheless.
    SimulateUpdate(R"({"guilds": {"11": {"members": {"1005": {"deputy": 1}}}}})");
    WaitFor("Ways/Lead");
}

TEST_F(GuildLifeTest, TourForNewGuildMastersOpensTheListOfMembers) {
    OpenGuild();
    // Leaves the list of members, so that the tour has to bring it back. The flag for the tour
    // stays unset on purpose.
    driver->Tap("Tabs/Achievements");
    driver->Wait(0.2f);
    SetRank(2);
    WaitFor("Texts/Lead");
    EXPECT_TRUE(FindRow("Mira"));
}

TEST_F(GuildLifeTest, WidestNameOfALostGuildFitsOnTheScreen) {
    // Parentheses are needed: with braces, this would be a string of two characters instead of
    // twenty.
    const std::string name(20, 'W');
    server.With([&name](server::World& world) {
        // The guild is renamed before the player is kicked, so that the farewell shows the long
        // name.
        world.Change(server::Nested({"guilds", "11", "n"}, name), server::World::Everybody);
        world.Happen("kick", *world.FindPlayer(WREN));
    });
    Until([&] { return driver->Sees("Lost/Guild") && driver->Text("Lost/Guild") == name; });
    driver->Wait(0.5f);
    driver->SavePicture(testing::TempDir() + "kicked_wide.png");
    // Comparing with an empty list makes a failure print the flaws themselves.
    EXPECT_EQ(engine::FindFlaws(driver->Find("Farewell/Lost")), std::vector<std::string>());
}

TEST_F(GuildLifeTest, HallOfFameShowsDataThatArrivedWhileItWasClosed) {
    OpenGuild();
    // The history must be in the client's data while its tab is still closed. The root of the
    // histories can be null until then, hence the check before Get.
    Until([] {
        const auto* const histories = GameServices::Data(&game::model::Root::guildsHistory);
        return histories && histories->Get(NIGHT_OWLS);
    });
    UntilAnswered();
    driver->Wait(0.2f);
    driver->Tap("Tabs/Achievements");
    driver->Wait(0.2f);
    EXPECT_TRUE(driver->Sees("Season 4"));
    EXPECT_TRUE(driver->Sees("Old Tom"));
}

TEST_F(GuildLifeTest, HallOfFameShowsDataThatArrivesAfterTheResponse) {
    server.OverrideResponse("logged/guild/gethistory", {.isSilent = true});
    OpenGuild();
    driver->Tap("Tabs/Achievements");
    Until([this] { return Sent("logged/guild/gethistory") > 0; });
    SendStatus(server, "logged/guild/gethistory");
    // The status alone brings no trophies. The client must not claim at once that there are none,
    // does so after a while, and still has to replace that message when the data arrives late.
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("NoTrophies"));
    WaitFor("NoTrophies");
    SimulateUpdate(R"({"guild_history": {"11": {"trophies": [{"s": 4, "d": 2}]}}})");
    WaitFor("Season 4");
}

TEST_F(GuildLifeTest, AcceptedApplicationLeadsToTheHomeScreen) {
    Happen("kick");
    TapWhenThere("GuildKicked/Content/Search");
    SearchFor("foxes", "Iron Foxes");
    driver->Tap("Guilds/Guild/Numbers/Ways/In/Closed/Apply");
    WaitFor("Your request is with the guild.\nIf they accept, you're in!");
    // Settles the application on the server. The player is then taken to the home screen as a
    // member of the new guild, without another tap.
    Happen("settle");
    WaitFor("PlayerName");
    EXPECT_EQ(GuildNameOf(MyGuildId()), "Iron Foxes");
}

/// Three players take turns on one device.
class GuildStoryTest : public GuildPageTest {
protected:
    static constexpr const char* GUILD = "Owls of Dawn";

    GuildStoryTest() : GuildPageTest(0) {
        // Make Mira a player before she is invited. Otherwise she wouldn't receive the invitation.
        server.With([](server::World& world) { world.Enter(MIRA); });
    }

    // Starts the game again and logs in on the same server, so whatever earlier players did is
    // still there.
    void PlayAs(std::int64_t id) {
        Start();
        server.With([id](server::World& world) { LogIn(world, world.Enter(id)); });
    }
    void PlayAtHomeAs(std::int64_t id) {
        PlayAs(id);
        EnterHome();
        // Set anew for each player, so that neither founding a guild nor taking one over opens the
        // tour above the page.
        GameServices::LocalData()->seenGuildMasterTips.Set(true);
    }

    /// Waits until the game has restarted in another guild.
    void WaitForRestart() {
        // The main panel of the old session may still be showing, so waiting for it alone could
        // end too early. The loading panel proves that the restart has begun.
        Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Loading); });
        WaitFor("Panels/Main");
    }

    // Works only for guilds that can be joined directly, because the others offer Apply instead of
    // Join.
    void MoveTo(const std::string& guild) {
        SearchFor(guild, "Guilds/Guild");
        driver->Tap("Guilds/Guild/Numbers/Ways/In/Join");
        TapWhenThere("Answer/Join");
        WaitForRestart();
    }

    void FoundGuild() {
        driver->Tap("BottomMenu/Guilds");
        TapWhenThere("GuildSearch/Content/Found/Create");
        WaitFor("GuildBannerCreate");
        driver->Tap(driver->Find("Sheet/Choices/Content").Child(4));
        driver->Tap("Sheet/Next");
        TapWhenThere("GuildCreate/Content/Name");
        driver->Type(GUILD);
        driver->Tap("GuildCreate/Content/Next");
        WaitForRestart();
        EXPECT_EQ(GuildNameOf(MyGuildId()), GUILD);
    }
    /// Makes players apply to the guild from now on, and changes its banner.
    void ChangeGuild() {
        OpenGuild();
        driver->Tap("Ways/Lead");
        TapWhenThere("Lead/Changes/Details");
        TapWhenThere("GuildEdit/Content/Kind/Open");
        // The newcomer later taps In/Closed/Apply, which is there only because of this choice.
        TapWhenThere("Must apply");
        driver->Tap("GuildEdit/Content/Next");
        Until([this] { return !driver->Sees("GuildEdit"); });
        driver->Wait(0.5f);
        driver->Tap("Ways/Lead");
        TapWhenThere("Lead/Changes/Banner");
        WaitFor("GuildBannerEdit");
        // A different choice from the 4 taken when founding, so the change can be told from the
        // old banner. The index of the child is expected to come back as the first number of the
        // banner's data.
        driver->Tap(driver->Find("Sheet/Choices/Content").Child(7));
        driver->Tap("Sheet/Next");
        driver->Wait(0.6f);
        EXPECT_EQ(game::model::GuildBannerLookExtension::GetRawData(FindGuild(MyGuildId())->banner.get())[0],
                  7);
    }
    void InviteMira() {
        driver->Tap("BottomMenu/Guilds");
        SearchFor("night", "Night Owls");
        driver->TapAt(engine::MiddleOnScreen(driver->Find("Guilds/Guild/Banner")));
        WaitFor("GuildPreview");
        // Mira has to be first in the list, because the next tap takes the first avatar.
        Until([this] { return driver->Sees("1. Mira"); });
        driver->Tap(
            *driver->FindAll("GuildPreview/Content/Pages/Members/Content/Member/UserAvatar/Tap").at(0));
        TapWhenThere("HeroPreview/Window/Content/Buttons/Invite");
        WaitFor("Your invitation is on its way.");
    }
};

TEST_F(GuildStoryTest, GuildGrowsAndContinuesWithoutItsFounder) {
    PlayAtHomeAs(WREN);
    FoundGuild();
    ChangeGuild();
    InviteMira();

    // Without any stored data, the game starts as on a newcomer's device.
    Stop();
    // Only the device forgets. The server keeps its world, so the newcomer can find the guild that
    // was founded before.
    std::filesystem::remove_all(folder.path / "data");
    Start();
    for (const char* const answer : {"Agree and play", "Play as a guest"}) TapWhenThere(answer);
    SearchFor("dawn", GUILD);
    driver->Tap("Guilds/Guild/Numbers/Ways/In/Closed/Apply");
    WaitFor("Your request is with the guild.\nIf they accept, you're in!");
    // Remembered for later, when this player returns after two others have used the device.
    const std::int64_t newcomer = MyId();

    PlayAtHomeAs(MIRA);
    driver->Tap("BottomMenu/Guilds");
    TapWhenThere("Invitation/Accept");
    TapWhenThere("Answer/Join");
    WaitForRestart();
    EXPECT_EQ(GuildNameOf(MyGuildId()), GUILD);

    PlayAtHomeAs(WREN);
    OpenGuild();
    driver->Tap("Ways/Lead");
    TapWhenThere("Lead/Applications");
    TapWhenThere("Application/Accept");
    // Equal ids can't both be 0 here, because the player on the device is still in the guild.
    Until([&] { return GuildOf(newcomer) == GuildOf(WREN); });
    driver->Tap("GuildApplications/Window/Close");
    driver->Wait(0.5f);
    Decide("Mira", "OfMember/Promote");
    Until([this] { return HasRole("deputy", MIRA); });
    Decide("Mira", "OfDeputy/Demote");
    Until([this] { return !HasRole("deputy", MIRA); });
    Decide("Mira", "OfMember/HandOver");
    Until([this] { return HasRole("gm", MIRA); });
    driver->Tap("Ways/Move");
    MoveTo("Kettle Brigade");
    EXPECT_EQ(GuildNameOf(MyGuildId()), "Kettle Brigade");

    PlayAtHomeAs(MIRA);
    OpenGuild();
    Decide("Newcomer 1", "OfMember/Kick");
    Until([&] { return GuildOf(newcomer) == 0; });

    // PlayAs and not PlayAtHomeAs, because a kicked player is met by the farewell instead of the
    // home screen.
    PlayAs(newcomer);
    WaitFor("GuildKicked");
    WaitFor(GUILD);
    driver->Tap("GuildKicked/Content/Search");
    MoveTo("Ropewalk Rovers");
    EXPECT_EQ(GuildNameOf(MyGuildId()), "Ropewalk Rovers");
}

}  // namespace
}  // namespace client
