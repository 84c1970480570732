/*
 * Drives a panel manager through opening, closing, reopening, tab switches and failures, and
 * checks which panels end up on its stack and on screen. The fixture opens the manager from a
 * template, and its helpers turn the stack that the manager prints into the log into a short
 * string that tests can compare. Show() waits for loading and animation, whereas direct calls to
 * the manager return while a panel may still be loading or fading, which is how the tests
 * interrupt it. Static members of TestPanel carry settings from a test into the panels, so they
 * have to be reset between tests.
 */
#include <thread>

#include "engine/canvas/Button.h"
#include "engine/data/TypeRegistry.h"
#include "framework/ui/PanelsManagerCode.h"
#include "tests/framework/ui/TestPanels.h"
#include "tests/framework/ui/UiFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace framework {
namespace {

using enum TestPanelType;

void RegisterPanels(engine::TypeRegistry& types) {
    RegisterUi(types);
    types.Add<TestPanel, TestPanelsManager>();
}

/// Slightly longer than a panel's show and hide animations.
constexpr float ANIMATION_SECONDS = 0.35f;

class PanelsManagerTest : public UiFixture {
protected:
    // The flag is static and one test switches it off for a while, so it is set again for each
    // test.
    PanelsManagerTest() : UiFixture(RegisterPanels) { TestPanel::areAnimated = true; }
    // Both are static as well: a type left in them would make that panel misbehave in the tests
    // that follow.
    ~PanelsManagerTest() override { TestPanel::failing = TestPanel::closing = {}; }

    /// Runs two frames and returns the stack as it is logged: "+" is visible, "-" is faded out, "." is
    /// deactivated.
    std::string Stack() {
        manager.PrintStack();
        driver.Step(2);
        // The log keeps the stacks of earlier calls, so the last heading counts; 7 is the length
        // of "STACK:\n".
        std::istringstream text(log.substr(log.rfind("STACK:\n") + 7));
        std::string stack, line;
        // The first line that isn't a panel entry ends the stack, so later log text is left out.
        // An empty stack gives "".
        while (std::getline(text, line) && line.find(" enabled: ") != std::string::npos) {
            const bool isOn = line.find("enabled: True") != std::string::npos;
            const bool isSeen = line.ends_with("visible: True");
            // Visibility is tested first. An entry "Home ..." with "enabled: True" that doesn't
            // end in "visible: True" becomes "Home-"; if it isn't enabled either, it becomes
            // "Home.".
            stack += (stack.empty() ? "" : " ") + line.substr(0, line.find(' ')) +
                     (isSeen ? "+"
                      : isOn ? "-"
                             : ".");
        }
        return stack;
    }
    void Show(TestPanelType type) {
        manager.ShowPanel(type);
        WaitFor(type);
    }
    /// Waits until the panel has loaded and its animation has ended. Loading takes real time, which the
    /// test's clock doesn't control.
    void WaitFor(TestPanelType type) {
        // The short sleep gives loading real time between the checks. FindCurrentPanel also finds
        // panels that are loaded but closed, so reaching the end of this wait doesn't prove that
        // the panel is shown.
        driver.WaitUntil(
            [&] {
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
                return manager.FindCurrentPanel(type);
            },
            30);
        driver.Wait(ANIMATION_SECONDS);
    }
    // Raises the event without calling the panel, so a test can announce a tab for a panel that is
    // covered or not on screen.
    void SwitchTab(TestPanelType type, int tab) {
        Services::Core()->EventsHub().Rise(std::make_shared<TabSwitchedDataSet<TestPanelType>>(type, tab));
        driver.Step(2);
    }
    // The panel must have loaded before, because the result of the search is dereferenced
    // directly. It may be closed by now.
    TestPanel& Panel(TestPanelType type) { return static_cast<TestPanel&>(*manager.FindCurrentPanel(type)); }

