/*
 * Drives the panels manager through game events, direct calls, taps and the back key, and compares
 * two views of the result. Stack gives the logical back stack, which changes at once, while Drawn
 * gives the active nodes in drawing order, where closing panels linger until they have faded. Many
 * tests therefore check the stack directly but wait for FADED before checking what is drawn. The
 * fixture owns the warehouse that the manager reads, and tests fill only the parts of it that they
 * need.
 */
#include <thread>

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/Registration.h"
#include "client/core/RollResultEventData.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/data/TypeRegistry.h"
#include "framework/ui/TutorialManager.h"
#include "game/model/BattleMove.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"
#include "tests/framework/ui/UiFixture.h"

namespace client {
namespace {

using game::model::GameState;
using game::model::RollSlotType;

// One class serves for every panel in the scene: which panel it is comes from the described field
// _type, not from the C++ type. It keeps a borrowed pointer to its last configuration so that
// tests can inspect it.
class TestGamePanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<TestGamePanel>& d) {
        d.Base<GamePanel>();
        d.Field("_type", &TestGamePanel::_type);
    }

    PanelType Type() const override { return _type; }
    void OnSetup(const framework::PanelConfig* config, int) override { lastConfig = config; }

    const framework::PanelConfig* lastConfig = nullptr;

private:
    PanelType _type{};
};

// Handed to the base fixture's constructor, so these types are known before the "panels" scene is
// opened by a member initializer.
void RegisterPanels(engine::TypeRegistry& types) {
    framework::RegisterUi(types);
    RegisterCore(types);
    types.Add<TestGamePanel, framework::TutorialManager, framework::TutorialTag>();
}

/// A bit longer than panels take to appear or disappear.
constexpr float FADED = 0.3f;

/// The panels manager with a state tree that the test fills.
class GamePanelsTest : public framework::UiFixture {
protected:
    // The member initializers run before this body, so the scene is already open when the
    // warehouse becomes available as a service.
    GamePanelsTest() : UiFixture(RegisterPanels) {
        GameServices::AddService<game::model::GameDataWarehouse>(&warehouse);
    }
    ~GamePanelsTest() override { GameServices::RemoveService<game::model::GameDataWarehouse>(); }

    template <class TEvent, class... Args>
    void Raise(Args&&... args) {
        // Two frames are stepped after raising, so that callers can check the outcome right away.
        game::model::RaiseEvent<TEvent>(std::forward<Args>(args)...);
        driver.Step(2);
    }
    std::string Stack() const {
        std::string names;
        for (const PanelType type : manager.BackStack())
            names += (names.empty() ? "" : " ") + std::string(engine::EnumName(type));
        return names;
    }
    template <class TConfig>
    const TConfig& ConfigOf(PanelType type) {
        // The panel must be showing and must have been set up with a TConfig; the reference is
        // only good while that configuration lives.
        return *framework::ConfigAs<TConfig>(PanelsManager::GetShowedPanel<TestGamePanel>(type)->lastConfig);
    }
    /// The active children of the panels' root, from the lowest to the highest.
    std::string Drawn() {
        // These are node names, which can differ from the panel types in Stack: RewardsPopup is
        // drawn as "Rewards" and GameUpdateRequired as "Update".
        const engine::Node& root = driver.Find("Canvas/Panels");
        std::string names;
        for (int i = 0; i < root.ChildCount(); ++i)
            if (root.Child(i).IsActiveSelf()) names += (names.empty() ? "" : " ") + root.Child(i).Name();
        return names;
    }

    game::model::GameDataWarehouse warehouse;
    game::model::Root& data = warehouse.Data();
    engine::Node& canvas = Open("panels");
    PanelsManager& manager = *canvas.Get<PanelsManager>();
    framework::TutorialManager& tutorials = *canvas.Get<framework::TutorialManager>();
};

template <class T>
framework::Leaf<T> LeafOf(T value) {
    auto leaf = std::make_shared<framework::Primitive<T>>();
    leaf->Update(std::move(value));
    return leaf;
}

