/*
 * Tests paged scrolling: a pager that snaps to one of three lists, the tabs that follow it, and
 * the lists that scroll inside it. Touches are simulated, and each test then waits for the snap
 * animation and checks the resulting page, position and tabs. The later tests cover snap events,
 * contents too small to scroll, and a vertical snap view on a screen of its own.
 */
#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/canvas/SideScroll.h"
#include "framework/ui/ScrollRectEx.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TabsViewConstantScrollable.h"
#include "framework/ui/TextSetter.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

/// Three lists side by side under a row of tabs, operated by touch.
class PagerTest : public UiFixture {
protected:
    PagerTest() {
        Fill("PlayerList", 30);
        Fill("GuildList", 30);
        Fill("ChatList", 30);
        // Gives the new entries a few frames to be laid out before a test touches them.
        driver.Step(4);
    }

    void Fill(const char* name, int count) {
        // Slots count from 0 but their texts from 1, so "Entry 31" is on the slot with index 30.
        driver.Find<ScrolledSlots>(name).RebuildSlots<TextSetter>(
            count, [](TextSetter& slot, int i) { slot.SetText("Entry " + std::to_string(i + 1)); });
    }

    /// Returns the names of the tabs that look selected.
    std::string SelectedTabs() {
        // The names are joined without a gap. Two selected tabs would give "PlayersGuilds", so a
        // match with one name also proves that the others are off.
        std::string selected;
        for (const char* const name : {"Players", "Guilds", "Chat"})
            if (canvas.Find("Tabs")->Find(name)->Find("On")->IsActive()) selected += name;
        return selected;
    }

    // Checks that no snap or drag has left anything behind. The three pages lie at positions 0,
    // 0.5 and 1, which is half the page number.
    void ExpectAtRest(int page, const std::string& tab) {
        EXPECT_EQ(snap.CurrentTarget(), page);
        EXPECT_NEAR(pager.NormalizedPosition(0), static_cast<float>(page) / 2, 1e-4f);
        EXPECT_EQ(SelectedTabs(), tab);
        EXPECT_FALSE(snap.IsLerping());
        EXPECT_TRUE(pager.Inertia());
    }

    void SavePicture(const std::string& name) {
        driver.SavePicture(testing::TempDir() + "lists/" + name + ".png");
    }

    // Opens the screen, so it has to be initialised before the views that are looked up on it.
    engine::Node& canvas = Open("pager");
    ScrollRectEx& pager = driver.Find<ScrollRectEx>("Pager");
    ScrollRectSnap& snap = driver.Find<ScrollRectSnap>("Pager");
    ScrollRectEx& players = driver.Find<ScrollRectEx>("PlayerList");
};

TEST_F(PagerTest, SwipesAndTabButtonsTurnThePages) {
    ExpectAtRest(0, "Players");
    SavePicture("players");
    driver.Swipe("Pager", {-150, 0});
    EXPECT_FALSE(pager.IsDragged());
    // The swipe is still being animated after 0.1 s and has to be finished after 0.4 s in all.
    driver.Wait(0.1f);
    EXPECT_TRUE(snap.IsLerping());
    SavePicture("swiping");
    driver.Wait(0.3f);
    ExpectAtRest(1, "Guilds");

    driver.Swipe("Pager", {150, 0});
    driver.Wait(0.4f);
    ExpectAtRest(0, "Players");

    driver.Tap("Tabs/Chat");
    driver.Wait(0.4f);
    ExpectAtRest(2, "Chat");
    SavePicture("chat");
    // There is no page after the last one, so the pager has to come back to it.
    driver.Swipe("Pager", {-150, 0});
    driver.Wait(0.6f);
    ExpectAtRest(2, "Chat");
    EXPECT_EQ(Problems(), "");
}

TEST_F(PagerTest, SwipeBesideThePagerTurnsThePage) {
    engine::Node& space = canvas.AddChild("Space");
    space.SetSize({100, 300});
    // Alpha 0 keeps the image invisible. The side scroll then passes drags on this area to the
    // pager.
    space.Add<engine::Image>().SetColor({1, 1, 1, 0});
    space.Add<engine::SideScroll>().SetContent(&pager.Owner());
    driver.Swipe("Space", {-150, 0});
    driver.Wait(0.4f);
    ExpectAtRest(1, "Guilds");
}

