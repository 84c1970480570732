/*
 * Checks the sizes and positions that layout groups and fitters give to nodes, without drawing
 * anything. Tests build a small tree below a root node, step the engine and compare each child's
 * box, measured from the parent's upper-left corner. A second fixture nests rows of wrapping texts
 * in a list, where heights depend on widths, and counts how often each text is laid out. This
 * shows that a layout settles in one step and that a change affects no more than it has to.
 */
#include <gtest/gtest.h>

#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/ContentFitter.h"
#include "engine/canvas/GridGroup.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/StackGroup.h"
#include "engine/core/Engine.h"

namespace engine {
namespace {

/// The position and size that a layout gives a child. The position is that of its upper-left corner, relative
/// to the parent's.
struct Box {
    float left, top, width, height;
    bool operator==(const Box&) const = default;
    friend std::ostream& operator<<(std::ostream& out, const Box& b) {
        return out << "(" << b.left << ", " << b.top << ", " << b.width << ", " << b.height << ")";
    }
};

// Turns positions that go up from the parent's origin into distances from its upper-left corner.
// If the parent spans -200 to 200 and -50 to 50, a child from (20, -35) to (70, -5) gives left 220
// and top 50 - -5 = 55.
Box BoxOf(const Node& node) {
    const Rect parent = node.Parent()->Rect();
    const Rect rect{node.LocalPosition().XY() + node.Rect().position, node.Rect().size};
    return {rect.position.x - parent.position.x, parent.Max().y - rect.Max().y, rect.size.x, rect.size.y};
}

class LayoutTest : public testing::Test {
protected:
    Node& Add(Node& parent, Vec2 size) {
        Node& node = parent.AddChild("node" + std::to_string(parent.ChildCount()));
        node.SetSizeDelta(size);
        return node;
    }
    // A value of -1 leaves that property unset. The node's own size is 1 by 1, so a box that is 1
    // wide shows that the element gave no width.
    Node& AddElement(Node& parent, Vec2 preferred, Vec2 min = {-1, -1}, Vec2 flexible = {-1, -1}) {
        Node& node = Add(parent, {1, 1});
        auto& element = node.Add<LayoutElement>();
        element.SetPreferred(preferred);
        element.SetMin(min);
        element.SetFlexible(flexible);
        return node;
    }
    std::vector<Box> Boxes(const Node& parent) {
        std::vector<Box> boxes;
        for (int i = 0; i < parent.ChildCount(); ++i) boxes.push_back(BoxOf(parent.Child(i)));
        return boxes;
    }

