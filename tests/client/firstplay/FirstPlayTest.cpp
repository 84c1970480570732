/*
 * Plays the tutorial as it is meant to be played, from the first start into a guild, and checks
 * what the player sees on the way. Parameterised tests repeat it on several devices and from
 * several saved steps, while the others enter at one step with `ComeBack` and look at a single
 * transition or at the picture itself. Conditions passed to `Until` sometimes contain
 * expectations, so that a screen which flashes up briefly fails the test although the end state is
 * right.
 */
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;

class FirstPlayTest : public Newcomer {
protected:
    /// Returns how bright the middle of each object is on screen.
    std::vector<int> Brightness(std::initializer_list<const char*> targets) {
        // One picture serves all targets, so their values belong to the same moment.
        const engine::Pixels picture = driver->Picture();
        std::vector<int> brightness;
        for (const char* const target : targets) {
            const engine::Vec2 middle = engine::MiddleOnScreen(driver->Find(target));
            // Screen positions count upwards from the bottom, but picture rows count downwards:
            // with a height of 1280, a middle at y = 1000 lies in row 280.
            const int row = picture.height - static_cast<int>(middle.y);
            int sum = 0;
            // Covers 80 by 30 pixels, the 2400 by which the sum is divided. The middle must be at
            // least 40 pixels from the sides and 15 from the top and bottom for the area to fit
            // into the picture.
            for (int x = -40; x < 40; ++x)
                for (int y = -15; y < 15; ++y) {
                    const engine::Color32 color = picture.At(static_cast<int>(middle.x) + x, row + y);
                    sum += color.r + color.g + color.b;
                }
            // The average of red, green and blue added together, not of one channel, so white
            // gives 765 with 8-bit channels.
            brightness.push_back(sum / 2400);
        }
        return brightness;
    }
};

// One run of the whole tutorial. The instances below fill the fields by position, so their order
// matters.
struct Device {
    int width;
    int height;
    engine::Border insets;
    const char* language;
    Newcomer::Habit habit;
};

/// Plays the whole tutorial on different devices. One of them uses German, whose texts have the longest
/// words.
class WholeTutorialTest : public Newcomer, public testing::WithParamInterface<Device> {};

TEST_P(WholeTutorialTest, LeadsFromTheFirstStartIntoAGuild) {
    const Device& device = GetParam();
    // Size and habit are set before the start; the insets and the language need the running game
    // and follow it.
    screen = {device.width, device.height};
    habit = device.habit;
    Start();
    driver->Get<engine::Display>().SetSafeInsets(device.insets);
    GameServices::LocalData()->preferredLanguage.Set(device.language);
    Until([this] { return driver->Sees("PrivacyPolicy"); });
    driver->Wait(1);
    driver->Tap("Accept");
    Until([this] { return driver->Sees("Content/Guest"); });
    driver->Wait(1);
    // Let time pass: toasts announce only gifts that are newer than the game's start, and the server is about
    // to create the gift for new players. No toast may appear during the tutorial.
    server.With([](server::World& world) { world.Advance(5); });
    driver->Tap("Content/Guest");
    Until([] { return GameServices::IsAnyTutorialActive(); });
    EXPECT_EQ(Step(), 0);
    PlayUntil(1);
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Strip/Gift"));

    PlayUntil(LAST_STEP);
    driver->Wait(1);
    // A detour through the settings at the last step, which must not keep the tutorial from
    // finishing.
    driver->Tap("BottomMenu/Settings");
    Until([this] { return driver->Sees("Settings/Window/Close"); });
    driver->Wait(1);
    driver->Tap("Settings/Window/Close");
    // Plays on until the tutorial is over, which a negative step indicates.
    PlayUntil(-1);
    Until([] { return GameServices::Data(&Root::player, &Player::guildId) > 0; });
    EXPECT_EQ(GameServices::Data(&Root::player, &Player::name), "Nia");
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main) != nullptr; });
    EXPECT_FALSE(GameServices::IsAnyTutorialActive()) << "the tutorial mustn't start again";
}

// Each device comes with a different habit, and the tall one also has insets at the top and
// bottom.
INSTANTIATE_TEST_SUITE_P(
    On, WholeTutorialTest,
    testing::Values(Device{720, 1280, {}, "en", Newcomer::Habit::LooksFirst},
                    Device{1080, 2340, {.top = 110, .bottom = 70}, "de", Newcomer::Habit::TapsTwice},
                    Device{720, 1280, {}, "pl", Newcomer::Habit::TapsOn}));

TEST_F(FirstPlayTest, ContinuesAtTheSavedStepAfterTheGameWasKilled) {
    ComeBack(15);
    PlayUntil(24);
    Start();
    Until([] { return GameServices::IsAnyTutorialActive(); });
    // The step last saved is 15, so the steps up to 24 that were already played come again.
    EXPECT_EQ(Step(), 15);
    PlayUntil(20);
}