    // Initialized after the base class, whose constructor was given RegisterPanels, so the panel
    // types are known when the template is opened.
    TestPanelsManager& manager = *Open("panels/manager").Get<TestPanelsManager>();
};

TEST_F(PanelsManagerTest, StackFollowsOpenedAndClosedPanels) {
    // The steps form one sequence: each starts from the stack that the previous one left, so
    // inserting or moving a step changes what the later ones must expect. "Home. Hero+ Hero+"
    // lists one panel twice: the shop and the popup are dropped and Hero is added again above its
    // older entry. Closing Hero then removes both entries.
    const struct {
        const char* what;
        std::function<void()> act;
        const char* stack;
    } steps[] = {
        {"home", [&] { Show(Home); }, "Home+"},
        {"the last panel stays", [&] { manager.ClosePanel(Home); }, "Home+"},
        {"a popup", [&] { Show(Popup); }, "Home+ Popup+"},
        {"the same popup again", [&] { Show(Popup); }, "Home+ Popup+"},
        {"a popup over the popup", [&] { Show(Confirm); }, "Home+ Popup+ Confirm+"},
        {"closing the popup below", [&] { manager.ClosePanel(Popup); }, "Home+"},
        {"closing a closed popup", [&] { manager.ClosePanel(Popup); }, "Home+"},
        {"a popup again", [&] { Show(Popup); }, "Home+ Popup+"},
        {"home below the popup", [&] { Show(Home); }, "Home+"},
        {"a popup once more", [&] { Show(Popup); }, "Home+ Popup+"},
        {"a screen closes popups", [&] { Show(Hero); }, "Home. Hero+"},
        {"a screen over a kept one", [&] { Show(Shop); }, "Home. Hero. Shop+"},
        {"a popup over screens", [&] { Show(Popup); }, "Home. Hero. Shop+ Popup+"},
        {"the shop is not kept", [&] { Show(Hero); }, "Home. Hero+ Hero+"},
        {"back", [&] { manager.ClosePanel(Hero); }, "Home+"},
        {"a screen", [&] { Show(Hero); }, "Home. Hero+"},
        {"home closes the others", [&] { Show(Home); }, "Home+"},
    };
    for (const bool areAnimated : {false, true}) {
        TestPanel::areAnimated = areAnimated;
        for (const auto& [what, act, stack] : steps) {
            act();
            // Steps that call ClosePanel directly haven't waited for the animation yet.
            driver.Wait(ANIMATION_SECONDS);
            EXPECT_EQ(Stack(), stack) << what << (areAnimated ? ", animated" : "");
        }
        // Unlike ClosePanel, this removes the last panel too, so the second pass starts from an
        // empty stack like the first.
        manager.ForceCloseAllPanels();
        EXPECT_EQ(Stack(), "");
        EXPECT_FALSE(driver.Sees("Home"));
    }
    EXPECT_EQ(Problems(), "");
}

TEST_F(PanelsManagerTest, ShowPanelAfterLoadingIsQueuedWhileAPanelLoads) {
    manager.ShowPanel(Home);
    // Home is still loading, so this request is dropped and logged rather than queued.
    manager.ShowPanel(Hero);
    WaitFor(Home);
    EXPECT_EQ(Stack(), "Home+");
    EXPECT_NE(log.find("loading panel, skipping request to show panel Hero"), std::string::npos);

    manager.ShowPanel(Popup);
    // Both requests wait for the popup to load. Hero is a screen and closes that popup when it
    // opens, which is why the popup is missing from the stack below.
    manager.ShowPanelAfterLoading(Hero, {}, 2);
    manager.ShowPanelAfterLoading(Confirm);
    WaitFor(Confirm);
    EXPECT_EQ(Stack(), "Home. Hero+ Confirm+") << "both queued panels open, in this order";
    EXPECT_EQ(Panel(Hero).tab, 2);

    manager.ShowPanel(Shop);
    manager.ForceCloseAllPanels();
    // The popup was loaded earlier in this test, but the shop wasn't. The shop still finishes
    // loading, so WaitFor finds it, yet it is never set up.
    manager.ShowPanelAfterLoading(Popup);
    WaitFor(Shop);
    EXPECT_EQ(Stack(), "Popup+") << "ForceCloseAllPanels also drops the panel that is loading";
    EXPECT_EQ(Panel(Shop).setups, 0);
    EXPECT_EQ(Problems(), "");
}

TEST_F(PanelsManagerTest, ShowPanelAloneClosesTheOthersOnceItHasLoaded) {
    Show(Home);
    Show(Hero);
    manager.ShowPanel(Popup);
    manager.ShowPanelAfterLoading(Confirm);
    manager.ShowPanelAlone(Shop);
    // The old panels stay until the shop can replace them; closing them at the request would leave
    // the screen empty while it loads.
    EXPECT_EQ(Stack(), "Home. Hero+");
    WaitFor(Shop);
    EXPECT_EQ(Stack(), "Shop+") << "earlier requests are dropped";
    EXPECT_FALSE(Panel(Hero).Owner().IsActiveSelf());
    EXPECT_EQ(Problems(), "");
}

TEST_F(PanelsManagerTest, ClosingPanelIgnoresTaps) {
    Show(Home);
    int taps = 0;
    Show(Shop);
    Show(Popup);
    engine::Node& close = *Panel(Popup).Owner().Find("Close");
    close.Get<engine::Button>()->Clicked().Subscribe([&] { ++taps; });
    // The first tap starts the closing. The other two arrive while the popup fades out and must
    // neither count as clicks nor fall through to the shop.
    for (int i = 0; i < 3; ++i) driver.Tap(close);
    EXPECT_EQ(taps, 1);
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home. Shop+") << "the taps don't reach the shop behind the popup";
    Show(Popup);
    // The same node is reused when the popup reopens, so the subscription still counts, and the
    // popup has to accept taps again.
    driver.Tap(close);
    EXPECT_EQ(taps, 2);
}

TEST_F(PanelsManagerTest, PopupReopenedWhileClosingKeepsItsNewSetup) {
    Show(Home);
    Show(Popup);
    manager.ClosePanel(Popup);
    driver.Step(3);
    // Makes sure that the popup is still fading out; otherwise the next call would be an ordinary
    // opening.
    ASSERT_TRUE(Panel(Popup).IsVisible());
    // The end of the interrupted closing must not hide the popup or undo the setup with tab 2.
    manager.ShowPanel(Popup, {}, 2);
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home+ Popup+");
    EXPECT_EQ(Panel(Popup).tab, 2);
}

TEST_F(PanelsManagerTest, PopupThatClosesItselfDuringItsSetupIsNotShown) {
    Show(Home);
    // Makes the popup close itself while it is being set up, before it has been shown. The manager
    // must not go on to activate or sort it afterwards.
    TestPanel::closing = Popup;
    Show(Popup);
    EXPECT_EQ(Stack(), "Home+");
    EXPECT_FALSE(Panel(Popup).Owner().IsActiveSelf());
    EXPECT_EQ(manager.sorted, std::vector{Home});
}

TEST_F(PanelsManagerTest, PanelsAreSortedAgainWhenAScreenHasClosedThePopups) {
    Show(Home);
    Show(Popup);
    Show(Hero);
    // The popup would still be listed here if the last sorting had run before the screen closed
    // it.
    EXPECT_EQ(manager.sorted, (std::vector{Home, Hero}));
}

TEST_F(PanelsManagerTest, CoveredScreenIsHiddenOnceThePopupIsOpaque) {
    Show(Home);
    Show(Cover);
    // A popup leaves the screen below enabled, so Home is "-" here and not "." as it is under
    // another screen.
    EXPECT_EQ(Stack(), "Home- Cover+");
    manager.ClosePanel(Cover);
    Show(Hero);
    // The home screen is still appearing when the popup opens over it.
    manager.ClosePanel(Hero);
    driver.Wait(0.1f);
    manager.ShowPanel(Cover);
    // Until the popup is opaque, the screen behind it shows through and must not be hidden in any
    // frame.
    for (; !Panel(Cover).IsOpaque(); driver.Step()) EXPECT_TRUE(Panel(Home).IsVisible());
    EXPECT_EQ(Stack(), "Home- Cover+");
    manager.ClosePanel(Cover);
    // No frame runs between the two calls: the screen has to be back before the popup starts to
    // fade.
    EXPECT_TRUE(Panel(Home).IsVisible());
}

TEST_F(PanelsManagerTest, MissingTemplateIsReportedAndOtherPanelsStillOpen) {
    Show(Home);
    manager.ShowPanel(Lost);
    // WaitFor can't be used here, since this panel never loads.
    driver.Step();
    EXPECT_EQ(Stack(), "Home+");
    EXPECT_NE(Problems().find("cannot find panel prefab resource path"), std::string::npos);
    EXPECT_NE(Problems().find("Could not find panel of type: Lost"), std::string::npos);
    // Requests are skipped while a panel loads, so this also shows that the failed load has ended
    // that state.
    Show(Popup);
    EXPECT_EQ(Stack(), "Home+ Popup+");
}

TEST_F(PanelsManagerTest, TabSwitchesAreAddedToTheStack) {
    Show(Home);
    Show(Hero);
    SwitchTab(Hero, 1);
    // Repeating the same tab adds no entry; the two Hero entries are the original one and the one
    // for tab 1.
    SwitchTab(Hero, 1);
    EXPECT_EQ(Stack(), "Home. Hero+ Hero+");
    EXPECT_EQ(manager.GetLastSettings(Hero).second, 1);
    EXPECT_EQ(Panel(Hero).setups, 1) << "the panel already shows the tab";
    Show(Shop);
    manager.ClosePanel(Shop);
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Panel(Hero).tab, 1) << "it returns to the tab that was open before";
    Show(Home);