    // Declared before root, which lives in this engine's scene.
    Engine engine{{}};
    Node& root = engine.GetScene().Create("root");
};

using LayoutGroups = LayoutTest;

TEST_F(LayoutGroups, RowAlignsExpandsAndShrinksChildren) {
    root.SetSizeDelta({400, 100});
    auto& row = root.Add<HorizontalGroup>();
    // The order is left, right, top, bottom. In a row of 400 by 100 this leaves 370 by 80 for the
    // children.
    row.SetPadding({10, 20, 5, 15});
    row.SetSpacing(10);
    row.SetChildAlign(Align::BottomRight);
    Add(root, {50, 30});
    AddElement(root, {100, 40}, {40, 0});
    engine.Step();
    // The children and their gap take 50 + 10 + 100 = 160, so the first starts at 400 - 20 - 160 =
    // 220. Their lower sides are at 100 - 15 = 85.
    EXPECT_EQ(Boxes(root), (std::vector<Box>{{220, 55, 50, 30}, {280, 45, 100, 40}})) << "aligned";

    row.SetExpand(Axes::Both);
    engine.Step();
    // The 370 - 160 = 210 left over are split evenly, 105 for each child, and both get the full
    // height of 80.
    EXPECT_EQ(Boxes(root), (std::vector<Box>{{10, 5, 155, 80}, {175, 5, 205, 80}})) << "expanded";

    row.SetExpand(Axes::None);
    row.SetReversed(true);
    engine.Step();
    // The expanded sizes must not have replaced the sizes that the children had on their own.
    EXPECT_EQ(Boxes(root), (std::vector<Box>{{330, 55, 50, 30}, {220, 45, 100, 40}}))
        << "reversed, with the original sizes";

    row.SetReversed(false);
    root.SetSizeDelta({160, 100});
    engine.Step();
    // There is room for 160 - 30 = 130, which is 30 too little. The second child may shrink to 40
    // and gives up all 30; the first has no smaller minimum.
    EXPECT_EQ(Boxes(root), (std::vector<Box>{{10, 55, 50, 30}, {70, 45, 70, 40}}))
        << "too narrow: only children with a smaller minimum size shrink";

    row.SetResize(Axes::None);
    root.Child(1).SetSizeDelta({60, 60});
    engine.Step();
    // With resizing off, the second child's own 60 by 60 counts, so the row takes 120 and starts
    // at 160 - 20 - 120 = 20.
    EXPECT_EQ(Boxes(root), (std::vector<Box>{{20, 55, 50, 30}, {80, 25, 60, 60}}))
        << "positioned but not resized";
}

// The preferred heights add up to 100 of 400. The other 300 are shared in the ratio 1 to 2, which
// gives 50 + 100 and 0 + 200. The second child is also flexible in width and fills all 100.
TEST_F(LayoutGroups, FlexibleChildrenShareSpaceLeftOver) {
    root.SetSizeDelta({100, 400});
    root.Add<VerticalGroup>();
    AddElement(root, {-1, 50});
    AddElement(root, {20, 50}, {-1, -1}, {1, 1});
    AddElement(root, {20, 0}, {-1, -1}, {-1, 2});
    engine.Step();
    EXPECT_EQ(Boxes(root), (std::vector<Box>{{0, 0, 1, 50}, {0, 50, 100, 150}, {0, 200, 20, 200}}));
}

TEST_F(LayoutGroups, GridFillsRowsOrColumns) {
    root.SetSizeDelta({250, 0});
    auto& grid = root.Add<GridGroup>();
    grid.SetCellSize({70, 40});
    grid.SetSpacing({10, 5});
    root.Add<ContentFitter>().SetHeight(ContentFitter::Fit::Preferred);
    for (int i = 0; i < 4; ++i) Add(root, {10, 10});
    engine.Step();
    // Three columns take 3 * 70 + 2 * 10 = 230 of 250, and a fourth wouldn't fit. So four cells
    // need two rows, 2 * 40 + 5 = 85 high.
    EXPECT_EQ(root.Size().y, 85) << "as many columns as fit";
    EXPECT_EQ(Boxes(root),
              (std::vector<Box>{{0, 0, 70, 40}, {80, 0, 70, 40}, {160, 0, 70, 40}, {0, 45, 70, 40}}));

    grid.SetColumns(2);
    grid.SetFillOrder(GridGroup::Order::Columns);
    grid.SetStartCorner(GridGroup::Corner::BottomRight);
    grid.SetChildAlign(Align::TopRight);
    engine.Step();
    // Two columns are 150 wide, so right alignment starts them at 100. Filling begins in the lower
    // right cell, goes up that column and then continues in the left one.
    EXPECT_EQ(Boxes(root),
              (std::vector<Box>{{180, 45, 70, 40}, {180, 0, 70, 40}, {100, 45, 70, 40}, {100, 0, 70, 40}}));
}

// Fill makes the row as wide as its parent, or wider if its children need more. One child of 100
// is centred in 300 and then in 200. Two children need 250, so the row outgrows its parent and the
// first child starts at 0, where scrolling begins.
TEST_F(LayoutGroups, ScrolledRowIsCentredWhileItFits) {
    root.SetSizeDelta({300, 50});
    Node& row = root.AddChild("row");
    row.SetPivot({0, 0.5f});
    row.SetAnchors({0, 0}, {1, 1});
    row.Add<HorizontalGroup>().SetChildAlign(Align::Top);
    row.Add<ContentFitter>().SetWidth(ContentFitter::Fit::Fill);
    Add(row, {100, 50});
    engine.Step();
    EXPECT_EQ(BoxOf(row.Child(0)).left, 100);
    root.SetSizeDelta({200, 50});
    engine.Step();
    EXPECT_EQ(BoxOf(row.Child(0)).left, 50);
    Add(row, {150, 50});
    engine.Step();
    EXPECT_EQ(BoxOf(row), (Box{0, 0, 250, 50}));
    EXPECT_EQ(BoxOf(row.Child(0)).left, 0);
}

TEST_F(LayoutGroups, AspectFitterKeepsRatioInEachMode) {
    root.SetSizeDelta({200, 100});
    Node& node = Add(root, {50, 80});
    auto& fitter = node.Add<AspectFitter>();
    fitter.SetRatio(0.5f);
    // The ratio is width divided by height. In a parent of 200 by 100, Inside is limited by the
    // height and gives 50 by 100, while Cover needs the full width and so a height of 400. All
    // cases use the same node one after another.
    const std::pair<AspectFitter::Mode, Vec2> cases[] = {{AspectFitter::Mode::Height, {50, 100}},
                                                         {AspectFitter::Mode::Inside, {50, 100}},
                                                         {AspectFitter::Mode::Cover, {200, 400}},
                                                         {AspectFitter::Mode::Width, {200, 400}}};
    for (const auto& [mode, size] : cases) {
        fitter.SetMode(mode);
        engine.Step();
        EXPECT_EQ(node.Size(), size) << EnumName(mode);
    }
    fitter.SetMode(AspectFitter::Mode::Inside);
    engine.Step();
    root.SetSizeDelta({40, 100});
    engine.Step();
    // Now the width of 40 is the limit, so the height is 40 / 0.5 = 80.
    EXPECT_EQ(node.Size(), (Vec2{40, 80})) << "follows its parent";
}

/// Counts how often its layout is applied. Its height depends on its width, like that of a text that wraps.
class Wrapping : public LayoutComponent, public ILayoutElement {
public:
    // Called once per axis, so one full layout adds 2.
    void ApplyLayout(int) override { ++applied; }
    float MinSize(int) override { return 0; }
    // Asks for a width of 600 but may shrink to nothing, so it gets what the row has left. The
    // height is read from the node's current width, so it is right only once widths have been
    // applied: 6000 / 200 = 30. The lower bound of 1 prevents division by zero.
    float PreferredSize(int axis) override {
        return axis == 0 ? area / 10 : area / std::max(1.0f, Owner().Size().x);
    }
    float FlexibleSize(int) override { return -1; }