TEST_F(PagerTest, QuickSwipeOrLongDragTurnsThePage) {
    // The first 16 units only turn the press into a drag. They don't move the pages.
    const struct {
        float way;
        float seconds;
        int page;
    } cases[] = {{-78, 0.1f, 1}, {-75, 0.1f, 0}, {-150, 0.5f, 0}, {-400, 0.5f, 1}};
    // With 16 units lost, the first case moves the pages by 62 units in 0.1 s and turns the page,
    // while the second moves them by only 59 and doesn't. At 0.5 s the drag is too slow to count
    // as a swipe, so distance decides: 150 units fall back and 400 turn the page.
    for (const auto& [way, seconds, page] : cases) {
        // Jumps back to the first page, so that each case starts from the same place.
        snap.Snap(0, true);
        driver.Step(2);
        driver.Press("Pager");
        driver.Move({way, 0}, seconds);
        driver.Release();
        driver.Wait(0.4f);
        EXPECT_EQ(snap.CurrentTarget(), page) << way << " in " << seconds << " s";
    }
}

TEST_F(PagerTest, DragStaysWithOneScrollViewUntilItEnds) {
    const float top = players.NormalizedPosition(1);
    driver.Press("PlayerList");
    // The movement is mostly sideways, so the drag goes to the pager although it began on the
    // list.
    driver.Move({-60, 10});
    EXPECT_TRUE(pager.IsDragged());
    // The tabs can't be used while the pages are dragged, or a tap could ask for another page in
    // the middle of the drag.
    EXPECT_FALSE(canvas.Find("Tabs")->Get<engine::CanvasGroup>()->Interactable());
    driver.Move({0, 300});
    // The 300 units upwards belong to the pager's drag, so the list must not have moved at all.
    EXPECT_EQ(players.NormalizedPosition(1), top);
    driver.Release();
    driver.Wait(0.4f);
    EXPECT_TRUE(canvas.Find("Tabs")->Get<engine::CanvasGroup>()->Interactable());

    driver.Press("PlayerList");
    // Now the movement is mostly vertical, so the list takes the drag and the later 300 units
    // sideways must not turn the page.
    driver.Move({10, 60});
    EXPECT_TRUE(players.IsBeingDragged());
    driver.Move({-300, 0});
    driver.Release();
    driver.Wait(0.4f);
    EXPECT_LT(players.NormalizedPosition(1), top);
    ExpectAtRest(0, "Players");
}

TEST_F(PagerTest, ListPassesSidewaysDragsToItsParentScrollAndSnap) {
    players.SetParentScroll(&pager);
    players.SetParentSnap(&snap);
    driver.Press("PlayerList");
    driver.Move({-200, 10});
    // The list remains the one being dragged and hands the sideways movement on, so both views
    // report a drag.
    EXPECT_TRUE(players.IsBeingDragged());
    EXPECT_TRUE(pager.IsDragged());
    // Hiding the list now must not leave the pager waiting for the end of the drag.
    players.Owner().SetActive(false);
    EXPECT_FALSE(pager.IsDragged());
    // The drag ended when the list was hidden, so this release must have no further effect.
    driver.Release();
    players.Owner().SetActive(true);
    driver.Wait(0.4f);

    const engine::Vec2 place = engine::MiddleOnScreen(players.Owner());
    // Sends events with a finger number, which the driver's simpler calls don't take. `way` is
    // measured from the middle of the list, not from the finger's last position.
    const auto send = [&](engine::InputKind kind, int finger, engine::Vec2 way) {
        driver.Send({.kind = kind, .pointer = finger, .position = place + way});
    };
    send(engine::InputKind::PointerDown, 1, {});
    send(engine::InputKind::PointerMove, 1, {0, 50});
    send(engine::InputKind::PointerDown, 2, {});
    send(engine::InputKind::PointerMove, 2, {-50, 0});
    // The first finger leaves while the second is still down. After both are up, neither may have
    // left a drag behind.
    send(engine::InputKind::PointerUp, 1, {0, 50});
    send(engine::InputKind::PointerUp, 2, {-50, 0});
    EXPECT_FALSE(players.IsDragged()) << "a second finger's sideways drag doesn't take over from the first";

    driver.Swipe("Pager", {-150, 0});
    driver.Wait(0.4f);
    EXPECT_FALSE(snap.IsLerping());
    // Only a lower limit is checked, since the drags above may have turned a page too.
    EXPECT_GE(snap.CurrentTarget(), 1);
}