TEST_F(GamePanelsTest, LoginOpensTheScreenForThePlayersState) {
    // A player in guild 7 gets Main, or no panel at all when maintenance is 60. Without a guild,
    // whether 0 or not set, the kicked value decides: 0 leads to choosing a guild, while 5 or a
    // value not set leads to GuildKicked.
    const struct {
        std::optional<std::int64_t> guild;
        std::optional<std::int64_t> kicked;
        std::int64_t maintenance;
        const char* stack;
    } cases[] = {
        {7, 0, 0, "Main"},
        {7, 0, 60, ""},
        {0, 0, 0, "ChooseGuildPanelV2"},
        {std::nullopt, 0, 0, "ChooseGuildPanelV2"},
        {0, 5, 0, "GuildKicked"},
        {0, std::nullopt, 0, "GuildKicked"},
    };
    data.maintenanceOn = std::make_shared<game::model::MaintenanceOn>();
    for (const auto& [guild, kicked, maintenance, stack] : cases) {
        manager.ForceCloseAllPanels();
        // A new player for each row keeps leaves set by an earlier row from standing in for values
        // that this row leaves out.
        data.player = std::make_shared<game::model::Player>();
        if (guild) data.player->guildId = LeafOf(*guild);
        if (kicked) data.player->kickedFromGuild = LeafOf(*kicked);
        data.maintenanceOn->Update(maintenance);
        Raise<game::model::GameStateEventData>(GameState::PlayerLoggedIn);
        EXPECT_EQ(Stack(), stack);
    }
    // Having no player at all ends like the row whose kicked value is not set.
    data.player = nullptr;
    manager.ForceCloseAllPanels();
    Raise<game::model::GameStateEventData>(GameState::PlayerLoggedIn);
    EXPECT_EQ(Stack(), "GuildKicked");
}

TEST_F(GamePanelsTest, StateScreensOpenEvenWhileAnotherPanelIsLoading) {
    Raise<game::model::GameStateEventData>(GameState::Startup);
    EXPECT_EQ(Stack(), "Loading");
    PanelsManager::Show(PanelType::Shop);
    Raise<game::model::GameStateEventData>(GameState::UpdateRequired, "2.0");
    // Shop was requested first but is still loading when the update screen is raised. The test
    // waits until Shop has turned up, sleeping between checks to give the loading real time, and
    // then makes sure that it did not end up on the stack or in sight.
    driver.WaitUntil(
        [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            return manager.FindCurrentPanel(PanelType::Shop);
        },
        30);
    driver.Wait(FADED);
    EXPECT_EQ(Stack(), "GameUpdateRequired");
    EXPECT_EQ(Drawn(), "Update");
    EXPECT_EQ(ConfigOf<GameUpdateRequiredPanelConfig>(PanelType::GameUpdateRequired).minVersion, "2.0");
    Raise<game::model::GameStateEventData>(GameState::Maintenance);
    EXPECT_EQ(Stack(), "ServerMaintenance");
}

TEST_F(GamePanelsTest, MenusAreInFrontOfTheHighestPanelThatShowsThem) {
    manager.ShowPanel(PanelType::Main, {}, 2);
    EXPECT_EQ(Drawn(), "Main TopMenu BottomMenu");
    driver.Tap("TopMenu");
    manager.ShowPanel(PanelType::GiftSend);
    EXPECT_EQ(Drawn(), "Main TopMenu BottomMenu GiftSend");
    // LevelUp pulls only the top menu in front of itself; the bottom menu stays with Main.
    // RewardsPopup then leaves the top menu where it is and brings Chat to the front instead.
    manager.ShowPanel(PanelType::LevelUp);
    EXPECT_EQ(Drawn(), "Main BottomMenu GiftSend LevelUp TopMenu");
    driver.Tap("TopMenu");
    manager.ShowPanel(PanelType::RewardsPopup);
    EXPECT_EQ(Drawn(), "Main BottomMenu GiftSend LevelUp TopMenu Rewards Chat");
    // Asking to close 9 panels is more than the stack holds, yet Main remains. The menus are back
    // right in front of Main once the popups have faded.
    manager.Close(9);
    EXPECT_EQ(Stack(), "Main");
    driver.Wait(FADED);
    EXPECT_EQ(Drawn(), "Main TopMenu BottomMenu");
}

