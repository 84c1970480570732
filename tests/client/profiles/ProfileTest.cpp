/*
 * Checks the player's own profile and the history of heroes: a message being written survives an
 * update, totals and seasons appear, history that comes late is still shown, and both panels fit
 * on two screens in three languages. What the client sends is read back from the test server. A
 * panel can be open before its data has arrived, so the tests wait for content before they compare
 * the rest.
 */
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/profiles/HeroBackpackBehaviour.h"
#include "framework/core/Format.h"
#include "tests/client/SentRequests.h"
#include "tests/client/account/AccountFixture.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

class ProfileTest : public AccountFixture {
protected:
    // Expects the panel to be open already. Each flaw is a failure of its own and doesn't stop the
    // test, so one run reports all combinations. Language and height are part of the name, as in
    // "Hero_de_2340", to keep pictures from overwriting each other.
    void Check(PanelType panel) {
        driver->Wait(0.5f);
        const std::string name =
            framework::SafeFormat("{0}_{1}_{2}", engine::EnumName(panel),
                                  GameServices::LocalData()->preferredLanguage.Get(), screen.y);
        for (const std::string& flaw :
             engine::FindFlaws(PanelsManager::GetShowedPanel<GamePanel>(panel)->Owner()))
            ADD_FAILURE() << name << ": " << flaw;
        driver->SavePicture(testing::TempDir() + name + ".png");
    }
    // Looks only at the latest request. The result is empty as long as nothing was sent, so
    // callers can poll it with Until().
    std::string SentMessage() {
        const auto requests = SentRequests(server, "logged/player/setinfo");
        return requests.empty() ? "" : server::Text(server::At(requests.back(), {"info"}));
    }
    void ShowHistory(std::int64_t id) {
        PanelsManager::Show(PanelType::HeroHistory, HeroHistoryPanelConfig{.heroId = id});
        WaitFor(PanelType::HeroHistory);
    }
};

TEST_F(ProfileTest, UpdatesDoNotReplaceTheMessageBeingWritten) {
    driver->Tap("BottomMenu/Player");
    WaitFor(PanelType::Hero);
    EXPECT_FALSE(driver->Sees("Player/New/Badge")) << "the profile has been seen";
    EXPECT_EQ(driver->Text("Hero/Content/Who/Name"), "Wren");
    EXPECT_EQ(driver->Text("Hero/Content/Who/Guild"), "Night Owls");
    EXPECT_EQ(driver->Text("Message/View/Text"), "Up late, as always.");

    driver->Tap("Hero/Content/Change");
    driver->Type(" Hoo!");
    // Typing appends to the present message: 19 characters of "Up late, as always." and 5 of "
    // Hoo!" make 24.
    EXPECT_EQ(driver->Text("Message/Length"), "24/70");
    server.With([](server::World& world) {
        world.Change(*world.FindPlayer(WREN), server::Nested({"player", "gems"}, 77));
    });
    // The new number of gems proves that the update has reached the client. Without this wait, the
    // text could be compared before anything had a chance to replace it.
    Until([] { return GameServices::Data(&game::model::Root::player, &game::model::Player::gems) == 77; });
    driver->Wait(0.1f);
    EXPECT_EQ(driver->Text("Message/View/Text"), "Up late, as always. Hoo!");
    driver->PressKey(engine::Key::Return);
    Until([this] { return SentMessage() == "Up late, as always. Hoo!"; });
    EXPECT_FALSE(driver->Sees("Message/Length"));

    // Make sure that the service exists while the profile is open; otherwise the wait for its
    // removal would succeed without testing anything.
    ASSERT_TRUE(GameServices::GetService<HeroBackpackBehaviour>());
    driver->Tap("BottomMenu/Home");
    Until([] { return !GameServices::GetService<HeroBackpackBehaviour>(); });
}

TEST_F(ProfileTest, HistoryShowsTotalsAndEachSeasonByGuild) {
    driver->Tap("BottomMenu/Player");
    WaitFor(PanelType::Hero);
    driver->Tap("Ways/History");
    WaitFor(PanelType::HeroHistory);
    Until([this] { return driver->Sees("Season 6"); });
    EXPECT_EQ(driver->Text("Totals/First/Lines/Value"), "73");
    EXPECT_EQ(driver->Text("Totals/First/Battles/Value"), "21");
    EXPECT_EQ(driver->Text("Totals/First/Seasons/Value"), "1");
    EXPECT_EQ(driver->Text("Totals/Second/Bosses/Value"), "4");
    EXPECT_EQ(driver->Text("Totals/Second/Tanks/Value"), "1");
    EXPECT_EQ(driver->Text("Totals/Second/PlayerTrophies/Value"), "0");
    EXPECT_EQ(driver->FindAll("Seasons/Content/Season").size(), 3u);
    EXPECT_EQ(driver->FindAll("Guilds/Guild").size(), 4u) << "the player was in two guilds in one season";

    const auto leave = [this] {
        driver->Tap("HeroHistory/Back");
        Until([] { return !Shown(PanelType::HeroHistory); });
    };
    leave();
    WaitFor(PanelType::Hero);
    ShowHistory(1002);
    EXPECT_EQ(driver->Text("HeroHistory/Content/Who/Name"), "Mira");
    Until([this] { return driver->Text("Totals/First/Lines/Value") == "281"; });
    leave();
    server.ForgetRequests();
    ShowHistory(0);
    // Give a request or a notice time to appear, because the checks for their absence would pass
    // at once.
    driver->Wait(0.3f);
    EXPECT_EQ(driver->Text("Totals/First/Lines/Value"), "") << "nothing is known about this player";
    EXPECT_FALSE(driver->Sees("HeroHistory/Content/Nothing"));
    EXPECT_EQ(Sent("logged/player/gethistory"), 0u);
}

TEST_F(ProfileTest, HistoryIsShownEvenIfItArrivesAfterTheResponse) {
    // The request gets no answer by itself, so the test sets the order: SendStatus() delivers the
    // response first and SimulateUpdate() the history later.
    server.OverrideResponse("logged/player/gethistory", {.isSilent = true});
    ShowHistory(1002);
    Until([this] { return Sent("logged/player/gethistory") > 0; });
    SendStatus(server, "logged/player/gethistory");
    driver->Wait(0.5f);
    // Half a second after the response the panel still waits for data. Only later does it say that
    // there is nothing, and even then the late history must replace that notice.
    EXPECT_FALSE(driver->Sees("HeroHistory/Content/Nothing"));
    Until([this] { return driver->Sees("HeroHistory/Content/Nothing"); });
    SimulateUpdate(R"({"player_history": {"1002": [{"s": 1, "g": 11, "v": [7, 2, 0, 0, 0, 0]}]}})");
    Until([this] { return driver->Sees("Season 1"); });
}

TEST_F(ProfileTest, FitsOnAllScreensInAllLanguages) {
    for (const int height : {1280, 2340}) {
        screen = {height == 1280 ? 720 : 1080, height};
        for (const char* const language : {"en", "de", "pl"}) {
            GoHome(language);
            Open(PanelType::Hero);
            Check(PanelType::Hero);
            ShowHistory(WREN);
            // Wait for the rows of the seasons, so that the check and the picture cover the filled
            // list. The number is the same as in the test of the totals above.
            Until([this] { return driver->FindAll("Guilds/Guild").size() == 4; });
            Check(PanelType::HeroHistory);
        }
    }
}

}  // namespace
}  // namespace client
