/*
 * Covers the ways by which a player gets into a guild: recommendations, invitations, applications,
 * and joining from a panel. The fixture starts the game and enters the home screen in its
 * constructor, so each test begins there and either sends an update or changes the server's world.
 * Server answers are held or replaced with errors to make short states, such as a pending request,
 * last long enough to be checked.
 */
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/core/PopupOpenerManager.h"
#include "client/heroes/HeroRenderer.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

constexpr const char* NOTE = "List/GuildsForYou";

class WaysIntoGuildsTest : public GameOnDevice {
protected:
    WaysIntoGuildsTest() {
        Start();
        EnterHome();
    }

    // Takes the panel's name below "Panels/", so the panel must be open. Each flaw is added as a
    // failure of its own without ending the test, so one run lists them all.
    void Check(const std::string& panel) {
        driver->SavePicture(testing::TempDir() + "ways_" + panel + ".png");
        for (const std::string& flaw : engine::FindFlaws(driver->Find("Panels/" + panel)))
            ADD_FAILURE() << flaw;
    }
    // Sends an update with invitations numbered from 90 to guilds numbered from 13: Invite(2,
    // false) gives 90 for guild 13 and 91 for guild 14. Another call starts from the same numbers,
    // so Invite(5, true) sends 90 and 91 again, now as automatic ones.
    void Invite(int count, bool isAuto) {
        std::string list;
        for (int i = 0; i < count; ++i)
            list += (i ? ", " : "") + std::string(R"({"invitation_id": )") + std::to_string(90 + i) +
                    R"(, "from_user": {"id": 0}, "to_guild": {"id": )" + std::to_string(13 + i) +
                    R"(}, "is_auto": )" + (isAuto ? "1}" : "0}");
        SimulateUpdate(R"({"invitation_list": [)" + list + "]}");
        driver->Wait(0.1f);
    }
    std::ptrdiff_t Reports() { return Sent("logged/guild/joinpopupstatus"); }
};

TEST_F(WaysIntoGuildsTest, RecommendedGuildsHaveAButtonAndOpenOnceAfterAPurchase) {
    Invite(2, false);
    EXPECT_TRUE(driver->FindAll(NOTE).empty()) << "invitations from players aren't recommendations";
    Invite(5, true);
    driver->Find(NOTE);
    EXPECT_EQ(driver->FindAll("GuildsForYou/New").size(), 1u);
    PanelsManager::Show(PanelType::GuildRecommendation);
    WaitFor("GuildRecommendation");
    // Five automatic invitations are pending, but the panel offers three guilds.
    EXPECT_EQ(driver->FindAll("GuildRecommendation/Window/Content/Guild").size(), 3u);
    Check("GuildRecommendation");
    driver->Tap("GuildRecommendation/Window/Close");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->FindAll("GuildsForYou/New").empty());
    Until([this] { return Reports() == 1; });

    // This time the popup opener has to show the panel by itself. After the panel is closed, the
    // opener gets a full second in which a second opening would show up.
    GameServices::LocalData()->showGuildRecommendationPanel = true;
    driver->Find<PopupOpenerManager>("Panels/Main").StartOpening();
    WaitFor("GuildRecommendation");
    driver->Tap("GuildRecommendation/Window/Close");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("GuildRecommendation")) << "the panel opens by itself only once";
    // The count includes the report from the first showing, so this one must raise it to 2.
    Until([this] { return Reports() == 2; });
}

TEST_F(WaysIntoGuildsTest, PreviewOffersInvitedPlayersOnlyTheInvitation) {
    // The one invitation is for guild 13, the guild previewed below.
    Invite(1, false);
    server.OverrideResponse("", {.isHeld = true, .times = server::GameServer::ALWAYS});
    PanelsManager::Show(PanelType::GuildPreview,
                        GuildPreviewPanelConfig{.guildId = 13, .showJoinButton = true});
    WaitFor("Entrance/Invited");
    EXPECT_FALSE(driver->Sees("Entrance/Join"));
    server.RespondNormally();
}