    SwitchTab(Home, 2);
    EXPECT_EQ(Stack(), "Home+ Home+");
    SwitchTab(Home, 0);
    EXPECT_EQ(Stack(), "") << "home isn't on the stack while it shows its main tab";
    // Opening a popup puts Home back on the stack below it, so that closing the popup has a panel
    // to return to.
    Show(Popup);
    EXPECT_EQ(Stack(), "Home+ Popup+");
    driver.Tap("Popup/Close");
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home+") << "the popup can be closed";

    Show(Popup);
    SwitchTab(Popup, 1);
    // The popup has two entries now, one for each tab. If the tap removed just one, the stack
    // would end in "Popup+ Popup+" after reopening.
    driver.Tap("Popup/Close");
    Show(Popup);
    EXPECT_EQ(Stack(), "Home+ Popup+") << "one tap closes all tabs of a popup";
}

TEST_F(PanelsManagerTest, LateTabSwitchEventLosesNoPanel) {
    Show(Home);
    Show(Popup);
    SwitchTab(Home, 2);
    // The new entry goes next to Home's own and not on top, where it would cover the popup's
    // entry.
    EXPECT_EQ(manager.BackStack(), (std::vector{Home, Home, Popup}));
    // With a popup above it, Home keeps one entry on its main tab; alone it would leave the stack.
    SwitchTab(Home, 0);
    EXPECT_EQ(Stack(), "Home+ Popup+");
    driver.Tap("Popup/Close");
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home+");

    Show(Hero);
    for (const int tab : {0, 2}) SwitchTab(Home, tab);
    EXPECT_EQ(Stack(), "Home. Hero+") << "the home panel isn't on screen";
}