TEST_F(PagerTest, PullingDownFarEnoughRaisesThePullEvents) {
    struct Listener : WeakTarget {
        void OnStart() { log += "start "; }
        void OnEnd() { log += "end "; }
        std::string log;
    } listener;
    players.OnPullStart().Subscribe<&Listener::OnStart>(&listener);
    players.OnPullEnd().Subscribe<&Listener::OnEnd>(&listener);

    // At half the finger's speed, the content moves by at most 75 units here, too little for a
    // pull.
    driver.Drag("PlayerList", {0, -150});
    driver.Wait(1);
    EXPECT_EQ(listener.log, "") << "the content moves only half as far as the finger";
    driver.Press("PlayerList");
    driver.Move({0, -350});
    EXPECT_EQ(listener.log, "start ");
    SavePicture("pull");
    // The finger is now only 50 units below its start, so letting go must not raise the end event.
    driver.Move({0, 300});
    driver.Wait(0.2f);
    driver.Release();
    driver.Wait(1);
    EXPECT_EQ(listener.log, "start ") << "the finger moved back before its release";

    driver.Drag("PlayerList", {0, -350});
    driver.Wait(1);
    // The log still holds the first "start" from the pull that was taken back.
    EXPECT_EQ(listener.log, "start start end ");
    // After the pull the list has to return to its top, which is position 1.
    EXPECT_NEAR(players.NormalizedPosition(1), 1, 1e-4f);
}

TEST_F(PagerTest, ChatFollowsNewEntriesUnlessScrolledUp) {
    driver.Tap("Tabs/Chat");
    driver.Wait(0.4f);
    auto& chat = driver.Find<ScrollRectEx>("ChatList");
    // Position 0 is the lower end, where this list already stands before anything is added.
    EXPECT_EQ(chat.NormalizedPosition(1), 0);
    Fill("ChatList", 31);
    driver.Step(3);
    EXPECT_EQ(chat.NormalizedPosition(1), 0);
    EXPECT_TRUE(driver.Sees("Entry 31"));

    driver.Drag("ChatList", {0, -300});
    // Remembers the content's upper edge and not the normalized position, which changes as soon as
    // the content grows even if the entries stay in place.
    const float place = chat.Content()->OffsetMax().y;
    Fill("ChatList", 32);
    driver.Step(3);
    EXPECT_EQ(chat.Content()->OffsetMax().y, place);
    EXPECT_FALSE(driver.Sees("Entry 32"));

    auto& slots = driver.Find<ScrolledSlots>("ChatList");
    slots.ScrollTo(10);
    driver.Step();
    // ScrollTo puts the slot in the middle of the view, so the two centres have to agree.
    EXPECT_NEAR(chat.Content()->Child(10).WorldBounds().Center().y, chat.Owner().WorldBounds().Center().y,
                0.1f);
}

TEST_F(PagerTest, ListThatStartsOverIsResetWhenReactivatedButNotWhenCovered) {
    auto& guilds = driver.Find<ScrollRectEx>("GuildList");
    for (ScrollRectEx* const list : {&players, &guilds}) list->SetNormalizedPosition(1, 0.25f);
    // Fades the canvas out and in, as the panels manager does with a screen that a popup covers completely.
    auto& group = canvas.Add<engine::CanvasGroup>();
    for (const float alpha : {0.0f, 1.0f}) {
        group.SetAlpha(alpha);
        driver.Step(2);
    }
    // Only the transparency changed and the nodes stayed active, so the list keeps its place.
    EXPECT_NEAR(guilds.NormalizedPosition(1), 0.25f, 1e-3f);
    for (const bool isShown : {false, true}) {
        canvas.SetActive(isShown);
        driver.Step(2);
    }
    // Deactivating the canvas sends this list back to its top, while the other one, which isn't
    // set to start over, stays at 0.25.
    EXPECT_EQ(guilds.NormalizedPosition(1), 1);
    EXPECT_NEAR(players.NormalizedPosition(1), 0.25f, 1e-3f);
}