TEST_F(GamePanelsTest, MenusFadeOutBehindScreensWithoutThemAndInWithOthers) {
    const auto* const top = driver.Find("TopMenu").Get<engine::CanvasGroup>();
    manager.ShowPanel(PanelType::Main, {}, 2);
    driver.Wait(FADED);
    manager.ShowPanel(PanelType::GuildKicked);
    // Three frames in, Main is already gone, but the top menu is still active and partly visible
    // because it fades on its own.
    driver.Step(3);
    EXPECT_EQ(Drawn(), "TopMenu GuildKicked");
    EXPECT_GT(top->Alpha(), 0);
    // Show the menus again before they have faded out.
    manager.ShowPanel(PanelType::Main, {}, 2);
    EXPECT_EQ(Drawn(), "GuildKicked Main TopMenu BottomMenu");
    EXPECT_GT(top->Alpha(), 0);
    driver.Wait(FADED);
    EXPECT_EQ(Drawn(), "Main TopMenu BottomMenu");
    EXPECT_EQ(top->Alpha(), 1);
    // This time the fade runs to its end, after which the menus are inactive and no longer drawn.
    manager.ShowPanel(PanelType::GuildKicked);
    driver.Wait(FADED);
    EXPECT_EQ(Drawn(), "GuildKicked");
}

TEST_F(GamePanelsTest, ScreenBelowDoesNotFlashUpBetweenTwoPopups) {
    manager.ShowPanel(PanelType::Main, {}, 2);
    manager.ShowPanel(PanelType::RewardsPopup);
    driver.Wait(FADED);
    const auto* const rewards = driver.Find("Rewards").Get<engine::CanvasGroup>();
    manager.ClosePanel(PanelType::RewardsPopup);
    driver.Step(6);
    const float alpha = rewards->Alpha();
    // Makes sure that the fade-out has really begun; otherwise the loop below could not tell a
    // resumed fade from one that never started.
    ASSERT_LT(alpha, 1);
    manager.ShowPanel(PanelType::RewardsPopup);
    // The first check comes before any step. From then on the popup may only hold or gain opacity,
    // since any dip would let the screen below shine through.
    for (int frame = 0; frame < 12; ++frame, driver.Step()) EXPECT_GE(rewards->Alpha(), alpha) << frame;

    manager.ClosePanel(PanelType::RewardsPopup);
    driver.Step(3);
    // A different popup opens above the one that is still fading, so the old one keeps covering
    // the screen below.
    manager.ShowPanel(PanelType::GiftSend);
    EXPECT_EQ(Drawn(), "Main TopMenu BottomMenu Rewards GiftSend") << "the closing popup stays in its place";
}

TEST_F(GamePanelsTest, ScreenStaysDarkWhenAPopupOpensAgain) {
    manager.ShowPanel(PanelType::Main, {}, 2);
    manager.ShowPanel(PanelType::LevelUp);
    const auto* const blocker = driver.Find("LevelUp/Blocker").Get<engine::CanvasGroup>();
    driver.Step();
    EXPECT_LT(blocker->Alpha(), 1) << "the screen darkens gradually the first time";
    driver.Wait(FADED);
    // Closing and reopening happen without a frame in between, so the blocker must stay at 1
    // instead of darkening from the start again.
    manager.ClosePanel(PanelType::LevelUp);
    manager.ShowPanel(PanelType::LevelUp);
    for (int frame = 0; frame < 12; ++frame, driver.Step()) EXPECT_EQ(blocker->Alpha(), 1) << frame;
}