TEST_F(WaysIntoGuildsTest, PreviewWarnsApplicantsThatTheyWillLeaveTheirGuild) {
    PanelsManager::Show(PanelType::GuildPreview,
                        GuildPreviewPanelConfig{.guildId = 12, .showJoinButton = true});
    WaitFor("Entrance/Leaves");
    Check("GuildPreview");
    // Holding the answer keeps the application pending, and during that time the warning must be
    // hidden. Once the server responds normally, both the button and the warning must be back.
    constexpr const char* APPLY = "logged/guild/applicationcreate";
    server.OverrideResponse(APPLY, {.isHeld = true, .error = "The door is stuck."});
    driver->Tap("Entrance/Apply");
    EXPECT_FALSE(driver->Sees("Entrance/Leaves"));
    Until([this] { return Sent(APPLY) == 1; });
    server.RespondNormally();
    WaitFor("Entrance/Apply");
    EXPECT_TRUE(driver->Sees("Entrance/Leaves"));
}

TEST_F(WaysIntoGuildsTest, PlayerCanChooseAgainIfJoiningIsRefused) {
    PanelsManager::Show(PanelType::ChooseGuildPanel);
    WaitFor("ChooseGuildByBanner/Content/First");
    Check("ChooseGuildByBanner");
    // The error applies to one request: the second tap below succeeds although nothing resets the
    // server in between.
    server.OverrideResponse("logged/guild/join", {.error = "Somebody was faster."});
    const std::int64_t former = MyGuildId();
    driver->Tap("ChooseGuildByBanner/Content/Second");
    WaitFor("Somebody was faster.");
    EXPECT_EQ(MyGuildId(), former);
    driver->Wait(3);
    driver->Tap("ChooseGuildByBanner/Content/Second");
    // Zero is ruled out too, so a moment without any guild doesn't pass for having joined one.
    Until([former] { return MyGuildId() != former && MyGuildId() != 0; });
}

TEST_F(WaysIntoGuildsTest, HeroRunsToTheGuildAndStandsWhileTheRequestIsPending) {
    server.OverrideResponse("logged/guild/join", {.isHeld = true});
    PanelsManager::Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = 13});
    WaitFor("Answer/Join");
    // Looks the renderer up anew and reads its animation state. The state before the tap serves as
    // the reference, so the test needs no names of animations.
    const auto move = [this] { return driver->Find<HeroRenderer>("GuildJoin").Animator()->CurrentState(); };
    const engine::NameHash standing = move();
    driver->Tap("Answer/Join");
    driver->Wait(0.5f);
    EXPECT_NE(move(), standing);
    // The request goes out after the run has begun. As its answer is held, the return to the first
    // state can't be a result of the answer.
    Until([this] { return Sent("logged/guild/join") > 0; });
    driver->Wait(0.5f);
    EXPECT_EQ(move(), standing);
    server.RespondNormally();
}

TEST_F(WaysIntoGuildsTest, JoinPanelBlocksARecentlyLeftGuildUntilTheTimeIsUp) {
    // The player left a week less 300 seconds ago, so the guild stays blocked for another 300
    // seconds.
    constexpr std::int64_t WEEK = 604800, LEFT = 300;
    constexpr int GUILD = 13;
    PanelsManager::Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = GUILD});
    WaitFor("Answer/Join");
    // The change is made on the server while the panel is open, so the panel has to switch to the
    // blocked state without being shown again.
    server.With([](server::World& world) {
        const server::Json left = server::Json::Object({{"id", GUILD}, {"ts", world.Now() - WEEK + LEFT}});
        world.Change(*world.FindPlayer(WREN),
                     server::Json::Object({{"guilds_left", server::Json::List({left})}}));
    });
    WaitFor("Answer/Blocked");
    UntilAnswered();
    // The server's clock and the game's are moved separately, both by 301 seconds, which is one
    // second past the end of the block.
    server.With([](server::World& world) { world.Advance(LEFT + 1); });
    driver->Step(1, LEFT + 1);
    WaitFor("Answer/Join");
}

}  // namespace
}  // namespace client
