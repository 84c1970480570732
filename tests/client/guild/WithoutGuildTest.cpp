/*
 * Plays a new guest who has no guild yet and checks where the bottom menu leads until one is
 * joined. The constructor answers the two opening questions and waits for the guild choice, so
 * each test starts on that panel. One test then joins by tapping, the other is accepted by the
 * server while another screen is open, and both must end with the same popups on the home screen.
 */
#include "client/core/PeopleLookup.h"
#include "tests/client/PlayerAtHome.h"

namespace client {
namespace {

using enum PanelType;

/// A new player who looks at other screens before choosing a guild.
class WithoutGuildTest : public PlayerAtHome {
protected:
    WithoutGuildTest()
        : PlayerAtHome({.seed = 3, .now = 1'767'225'600, .files = DELIVERY_FOLDER "/server", .guest = 0}) {
        Start();
        for (const char* const answer : {"Agree and play", "Play as a guest"}) {
            Until([&] { return driver->Sees(answer); });
            driver->Wait(0.6f);
            driver->Tap(answer);
        }
        Until([] { return IsTop(ChooseGuildPanelV2); });
        Settle();
    }

    // The front of the list is the topmost panel. The list may be empty, so that is checked before
    // front() is called.
    static bool IsTop(PanelType type) {
        const auto open = GameServices::GetService<PanelsManager>()->CurrentPanels();
        return !open.empty() && open.front() == type && IsShown(type);
    }
    // Waits until the panel is on top, so it suits only buttons whose panel isn't covered by
    // another one at once.
    void GoTo(const char* button, PanelType panel) {
        SCOPED_TRACE(button);
        driver->Tap(std::string("BottomMenu/") + button);
        Until([panel] { return IsTop(panel); });
        Settle();
    }
    void ExpectHomePopups() {
        EXPECT_EQ(WithoutLevels(AnswerAll()), (Panels{"SeasonStartInfo", "DailyRewards", "EventInfo"}));
    }
};

TEST_F(WithoutGuildTest, MenuOpensTheGuildChoiceInsteadOfTheHomeScreen) {
    GoTo("Settings", Settings);
    driver->Tap("Settings/Window/Close");
    Settle();
    // Without a guild, all three buttons lead to the guild choice. Visiting two other screens
    // first makes sure that each tap really has to change the panel.
    for (const char* const back : {"Home", "Guild", "Guilds"}) {
        GoTo("Shop", Shop);
        GoTo("Player", Hero);
        GoTo(back, ChooseGuildPanelV2);
    }
    EXPECT_FALSE(GameServices::GetService<PanelsManager>()->FindCurrentPanel(Main))
        << "the home screen isn't opened";

    driver->Tap(*driver->FindAll("Guilds/Guild/Numbers/Ways/In/Join").at(0));
    Until([] { return IsTop(GuildJoin); });
    Settle();
    driver->Tap("Answer/Join");
    Until([this] { return driver->Sees("Welcome to our guild! It's good to have you at our side."); });
    Settle();
    GoTo("Player", Hero);
    // GoTo() isn't used here because the home screen comes with popups, which ExpectHomePopups()
    // answers.
    driver->Tap("BottomMenu/Home");
    ExpectHomePopups();
}

TEST_F(WithoutGuildTest, AcceptedApplicationLeadsHomeFromAnotherScreen) {
    GoTo("Player", Hero);
    driver->Tap("Ways/History");
    Until([] { return IsTop(HeroHistory); });
    // The server adds the player to guild 18 without any tap in the game, so the client must leave
    // the history panel on its own.
    server.With([](server::World& world) { world.Join(MyId(), 18); });
    Until([] { return IsShown(Main); });
    ExpectHomePopups();
}

}  // namespace
}  // namespace client
