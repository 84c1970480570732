/*
 * Tests in which order popup openers are asked whether their popup is due, and what makes the
 * queue wait. Two scripted openers stand in a queue and count the questions; each answers at once
 * from isDue or keeps the callback for the test to call. A test changes the answers, raises an
 * event that starts a round, and compares the counts, which Asked returns and resets.
 */
#include "client/core/HomePopup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PopupOpenerManager.h"
#include "client/core/Registration.h"
#include "engine/data/TypeRegistry.h"
#include "game/model/Events.h"
#include "tests/framework/ui/UiFixture.h"

namespace client {
namespace {

class SomePanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<SomePanel>& d) {
        d.Base<GamePanel>();
        d.Field("_type", &SomePanel::_type);
    }
    PanelType Type() const override { return _type; }

private:
    PanelType _type{};
};

class ScriptedOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<ScriptedOpener>&) {}

    // Stores both callbacks before answering, because the answer goes out through the member and
    // the queue may react to it at once. Without a value in isDue the question stays open until
    // the test calls answer itself.
    void OpenPopup(std::function<void(bool)> onOpen, std::function<void()> onClose) override {
        ++timesAsked;
        answer = std::move(onOpen);
        close = std::move(onClose);
        if (isDue) answer(*isDue);
    }

    using HomePopupOpener::Open;

    /// Empty for an opener that doesn't answer at once.
    std::optional<bool> isDue = false;
    int timesAsked = 0;
    std::function<void(bool)> answer;
    std::function<void()> close;
};

void RegisterPopups(engine::TypeRegistry& types) {
    framework::RegisterUi(types);
    RegisterCore(types);
    types.Add<SomePanel, ScriptedOpener>();
}

class PopupOpenerTest : public framework::UiFixture {
protected:
    PopupOpenerTest() : UiFixture(RegisterPopups) { driver.Step(4); }

    /// How often each opener was asked since the last call of this function.
    std::string Asked() {
        // Lets the queue finish its round first; the exchange with 0 then makes each count start
        // anew.
        driver.Step(4);
        const std::string asked = std::to_string(std::exchange(first.timesAsked, 0)) + " " +
                                  std::to_string(std::exchange(second.timesAsked, 0));
        return asked;
    }
    static void StopTutorial() { game::model::RaiseEvent<game::model::TutorialStoppedEventData>(); }

    // Initialised before the constructor's body runs, so the driver's first steps already work on
    // the open canvas.
    engine::Node& canvas = Open("popups");
    ScriptedOpener& first = *canvas.Find("Queue/First")->Get<ScriptedOpener>();
    ScriptedOpener& second = *canvas.Find("Queue/Second")->Get<ScriptedOpener>();
};

TEST_F(PopupOpenerTest, PopupsOpenOneAtATimeInOrderOfImportance) {
    EXPECT_EQ(Asked(), "1 1");
    second.isDue = true;
    StopTutorial();
    EXPECT_EQ(Asked(), "1 1");
    first.isDue = true;
    StopTutorial();
    EXPECT_EQ(Asked(), "0 0") << "a popup is open";
    // Closing starts a new round at the first opener. It opens its popup, so the second isn't
    // asked.
    second.close();
    EXPECT_EQ(Asked(), "1 0");
    second.close();
    EXPECT_EQ(Asked(), "0 0") << "this popup was already closed";
    first.isDue = second.isDue = false;
    first.close();
    EXPECT_EQ(Asked(), "1 1");
}

TEST_F(PopupOpenerTest, PopupsWaitUntilTheNewLevelHasBeenShown) {
    Asked();
    PanelsManager::Show(PanelType::LevelUp);
    driver.Step();
    StopTutorial();
    EXPECT_EQ(Asked(), "0 0");
    canvas.Get<PanelsManager>()->ForceCloseAllPanels();
    EXPECT_EQ(Asked(), "1 1");
}

TEST_F(PopupOpenerTest, DuePopupWaitsForOpenPopupsAndThoseThatFollowThem) {
    auto& manager = *canvas.Get<PanelsManager>();
    using Stack = std::vector<PanelType>;
    using enum PanelType;
    for (const PanelType type : {Main, LevelUp}) PanelsManager::Show(type);
    first.Open(SeasonStartInfo, framework::MakeConfig(HomePopupConfig{}), [](bool) {});
    driver.Step(4);
    EXPECT_EQ(manager.BackStack(), (Stack{Main, LevelUp}));
    manager.ClosePanel(LevelUp);
    // One step only, so that the next panel is shown before the queued popup can take the free
    // place.
    driver.Step();
    PanelsManager::Show(GuildRankingPositionChangedPanel);
    driver.Step(4);
    EXPECT_EQ(manager.BackStack(), (Stack{Main, GuildRankingPositionChangedPanel}));
    manager.ClosePanel(GuildRankingPositionChangedPanel);
    driver.Step(4);
    EXPECT_EQ(manager.BackStack(), (Stack{Main, SeasonStartInfo}));
}

TEST_F(PopupOpenerTest, ReconnectingStopsWaitingForALostResponse) {
    first.isDue = std::nullopt;
    StopTutorial();
    Asked();
    StopTutorial();
    EXPECT_EQ(Asked(), "0 0");
    // A copy, because the next question overwrites the member.
    const auto lateAnswer = first.answer;
    first.isDue = false;
    second.isDue = true;
    game::model::RaiseEvent<game::model::GameStateEventData>(game::model::GameState::SoftReloadStarted);
    StopTutorial();
    EXPECT_EQ(Asked(), "0 0") << "only after the login is it known which popups are due";
    game::model::RaiseEvent<game::model::RefreshDataEventData>();
    EXPECT_EQ(Asked(), "1 1");
    // If this old refusal still counted, it would pass the question on to the second opener.
    lateAnswer(false);
    EXPECT_EQ(Asked(), "0 0");
}

}  // namespace
}  // namespace client
