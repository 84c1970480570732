/*
 * Drives the running game through the hero preview and checks who is offered a guild invitation,
 * which alerts follow a tap, and that the layout has no flaws. Open() has to come first; after it
 * a panel is opened by Show() or by a tap, and WaitForHero() holds the test until the expected
 * name is there. The test server is the second half of each scenario: it counts requests, holds
 * back or fails a response, and has its world changed while the panel is open.
 */
#include "client/core/GuildLookup.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/heroes/HeroRenderer.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

constexpr std::int64_t ZOE = 1101;
constexpr const char* INVITE = "logged/player/invitetoguild";

class HeroPreviewTest : public GameOnDevice {
protected:
    HeroPreviewTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    void Open() {
        Start();
        Until([this] { return driver->Sees("PlayerName"); });
        driver->Wait(0.6f);
    }
    void Show(std::int64_t id, const std::string& name, Where where = Where::current()) {
        // Start counting from zero, so that a later Sent() covers only what was requested since
        // this panel was opened.
        server.ForgetRequests();
        PanelsManager::Show(PanelType::HeroPreview, HeroPreviewPanelConfig{id});
        WaitForHero(name, where);
    }
    void WaitForHero(const std::string& name, Where where = Where::current()) {
        // The panel alone is not enough, because its name may be filled in later. Sees() comes
        // first so that the text is looked up only once the panel exists.
        const auto isShown = [&] {
            return driver->Sees("HeroPreview") && driver->Text("HeroPreview/Window/Content/Name") == name;
        };
        Until(isShown, where, name);
        driver->Wait(0.4f);
    }
    void Close() {
        driver->Tap("HeroPreview/Window/Close");
        Until([this] { return !driver->Sees("HeroPreview"); });
    }
    bool OffersInvitation() { return driver->Sees("Buttons/Invite"); }
    /// Waits for the next alert and returns its text.
    std::string Alert() {
        Until([this] { return driver->Sees("Messages/Alert"); });
        const std::string text = driver->Text("Messages/Alert");
        // Wait until the alert is gone, or the next call could return this one again.
        Until([this] { return !driver->Sees("Messages/Alert"); }, 0.05f);
        return text;
    }
    void Check(const std::string& name) {
        Until([this] { return !driver->Find<HeroRenderer>("Stage/Hero").IsLoading(); });
        driver->Wait(0.2f);
        driver->SavePicture(testing::TempDir() + "hero-preview-" + name + ".png");
        EXPECT_EQ(engine::FindFlaws(driver->Find("Panels/HeroPreview")), std::vector<std::string>());
    }
};

TEST_F(HeroPreviewTest, PlayersOfOtherGuildsCanBeInvited) {
    Open();
    Show(ZOE, "Zoë Lindqvist");
    EXPECT_TRUE(OffersInvitation());
    Check("stranger");

    // While the response is held, the test can see that the button disappears at once and not only
    // after the server's answer.
    server.OverrideResponse(INVITE, {.isHeld = true, .error = "out of order"});
    driver->Tap("Buttons/Invite");
    EXPECT_FALSE(OffersInvitation());
    Until([this] { return Sent(INVITE) == 1; });
    server.RespondNormally();
    Until([this] { return OffersInvitation(); });
    // Use up the alert about the failure; otherwise the next Alert() would return it instead of
    // the confirmation.
    Alert();

    driver->Tap("Buttons/Invite");
    EXPECT_EQ(Alert(), "Your invitation is on its way.");
    EXPECT_EQ(Sent(INVITE), 2u);
    EXPECT_FALSE(OffersInvitation());
    Close();

    // Zoë joins the player's guild while the player looks at her profile.
    Show(ZOE, "Zoë Lindqvist");
    server.With([](server::World& world) {
        world.Change(world.Enter(ZOE), server::Json::Parse(R"({"player": {"guild": 11}})"));
    });
    driver->Tap("Buttons/Invite");
    EXPECT_EQ(Alert(), "Already in your guild.");
}

TEST_F(HeroPreviewTest, GuildMatesAndThePlayerCannotBeInvited) {
    screen = {1080, 2340};
    Open();
    PanelsManager::Show(PanelType::GuildRankingPositionChangedPanel,
                        GuildRankingPositionChangedPanelConfig{3, 1});
    Until([this] { return driver->Sees("2. Mira"); });
    driver->Wait(2);
    // Start from the label with Alex's rank and name and go through its parent, so that the tapped
    // avatar belongs to the same row.
    driver->Tap(*driver->Find("3. Alex").Parent()->Find("Avatar/Tap"));
    WaitForHero("Alex");
    EXPECT_FALSE(OffersInvitation());
    Until([this] { return driver->Text("HeroPreview/Window/Content/Guild") == "Night Owls"; });
    Check("mate");
    Close();

    Show(WREN, "Wren");
    EXPECT_FALSE(OffersInvitation());
    EXPECT_EQ(Sent("logged/player/getprofile"), 0u);
    Check("own");
    Close();

    // The client must not know this guild beforehand, or seeing a guild name below would prove
    // nothing about guilds missing from its data.
    ASSERT_FALSE(FindGuild(18));
    PanelsManager::Show(PanelType::HeroPreview, HeroPreviewPanelConfig{18001});
    Until([this] { return driver->Sees("Kettle Brigade"); });
    Close();

    GameServices::LocalData()->preferredLanguage.Set("de");
    Show(ZOE, "Zoë Lindqvist");
    Check("german");
}

}  // namespace
}  // namespace client