TEST_F(PanelsManagerTest, ForceCloseAllPanelsAlsoClosesPanelsThatAreBeingHidden) {
    Show(Home);
    Show(Shop);
    manager.ShowPanel(Popup);
    WaitFor(Popup);
    Show(Hero);
    manager.ShowPanel(Shop);
    driver.Wait(ANIMATION_SECONDS);
    // The shop is dropped from the stack as soon as Hero replaces it but is still fading out, so
    // closing just the panels on the stack would miss it.
    manager.ShowPanel(Hero);
    driver.Wait(0.1f);
    ASSERT_TRUE(Panel(Shop).Owner().IsActiveSelf()) << "it is still closing";
    manager.ForceCloseAllPanels();
    for (const TestPanelType type : {Home, Shop, Popup, Hero})
        EXPECT_FALSE(Panel(type).Owner().IsActiveSelf()) << engine::EnumName(type);
}

TEST_F(PanelsManagerTest, PanelOpenedInPanelClosedEventStaysOpen) {
    struct Follower : WeakTarget {
        explicit Follower(TestPanelsManager& m) : manager(m) {}
        void OnClosed(const GamePanel<TestPanelType, PanelSettings>& panel) {
            if (panel.Type() == Hero) manager.ShowPanel(Popup);
        }
        TestPanelsManager& manager;
    } follower(manager);
    // Loads the popup in advance. The listener opens it later, and the wait after that advances
    // the test's clock without giving a load real time.
    Show(Popup);
    manager.ForceCloseAllPanels();
    Show(Home);
    Show(Hero);
    manager.PanelClosedEvent().Subscribe<&Follower::OnClosed>(&follower);
    manager.ClosePanel(Hero);
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home+ Popup+");
}