TEST_F(FirstPlayTest, ClosingTheHeroEditorLeadsStraightHome) {
    ComeBack(7);
    PlayUntil(12);
    driver->Wait(1);
    const auto& panels = *GameServices::GetService<PanelsManager>();
    driver->Tap("HeroEdit/TapToClose");
    // Checks the profile at every poll and not just at the end, because it would be visible only
    // briefly.
    const auto isHome = [&panels] {
        EXPECT_FALSE(panels.FindCurrentPanel(PanelType::Hero)->Owner().IsActive())
            << "the profile flashes up";
        return Step() == 14;
    };
    Until(isHome);
}

TEST_F(FirstPlayTest, DarkensWhatCannotBeTapped) {
    ComeBack(7);
    PlayUntil(8);
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Looks/Hint/Badge"));
    EXPECT_FALSE(driver->Sees("Looks/News/New")) << "one badge is enough";

    PlayUntil(14);
    driver->Wait(0.5f);
    const auto brightness = [this] {
        // The order matters: the first entry is the one that the hand will point at, and the
        // checks below treat the others as covered.
        return Brightness({"List/First", "List/Second", "List/Skirmish", "ChatNotifier", "BottomMenu/Shop"});
    };
    const std::vector<int> before = brightness();
    PlayUntil(15);
    driver->Wait(1.5f);
    const std::vector<int> now = brightness();
    EXPECT_GE(now[0], before[0]) << "the hand points at it";
    // Darkened means less than two thirds of the earlier value: 300 has to fall below 200.
    // Multiplying first matters, as 2 / 3 alone would be 0 in integers.
    for (std::size_t i = 1; i < now.size(); ++i) EXPECT_LT(now[i], before[i] * 2 / 3) << i;

    PlayUntil(62);
    // A new reference value, since the training shows a different screen from the list above.
    const int dice = Brightness({"Dices/Second"})[0];
    PlayUntil(63);
    driver->Wait(1.5f);
    EXPECT_LT(Brightness({"Dices/Second"})[0], dice * 2 / 3) << "the hand points away from the training";
}

TEST_F(FirstPlayTest, GuildChoiceFollowsTheNameWithoutShowingHome) {
    ComeBack(142);
    PlayUntil(143);
    const auto top = [] { return GameServices::GetService<PanelsManager>()->BackStack().back(); };
    Until([&] { return top() == PanelType::ChangePlayerName; });
    const auto isChoosing = [&] {
        // Acts only while the name panel is on top; later polls just watch what follows it.
        if (top() == PanelType::ChangePlayerName) ActAlone(143);
        EXPECT_NE(top(), PanelType::Main) << "the home screen flashes up";
        return top() == PanelType::ChooseGuildPanelV2;
    };
    Until(isChoosing);
}

/// Interrupts the tutorial while the game is paused and the guild master explains the dice.
TEST_F(FirstPlayTest, InterruptedExplanationLeavesNothingPausedOrBlocked) {
    using game::model::GameState;
    ComeBack(15);
    for (const GameState state : {GameState::Maintenance, GameState::UpdateRequired, GameState::Startup}) {
        SCOPED_TRACE(static_cast<int>(state));
        // Each round needs the script to be at an earlier step here, which the restart at the end
        // of the round before ensures.
        PlayUntil(22);
        engine::Clock& clock = driver->GetEngine().GetClock();
        // Confirms that the game really is paused and blocked, or the checks after the
        // interruption would prove nothing.
        EXPECT_EQ(clock.TimeScale(), 0);
        EXPECT_FALSE(driver->FindAll("Blocker/Area").empty());
        // `Restart` below raises `Startup` itself, so raise only the other states here.
        if (state != GameState::Startup) {
            game::model::RaiseEvent<game::model::GameStateEventData>(state, "");
            driver->Wait(2);
            EXPECT_FALSE(GameServices::IsAnyTutorialActive());
            EXPECT_EQ(clock.TimeScale(), 1);
            EXPECT_TRUE(driver->FindAll("Blocker/Area").empty());
            EXPECT_TRUE(driver->FindAll("Cover/Area").empty());
        }
        GameServices::Gameplay()->gameActions.Restart();
        Until([] { return Step() == 15; });
        // For `Startup` this is the first check that time runs again, as that round skips the
        // block above.
        EXPECT_EQ(clock.TimeScale(), 1);
        // The dice can be rolled again, and their result takes effect.
        PlayUntil(24);
        // Goes back to step 15, so that the next state also meets the explanation at step 22.
        GameServices::Gameplay()->gameActions.Restart();
        Until([] { return Step() == 15; });
    }
}

/// Starts at the steps from which the server lets interrupted players continue.
class ResumedTutorialTest : public Newcomer, public testing::WithParamInterface<int> {};

TEST_P(ResumedTutorialTest, ContinuesAtTheSavedStep) {
    ComeBack(GetParam());
    EXPECT_EQ(Step(), GetParam());
    // Four steps further, for example from 137 to 141, to show that the script runs on and doesn't
    // just load.
    PlayUntil(GetParam() + 4);
}

INSTANTIATE_TEST_SUITE_P(At, ResumedTutorialTest, testing::Values(7, 11, 13, 15, 64, 68, 72, 122, 133, 137));

}  // namespace
}  // namespace client
