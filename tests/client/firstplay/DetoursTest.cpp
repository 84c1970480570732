/*
 * Takes new players off the tutorial's path and checks that the script still leads them on. The
 * tests use `ComeBack` to enter at a chosen step and `PlayUntil` to act as the script wants, then
 * disturb it through the screen, the app's pause state or the server's world and responses. What
 * the client shows or owns afterwards is the proof. Steps are script positions, so a change in the
 * script's numbering has to be followed here.
 */
#include "client/battle/Trainings.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PeopleLookup.h"
#include "client/training/TrainingPanel.h"
#include "client/wardrobe/HeroEditPanel.h"
#include "game/model/Root.h"
#include "game/rules/PlayerInventory.h"
#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

/// Players who do something other than what the tutorial asks for, and then continue with it.
class DetoursTest : public Newcomer {
protected:
    // The request whose response the tests override to make saving a step fail.
    static constexpr const char* SAVE = "logged/player/savetutorial";

    static PanelType TopPanel() { return GameServices::GetService<PanelsManager>()->BackStack().back(); }

    // Checks `Sees` before `front()`, so that the list isn't read before the target is there.
    // After the wait it looks the target up again instead of keeping a pointer from before. With
    // several matches, the first is tapped.
    void TapWhenReady(const char* target, Where where = Where::current()) {
        Until([&] { return driver->Sees(target) && CanTap(*driver->FindAll(target).front()); }, where,
              target);
        driver->Wait(1);
        driver->Tap(*driver->FindAll(target).front());
    }
    // Reports a pause and then a return, with three steps after each so that the game can react to
    // both.
    void PauseApp() {
        for (const bool isPaused : {true, false}) {
            driver->GetEngine().NotifyPause(isPaused);
            driver->Step(3);
        }
        UntilReloaded();
    }
    // Changes one field below "player" in the server's world: `SetValue("en", 1)` applies
    // {"player": {"en": 1}}.
    void SetValue(const char* name, std::int64_t value) {
        server.With([&](server::World& world) {
            world.Change(*world.FindPlayer(playerId),
                         server::Json::Object({{"player", server::Json::Object({{name, value}})}}));
        });
    }
};

TEST_F(DetoursTest, SecondTrainingAcceptsAnyGiftAndSurvivesPauses) {
    ComeBack(72);
    PlayUntil(80);
    driver->Tap("Cards/First/Card");
    driver->Wait(1);
    // Has to be an assertion that ends the test, because the next line dereferences the result.
    ASSERT_NE(PointedAt(), nullptr);
    EXPECT_EQ(&PointedAt()->Owner(), &driver->Find("Cards/First/Send"));
    for (const int step : {91, 92, 94}) {
        PlayUntil(step);
        PauseApp();
    }
    PlayUntil(96);
    // The sum is 11510. A pause that lost or repeated points would change it.
    EXPECT_EQ(Trainings::Find(-2)->CurrentScore(), 7900 + 250 + 3360);
}

TEST_F(DetoursTest, DiceDoNotRollAheadOfTheScript) {
    ComeBack(15);
    PlayUntil(44);
    driver->Wait(2);
    // Measured once, so the taps below keep hitting this spot even when something else lies over
    // the button.
    const engine::Vec2 roll = engine::MiddleOnScreen(driver->Find("Play/Roll"));
    const auto tapUntil = [&](int step) {
        Until([&] {
            // Queues raw input at a position instead of tapping an object by name, so the press
            // goes to whatever is on top there. It is repeated at every poll.
            for (const auto kind : {engine::InputKind::PointerDown, engine::InputKind::PointerUp})
                driver->Get<engine::Display>().Queue({.kind = kind, .pointer = 1, .position = roll});
            // Compares with >= because the script may pass a step between two polls.
            return Step() >= step;
        });
    };
    tapUntil(49);
    EXPECT_EQ(Trainings::Find(-1)->playButtonStepNo, 10);
    PlayUntil(53);
    // The popup's Collect button covers Roll here.
    TapWhenReady("LevelUp/Content/Collect");
    tapUntil(54);
    UntilAnswered();
    // Still 10, as at step 49: the taps during steps 53 and 54 haven't moved it on.
    EXPECT_EQ(Trainings::Find(-1)->playButtonStepNo, 10);
    PlayUntil(62);
}