TEST_F(PagerTest, OnlyTheLatestSnapRequestIsCarriedOut) {
    struct Listener : WeakTarget {
        void OnBegin() { log += "begin "; }
        void OnEnd() { log += "end "; }
        void OnIndex(const int& index) { log += std::to_string(index) + " "; }
        void OnObject(const engine::Ref<engine::Node>& page) { log += page->Name() + " "; }
        void OnChanged(const int& index) { log += "changed" + std::to_string(index) + " "; }
        std::string log;
    } listener;
    snap.OnSnapBeginEvent().Subscribe<&Listener::OnBegin>(&listener);
    snap.OnSnapEndEvent().Subscribe<&Listener::OnEnd>(&listener);
    snap.OnDragEndIndexEvent().Subscribe<&Listener::OnIndex>(&listener);
    snap.OnDragEndEvent().Subscribe<&Listener::OnObject>(&listener);
    snap.TargetIndexChangedEvent().Subscribe<&Listener::OnChanged>(&listener);

    // Neither request takes effect before the next step, so the second can replace the first
    // without any event for page 1.
    snap.Snap(1, false);
    snap.Snap(2, false);
    EXPECT_EQ(listener.log, "");
    driver.Wait(0.4f);
    // The order matters too: first the new target, then the beginning and end of the movement, and
    // at last the page's number and object.
    EXPECT_EQ(listener.log, "changed2 begin end 2 Chat ");
    listener.log.clear();
    snap.Snap(2, true);
    driver.Step();
    // The target was already 2, so no change is reported. An immediate snap still raises the other
    // events, all within one step.
    EXPECT_EQ(listener.log, "begin end 2 Chat ");

    // A deactivated child doesn't count as a page.
    engine::Node& guilds = *pager.Content()->Find("Guilds");
    guilds.SetActive(false);
    // A hidden page can still be the target when it is given as a node.
    snap.Snap(&guilds, false);
    driver.Wait(0.4f);
    EXPECT_EQ(snap.GetCenteredObject(), &guilds);
    snap.Snap(pager.Content()->Find("Chat"), true);
    driver.Step();
    // With Guilds hidden, Players is page 0 and Chat page 1. Chat is now the last page and thus
    // lies at position 1.
    EXPECT_EQ(snap.CurrentTarget(), 1);
    EXPECT_EQ(pager.NormalizedPosition(0), 1);
}

TEST_F(PagerTest, ContentThatCannotScrollKeepsAFinitePosition) {
    // In these sizes the distance to scroll can be zero or negative. Dividing by it would give an
    // infinite or undefined position, which would then spread through the layout.
    for (const engine::Vec2 size : {engine::Vec2{0, 0}, engine::Vec2{-50, -50}, engine::Vec2{100, 100}}) {
        for (ScrollRectEx* const view : {&pager, &players}) {
            view->Owner().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
            view->Owner().SetSizeDelta(size);
        }
        Fill("PlayerList", 0);
        // Tries a single page for the positive size and no override for the others. With one page
        // there is no gap between pages to divide by.
        snap.OverrideChildrenCount(size.x > 0 ? 1 : 0);
        snap.Snap(1, false);
        players.SetNormalizedPositionFast({0.5f, 0.5f});
        driver.Wait(0.4f);
        // The list has no slots at this moment, so the call must cope with an index that doesn't
        // exist.
        driver.Find<ScrolledSlots>("PlayerList").ScrollTo(0);
        Fill("PlayerList", 1);
        driver.Step(2);
        driver.Find<ScrolledSlots>("PlayerList").ScrollTo(0);
        int first = 0, second = 0;
        snap.GetNearestScreens(first, second);
        EXPECT_GE(first, 0);
        for (ScrollRectEx* const view : {&pager, &players}) {
            const engine::Vec2 position = view->NormalizedPosition();
            EXPECT_TRUE(std::isfinite(position.x) && std::isfinite(position.y));
            EXPECT_TRUE(std::isfinite(view->Content()->AnchoredPosition().Length()));
        }
    }
}

using ScrollRectSnapTest = UiFixture;

TEST_F(ScrollRectSnapTest, OverriddenPageCountSpreadsThePagesEvenly) {
    engine::Node& canvas = Open("rows");
    engine::Node& view = *canvas.Find("View");
    auto& snap = view.Add<ScrollRectSnap>();
    auto* const scroll = view.Get<engine::ScrollRect>();
    // With horizontal snapping off, the pages follow the vertical axis, where position 1 is the
    // top.
    snap.EnableHorizontalSnap(false);
    snap.OverrideChildrenCount(5);
    // Five pages leave four equal gaps, so page 1 lies at 1 - 1/4 = 0.75 and page 4 at 0. Page 7
    // doesn't exist and is treated as the last one.
    const std::pair<int, float> places[] = {{0, 1}, {1, 0.75f}, {4, 0}, {7, 0}};
    for (const auto& [index, position] : places) {
        snap.Snap(index, true);
        driver.Step(2);
        EXPECT_NEAR(scroll->NormalizedPosition(1), position, 1e-4f) << index;
    }
    // Without the override, the rows are the pages. Snapping aligns their upper edges.
    snap.OverrideChildrenCount(0);
    snap.Snap(1, true);
    driver.Step(2);
    // The upper edge of the second row lies 400 units down and the content can scroll by 700,
    // which gives about 0.43.
    EXPECT_NEAR(scroll->NormalizedPosition(1), 1 - 400 / 700.0f, 1e-4f);
}

}  // namespace
}  // namespace framework