TEST_F(PanelsManagerTest, ScreenReopenedWhileClosingIsOnTheStack) {
    Show(Home);
    Show(Shop);
    Show(Hero);
    manager.ClosePanel(Hero);
    driver.Wait(ANIMATION_SECONDS);
    manager.ShowPanel(Shop);
    driver.Wait(ANIMATION_SECONDS);
    // The shop leaves the stack here: "Home. Shop+" becomes "Home. Hero+". Reopening it before it
    // has faded out must add it again.
    manager.ShowPanel(Hero);
    driver.Wait(0.1f);
    manager.ShowPanel(Shop);
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home. Hero. Shop+");
}

TEST_F(PanelsManagerTest, AScreenIsAlwaysVisibleDuringQuickChanges) {
    Show(Home);
    Show(Hero);
    // The requests follow one another without waiting for the animations, so screens are turned
    // around while they appear or disappear.
    const std::function<void()> steps[] = {
        [&] { manager.ClosePanel(Hero); }, [&] { manager.ShowPanel(Hero); },
        [&] { manager.ClosePanel(Hero); }, [&] { manager.ShowPanel(Home); },
        [&] { manager.ShowPanel(Hero); },  [&] { manager.ShowPanel(Home); },
    };
    for (const auto& step : steps) {
        step();
        for (int frame = 0; frame < 6; ++frame) {
            EXPECT_TRUE(Panel(Home).IsVisible() || Panel(Hero).IsVisible()) << &step - steps << " " << frame;
            driver.Step();
        }
    }
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home+");
}

TEST_F(PanelsManagerTest, FirstScreenStaysVisibleUntilTheNextHasAppeared) {
    // The manager reference dangles from here on, so Stack() and WaitFor() can't be used, and the
    // waiting loop is repeated with the new manager.
    engine::Destroy(manager.Owner());
    auto& started = *Open("panels/started").Get<TestPanelsManager>();
    started.ShowPanel(Home);
    driver.WaitUntil(
        [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            return started.FindCurrentPanel(Home);
        },
        30);
    // No one has requested Hero: it comes with the template and has to cover the time until Home
    // has faded in.
    EXPECT_TRUE(driver.Sees("Hero"));
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_FALSE(driver.Sees("Hero"));
}

TEST_F(PanelsManagerTest, ThrowingPanelOrListenerDoesNotBlockOtherPanels) {
    tests::ExpectExceptions();
    struct Faulty : WeakTarget {
        void OnOpened(const GamePanel<TestPanelType, PanelSettings>&) {
            throw std::runtime_error("a faulty listener");
        }
    } listener;
    manager.PanelOpenedEvent().Subscribe<&Faulty::OnOpened>(&listener);
    // Both the Home panel and the listener throw, yet the queued Hero must still open and closing
    // it must still lead back to Home.
    TestPanel::failing = Home;
    manager.ShowPanel(Home);
    manager.ShowPanelAfterLoading(Hero);
    WaitFor(Hero);
    EXPECT_EQ(Stack(), "Home. Hero+");
    manager.ClosePanel(Hero);
    driver.Wait(ANIMATION_SECONDS);
    EXPECT_EQ(Stack(), "Home+");
    EXPECT_NE(Problems().find("a faulty panel"), std::string::npos);
    EXPECT_NE(Problems().find("a faulty listener"), std::string::npos);
}

TEST_F(PanelsManagerTest, BackKeyClosesThePanelsThenAsksToQuit) {
    Show(Home);
    Show(Hero);
    Show(Popup);
    const engine::Vec2 middle = engine::MiddleOnScreen(driver.Find("Hero"));
    // A non-empty result names something in the way: the popup keeps taps from the screen behind
    // it.
    EXPECT_NE(engine::FindObstacle(driver.Find("Hero"), middle, engine::TouchKind::Tap), "");
    // The first two presses close the popup and Hero. The third finds just Home, which stays, and
    // sets closeTheGame; the check before each press shows that it wasn't set earlier.
    for (const char* const stack : {"Home. Hero+", "Home+", "Home+"}) {
        EXPECT_FALSE(manager.closeTheGame);
        driver.PressBack();
        driver.Wait(ANIMATION_SECONDS);
        EXPECT_EQ(Stack(), stack);
    }
    ASSERT_TRUE(manager.closeTheGame);
    EXPECT_FALSE(driver.GetEngine().HasQuit());
    // Setting the callback doesn't quit yet; calling it does, as seen after the next frame.
    manager.closeTheGame();
    driver.Step();
    EXPECT_TRUE(driver.GetEngine().HasQuit());
}

}  // namespace
}  // namespace framework