/// Players who repeat a training still have the XP from the first time, so any roll may bring a new level.
TEST_F(DetoursTest, UnexpectedNewLevelOnlyInterruptsTheStep) {
    ComeBack(15);
    PlayUntil(19);
    // The first new level interrupts the guild master's message, the second one the next roll.
    for (const int step : {23, 27}) {
        // Read anew in each round, since a new level can change the limit. It is used after
        // `With`, which must have run the function by then.
        std::int64_t nextLevel = 0;
        server.With([&](server::World& world) {
            nextLevel = server::Number(server::At(world.FindPlayer(playerId)->own, {"player", "xp1"}));
        });
        // Leaves the player one point short: with a limit of 500 they have 499, so the next gain
        // of any size brings the level.
        SetValue("xp", nextLevel - 1);
        PlayUntil(step);
        Until([] { return TopPanel() == PanelType::LevelUp; });
        driver->Wait(3);
        Picture("unforeseen-level");
        EXPECT_EQ(PointedAt(), nullptr);
        TapWhenReady("LevelUp/Content/Collect");
        Until([this] { return PointedAt() != nullptr; });
        // The popup has come and gone, but the script still waits at the step that it interrupted.
        EXPECT_EQ(Step(), step);
    }
}

TEST_F(DetoursTest, NeitherProfilesNorLackOfEnergyInterruptATraining) {
    ComeBack(15);
    // Using up the last energy mustn't open an offer, either.
    SetValue("en", 1);
    PlayUntil(28);
    const char* const picture = "ScoringUser/Pop/Avatar";
    Until([&] { return driver->Sees(picture); });
    driver->Wait(0.3f);
    driver->TapAt(engine::MiddleOnScreen(driver->Find(picture)));
    // A profile opened by the tap might still be loading, and checking the top panel too early
    // would miss it.
    Until([] { return !GameServices::GetService<PanelsManager>()->IsLoadingPanel(); });
    EXPECT_EQ(TopPanel(), PanelType::TrainingPanel);
}

TEST_F(DetoursTest, AnnouncedMaintenanceOnlyInterruptsTheTutorialIfItBegins) {
    ComeBack(15);
    UntilSeen("TopBar/Bar");
    // Slightly ahead of the current time, so that the notice can appear before the announced start
    // passes.
    const std::int64_t start = GameServices::GetCurrentTimestamp() + 3;
    server.SendRaw(R"({"maintenance_upcomming": )" + std::to_string(start) + "}");
    UntilSeen("Bar/Maintenance/Face");
    Until([this] { return !driver->Sees("Bar/Maintenance/Face"); });
    WaitSlowly(1);
    EXPECT_EQ(Sent("unlogged/checkmaintenance"), 0u);
}

TEST_F(DetoursTest, JacketArrivesDespiteFailedSaves) {
    const std::pair<const char*, server::GameServer::ResponseOverride> CASES[] = {
        {"the last save has to be sent again", {.error = "not now", .times = 3}},
        {"the connection is lost", {.isHangingUp = true}},
        {"the jacket isn't sent before the next login", {.isBare = true, .times = 3}}};
    for (const auto& [name, response] : CASES) {
        SCOPED_TRACE(name);
        ComeBack(0);
        PlayUntil(6);
        // Lets earlier requests finish, so that the override below meets a save made after step 6.
        UntilAnswered();
        server.OverrideResponse(SAVE, response);
        PlayUntil(10);
        EXPECT_EQ(Owned(JACKET), 1);
    }
}

TEST_F(DetoursTest, TutorialContinuesIfTheServerHasNoCatalogueOfItems) {
    ComeBack(7);
    // The empty list stands for a server without items; the jacket must arrive all the same.
    server.SendRaw(R"({"static_skins": []})");
    PlayUntil(10);
    EXPECT_EQ(Owned(JACKET), 1);
}

