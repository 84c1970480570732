/*
 * Tests the ways in which copies of a template are made, reused and removed: a slot list that is
 * rebuilt to a given count, and pools that hand out copies and take them back. The last test
 * covers parts that follow marker nodes elsewhere in the tree. The tests share one canvas and read
 * the results from its child nodes.
 */
#include "framework/ui/PrefabPool.h"
#include "framework/ui/PrefabsPools.h"
#include "framework/ui/ReParentClip.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

class SlotsTest : public UiFixture {
protected:
    // Must stay the first member, because the two below are initialized from it.
    engine::Node& canvas = Open("slots");
    engine::Node& list = *canvas.Find("List");
    Slots& slots = *canvas.Get<Slots>();
};

TEST_F(SlotsTest, ExistingSlotsAreReusedAndSetUpAgain) {
    std::string order;
    // Records each index with "+" if the slot was already active during its setup. New slots give
    // "-", reused ones "+".
    const auto rebuild = [&](int count) {
        order.clear();
        slots.RebuildSlots<TextSetter>(count, [&](TextSetter& slot, int i) {
            order += std::to_string(i) + (slot.Owner().IsActive() ? "+" : "-");
            slot.SetText(i);
        });
    };
    rebuild(3);
    EXPECT_EQ(order, "0-1-2-") << "set up first, shown afterwards";
    // These references turn false once their node is destroyed, which tells a reused slot from a
    // replaced one.
    const engine::Ref<engine::Node> second(&list.Child(1));
    const engine::Ref<engine::Node> third(&list.Child(2));
    rebuild(2);
    EXPECT_EQ(order, "0+1+");
    EXPECT_TRUE(second);
    EXPECT_FALSE(third);
    int visited = 0;
    slots.ExecuteOnEach<TextSetter>([&](TextSetter&) { ++visited; });
    EXPECT_EQ(visited, 2);
    // A negative count is treated like 0 and clears the list.
    rebuild(-1);
    EXPECT_EQ(list.ChildCount(), 0);
    rebuild(2);
    // Without a setup function no slots are made, and the existing ones are removed without a
    // problem being logged.
    slots.RebuildSlots<TextSetter>(5, nullptr);
    EXPECT_EQ(list.ChildCount(), 0);
    EXPECT_EQ(Problems(), "");

    // The slot template has no ScrolledSlots, so the copy is discarded and the setup function must
    // not run.
    slots.RebuildSlots<ScrolledSlots>(1, [](ScrolledSlots&, int) { FAIL(); });
    EXPECT_EQ(list.ChildCount(), 0);
    EXPECT_NE(Problems().find("created slot is not of type"), std::string::npos);
}

TEST_F(SlotsTest, PoolReusesReturnedCopies) {
    PrefabsPools pools(Services::Log());
    const auto row = driver.Get<engine::Resources>().Load<engine::Template>("slots/line");
    const std::shared_ptr<IPrefabPool> pool = pools.InstantiatePool(&row->Root(), &list, "lines");
    // The template alone identifies a pool: another parent and name still give the existing one.
    EXPECT_EQ(pools.InstantiatePool(&row->Root(), nullptr, "others"), pool);

    pool->WarmUp(2);
    EXPECT_EQ(list.ChildCount(), 2);
    EXPECT_FALSE(list.Child(0).IsActiveSelf());
    engine::Node* const first = pool->GetOrCreate(&canvas);
    EXPECT_EQ(first->Parent(), &canvas);
    // One copy is handed out and one is waiting, which already makes 2, so nothing is added.
    pool->WarmUp(2);
    EXPECT_EQ(list.ChildCount(), 1) << "copies handed out are counted, too";
    // Takes the last waiting copy, so the next call has to make a third.
    pool->GetOrCreate(nullptr);
    EXPECT_TRUE(pool->GetOrCreate(nullptr)->IsActive())
        << "a copy made on demand is as active as the template";
    EXPECT_EQ(pool->GetDispatchedObjects().size(), 3u);

    first->SetActive(true);
    pool->Return(first);
    EXPECT_EQ(first->Parent(), &list);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(pool->GetOrCreate(nullptr), first);
    EXPECT_EQ(Problems(), "");
    pool->Return(first);
    // The second return of the same copy is reported.
    pool->Return(first);
    EXPECT_NE(Problems().find("already returned"), std::string::npos);

    const engine::Ref<engine::Node> returned(first);
    pool->DestroyPool();
    EXPECT_EQ(list.ChildCount(), 0);
    EXPECT_FALSE(returned);
    // A destroyed pool is forgotten, so the same template gets a new one. The old pointer is still
    // held, so the comparison is meaningful.
    EXPECT_NE(pools.InstantiatePool(&row->Root(), &list, "lines"), pool);
    EXPECT_EQ(pools.InstantiatePool(nullptr, &list, "none"), nullptr);
}

using ReParentClipTest = SlotsTest;

TEST_F(ReParentClipTest, PartsFollowTheirMarkersAndAreHiddenFarOffScreen) {
    // The bounds reach half a width beyond each edge, less one: -540 + 1 = -539 and 1080 + 540 - 1
    // = 1619.
    EXPECT_EQ(ReParentClip::GetScreenWidthBounds(1080), (engine::Vec2{-539, 1619}));
    engine::Node& marker = *canvas.Find("Marker");
    engine::Node& part = *canvas.Find("Part");
    driver.Step(6);
    const auto* const group = part.Get<engine::CanvasGroup>();
    EXPECT_EQ(part.WorldPosition(), marker.WorldPosition());
    marker.SetAnchoredPosition({50, 60});
    driver.Step();
    EXPECT_EQ(part.WorldPosition(), marker.WorldPosition());
    EXPECT_EQ(group->Alpha(), 1);
    marker.SetAnchoredPosition({900, 0});
    driver.Step();
    EXPECT_EQ(group->Alpha(), 0);
    // Alpha 0 alone would leave the hidden part able to catch taps.
    EXPECT_FALSE(group->BlocksRaycasts());
    // Back in range, the part must be both visible and at the marker's new position.
    marker.SetAnchoredPosition({-300, 0});
    driver.Step();
    EXPECT_EQ(group->Alpha(), 1);
    EXPECT_EQ(part.WorldPosition(), marker.WorldPosition());
}

}  // namespace
}  // namespace framework