    float area = 6000;
    int applied = 0;
};

/// Records its node's height in LateUpdate, when layouts must be up to date.
class Watcher : public Component {
public:
    void LateUpdate() override { heights.push_back(Owner().Size().y); }
    std::vector<float> heights;
};

// Five rows of 300 each hold a node of 100 and a text that gets the remaining 200. Each row is 30
// high, so the list is 150 high; the tests' numbers start from there.
class NestedLayout : public LayoutTest {
protected:
    /// Creates a list whose height depends on its rows, whose heights depend on their texts.
    NestedLayout() {
        root.SetSizeDelta({300, 0});
        root.Add<VerticalGroup>().SetExpand(Axes::Width);
        root.Add<ContentFitter>().SetHeight(ContentFitter::Fit::Preferred);
        for (int i = 0; i < 5; ++i) {
            Node& row = Add(root, {10, 10});
            row.Add<HorizontalGroup>();
            Add(row, {100, 20});
            texts.push_back(&Add(row, {10, 10}).Add<Wrapping>());
        }
    }

    // Sets the counters back to 0, so each call returns what has happened since the one before.
    int TakeApplied() {
        int applied = 0;
        for (Wrapping* text : texts) applied += std::exchange(text->applied, 0);
        return applied;
    }

    // Pointers to components that belong to their nodes; the list doesn't own them.
    std::vector<Wrapping*> texts;
};

TEST_F(NestedLayout, SettlesInOnePass) {
    auto& watcher = root.Add<Watcher>();
    engine.Step();
    EXPECT_EQ(BoxOf(texts[4]->Owner()), (Box{100, 0, 200, 30}));
    EXPECT_EQ(BoxOf(root.Child(4)), (Box{0, 120, 300, 30}));
    EXPECT_EQ(watcher.heights, (std::vector<float>{150})) << "settled before LateUpdate";
    EXPECT_EQ(TakeApplied(), 10) << "once for each direction";
    engine.Step();
    EXPECT_EQ(TakeApplied(), 0) << "nothing has changed";
}

TEST_F(NestedLayout, OnlyChangedRowIsLaidOutAgain) {
    engine.Step();
    // Discards the counts of the first layout.
    TakeApplied();
    texts[1]->area = 12000;
    // Nothing notices a change to a plain field like area, so the text has to be marked by hand.
    // It becomes 12000 / 200 = 60 high, and the list 4 * 30 + 60 = 180.
    layout::MarkDirty(texts[1]->Owner());
    engine.Step();
    EXPECT_EQ(root.Size().y, 180);
    EXPECT_EQ(BoxOf(root.Child(2)), (Box{0, 90, 300, 30}));
    EXPECT_EQ(TakeApplied(), 2) << "the other rows only move";
}

TEST_F(NestedLayout, UpdatesWhenChildrenOrSizesChange) {
    engine.Step();
    // Steps before it measures, so each change above a check has been laid out.
    const auto height = [&] {
        engine.Step();
        return root.Size().y;
    };
    root.Child(0).SetActive(false);
    EXPECT_EQ(height(), 120) << "deactivated";
    root.Child(0).SetActive(true);
    EXPECT_EQ(height(), 150) << "activated again";
    Destroy(root.Child(3));
    EXPECT_EQ(height(), 120) << "destroyed";
    Add(root, {10, 50});
    EXPECT_EQ(height(), 170) << "added";
    // This node is already last, so the first call changes nothing, and the second must still be
    // noticed.
    root.Child(4).SetAsLastSibling();
    root.Child(4).SetSiblingIndex(0);
    engine.Step();
    EXPECT_EQ(BoxOf(root.Child(1)).top, 50) << "reordered";
    root.Child(0).SetSize(1, 10);
    EXPECT_EQ(height(), 130) << "a child resized by other code";
    root.Child(0).Add<LayoutElement>().SetIgnored(true);
    EXPECT_EQ(height(), 120) << "ignored";
    root.SetSizeDelta({160, 0});
    // The texts are left with 160 - 100 = 60, so each is 100 high, and four rows remain.
    EXPECT_EQ(height(), 400) << "narrower, so the texts are taller";
}

// The mark on the inner node and the new size of its parent come in the same frame. The first must
// not keep the second from reaching the list, which needs 5 * 30 + 70 = 220.
TEST_F(NestedLayout, ParentFitsWhenNodeAndItsChildChangeInTheSameFrame) {
    Node& plain = Add(root, {10, 20});
    Node& inner = AddElement(plain, {5, 5});
    engine.Step();
    inner.Get<LayoutElement>()->SetPreferred({6, 6});
    layout::MarkDirty(inner);
    plain.SetSize(1, 70);
    engine.Step();
    EXPECT_EQ(root.Size().y, 220);
}

// Nothing steps the engine here: RebuildNow lays out the inactive tree at once. PreferredSize,
// with axis 1 for the height, already returns the new 180 before the second rebuild applies it.
TEST_F(NestedLayout, InactiveLayoutCanBeMeasuredAtOnce) {
    root.SetActive(false);
    layout::RebuildNow(root);
    EXPECT_EQ(root.Size().y, 150);
    texts[0]->area = 12000;
    layout::MarkDirty(texts[0]->Owner());
    EXPECT_EQ(layout::PreferredSize(root, 1), 180);
    layout::RebuildNow(root);
    EXPECT_EQ(root.Size().y, 180);
}

// The group wants the child to be 100 by 100, but the fitter wants it three times as wide as high.
// The test doesn't say which of them wins, just that the size stays the same in the next step.
TEST_F(LayoutTest, GroupAndFitterThatDisagreeReachAStableSize) {
    root.SetSizeDelta({100, 100});
    root.Add<VerticalGroup>().SetExpand(Axes::Both);
    Node& child = Add(root, {10, 10});
    child.Add<AspectFitter>().SetRatio(3);
    engine.Step();
    const Vec2 size = child.Size();
    engine.Step();
    EXPECT_EQ(child.Size(), size);
}

}  // namespace
}  // namespace engine