TEST_F(DetoursTest, JacketIsShownWhicheverItemGroupWasOpenLast) {
    ComeBack(7);
    PlayUntil(10);
    UntilAnswered();
    // Leaves the wardrobe on another group than the jacket's, which is the state that the second
    // pass has to cope with.
    PanelsManager::GetShowedPanel<HeroEditPanel>(PanelType::HeroEdit)
        ->MarkSelected({game::model::SkinGroup::Weapon});
    server.With([this](server::World& world) {
        // Makes the server send the player back to step 7 at the restart below.
        server::MutableAt(world.FindPlayer(playerId)->own, {"tutorial", "ret_to_step"}) = 7;
    });
    GameServices::Gameplay()->gameActions.Restart();
    // Step 10 was already reached, so seeing 8 proves that the restart has taken the player back.
    Until([] { return Step() == 8; });
    PlayUntil(10);
}

/// A server may give the sword before the training.
TEST_F(DetoursTest, SwordIsHiddenInTheWardrobeBeforeItsTraining) {
    // Coming from step 7, the sword must stay hidden at step 12; coming from 64, it must be
    // visible at 67.
    for (const auto& [start, step, isThere] : {std::tuple(7, 12, false), {64, 67, true}}) {
        SCOPED_TRACE(step);
        ComeBack(start);
        PlayUntil(step);
        server.With([this](server::World& world) {
            world.Change(*world.FindPlayer(playerId),
                         server::Nested({"player_skins", std::to_string(SWORD)},
                                        server::Json::Object({{"id", SWORD}, {"c", 1}})));
        });
        // The server's change has to reach the client first, or the sword would be missing for the
        // wrong reason.
        Until([] { return GameServices::Gameplay()->PlayerInventory().HasSkin(SWORD); });
        auto& wardrobe = *PanelsManager::GetShowedPanel<HeroEditPanel>(PanelType::HeroEdit);
        wardrobe.MarkSelected({game::model::SkinGroup::Weapon});
        // An entry that exists but is inactive counts as hidden.
        const auto isSword = [](const framework::TutorialTag* tag) {
            return tag->Owner().IsActive() && tag->Tag() == "hero_cosmetic_" + std::to_string(SWORD);
        };
        EXPECT_EQ(std::ranges::any_of(wardrobe.Owner().GetAllInChildren<framework::TutorialTag>(), isSword),
                  isThere);
    }
}

TEST_F(DetoursTest, KeysArriveDespiteALostSave) {
    ComeBack(137);
    PlayUntil(139);
    UntilAnswered();
    server.OverrideResponse(SAVE, {.isHangingUp = true});
    PlayUntil(LAST_STEP);
    // Exactly three: the lost save must neither cost the player the keys nor deliver them twice.
    EXPECT_EQ(Owned(KEY), 3);
}

TEST_F(DetoursTest, ScreensLeadBackToTheGuildChoiceUntilThePlayerHasAGuild) {
    ComeBack(143);
    PlayUntil(LAST_STEP);
    PanelsManager::Show(PanelType::HeroPreview, HeroPreviewPanelConfig{.heroId = 1002});
    TapWhenReady("Career");
    TapWhenReady("HeroHistory/Back");
    TapWhenReady("HeroPreview/Window/Close");
    EXPECT_EQ(TopPanel(), PanelType::ChooseGuildPanelV2);

    // Waits until the panel is on top, so that calls can follow one another directly.
    const auto go = [this](const char* way, PanelType panel) {
        driver->Wait(1);
        driver->Tap(std::string("BottomMenu/") + way);
        Until([panel] { return TopPanel() == panel; });
    };
    go("Player", PanelType::Hero);
    // Without a guild, Home leads to the guild choice instead of the main panel.
    go("Home", PanelType::ChooseGuildPanelV2);
    TapWhenReady("GuildMasterMessage/View/Close/Button");
    go("Player", PanelType::Hero);
    // As if the guild had accepted an application: the server sends nothing but the guild's id.
    SetValue("guild", 18);
    Until([] { return MyGuildId() == 18; });
    driver->Tap("BottomMenu/Home");
    // A negative step means that no tutorial is running.
    Until([] { return Step() < 0 && PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main); });
}

}  // namespace
}  // namespace client