TEST_F(GamePanelsTest, RollResultsAndDeepLinksOpenTheirPopups) {
    data.levelUpRewards = std::make_shared<game::model::LevelUpRewards>();
    // An Attack roll with a level-up opens LevelUp at once, or only after 1.5 seconds if that
    // delay is set. A Crit roll opens nothing even with a level-up. A Gift roll opens GiftSend,
    // which goes on top of LevelUp when both appear.
    const struct {
        RollSlotType reward;
        bool isLevelUp;
        float delay;
        const char* stack;
    } cases[] = {
        {RollSlotType::Attack, false, 0, "Main"},
        {RollSlotType::Attack, true, 0, "Main LevelUp"},
        {RollSlotType::Attack, true, 1.5f, "Main"},
        {RollSlotType::Crit, true, 0, "Main"},
        {RollSlotType::Gift, false, 0, "Main GiftSend"},
        {RollSlotType::Gift, true, 0, "Main LevelUp GiftSend"},
    };
    for (const auto& [reward, isLevelUp, delay, stack] : cases) {
        manager.ForceCloseAllPanels();
        manager.ShowPanel(PanelType::Main, {}, 2);
        RollResultEventData roll;
        roll.rewardType = reward;
        roll.wasLevelUp = isLevelUp;
        roll.showLevelUpDelay = delay;
        Raise<RollResultEventData>(roll);
        EXPECT_EQ(Stack(), stack);
        // With a delay of 0 this changes nothing and the stack must stay the same; with 1.5 it is
        // the moment when LevelUp has to appear.
        driver.Wait(delay);
        EXPECT_EQ(Stack(), delay > 0 ? "Main LevelUp" : stack);
    }

    data.deepLinkEnergy = std::make_shared<game::model::DeepLinkEnergy>();
    data.deepLinkStatus = std::make_shared<game::model::DeepLinkStatus>();
    // "ok" comes last so that its popup is still open for the checks after the loop. With "used"
    // no popup opens and the energy stays at 50; with "ok" the popup opens and the energy is set
    // to 0.
    for (const char* const status : {"used", "ok"}) {
        manager.ForceCloseAllPanels();
        data.deepLinkEnergy->Update(std::int64_t{50});
        data.deepLinkStatus->Update(framework::Text(status));
        framework::Services::Core()->EventsHub().Rise(data.deepLinkEnergy);
        driver.Step(2);
        const bool isGood = data.deepLinkStatus->Value() != "used";
        EXPECT_EQ(Stack(), isGood ? "RewardsPopup" : "");
        EXPECT_EQ(data.deepLinkEnergy->Value(), isGood ? 0 : 50) << "the gift is shown only once";
    }
    const auto& shown = ConfigOf<RewardsPopupConfig>(PanelType::RewardsPopup);
    ASSERT_EQ(shown.rewards.size(), 1u);
    // The popup still holds 50 although the energy in the state tree is now 0, so the amount was
    // taken over before the reset. The cast throws if the reward is of another kind.
    EXPECT_EQ(dynamic_cast<const game::model::EnergyItemConfig&>(*shown.rewards[0]).amount, 50u);
}

// A tutorial that never reports itself completed and whose steps are filled in by the test.
class OneStep final : public framework::Tutorial {
    std::int32_t Version() const override { return 1; }
    std::int32_t InitStep() const override { return 0; }
    std::string Type() const override { return "one step"; }
    bool IsCompleted() const override { return false; }
    const std::vector<StepPtr>& Steps() const override { return steps; }

public:
    std::vector<StepPtr> steps;
};

TEST_F(GamePanelsTest, BackKeyDoesNothingInTutorialsAndOtherwiseAsksBeforeQuitting) {
    manager.ShowPanel(PanelType::Main, {}, 2);
    const auto step = std::make_shared<framework::TutorialStep>();
    // The step asks the manager to wait, which keeps the tutorial running while the back key is
    // pressed.
    step->onStart = [&] { tutorials.SetShouldWait(true); };
    const auto tutorial = std::make_shared<OneStep>();
    tutorial->steps = {step};
    tutorials.StartTutorial(tutorial);
    driver.PressBack();
    EXPECT_EQ(Stack(), "Main");
    tutorials.StopTutorial();

    driver.PressBack();
    ASSERT_EQ(Stack(), "Main Confirm");
    // The test calls the panel's callback directly instead of tapping a button: false must leave
    // the engine running, and true must make it quit by the next frame.
    const auto& question = ConfigOf<ConfirmPanelConfig>(PanelType::Confirm);
    EXPECT_EQ(question.translationTag, "T_EXIT_GAME_WARNING");
    question.onConfirm(false);
    driver.Step();
    EXPECT_FALSE(driver.GetEngine().HasQuit());
    question.onConfirm(true);
    driver.Step();
    EXPECT_TRUE(driver.GetEngine().HasQuit());
}

}  // namespace
}  // namespace client
