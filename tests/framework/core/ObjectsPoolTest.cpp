/*
 * Tests a pool that hands out objects, takes them back and drops those that are no longer valid.
 * The pool knows its items only through the functions given to it, so the fixture supplies simple
 * ones that count creations and note returns and destruction in plain fields. Two helpers for
 * nodes, the dotted path and the active flag, are tested at the end.
 */
#include "framework/core/ObjectsPool.h"

#include "engine/core/Node.h"
#include "framework/core/GameObjectExtensions.h"
#include "tests/framework/core/RecordingLogger.h"

namespace framework {
namespace {

struct Item {
    explicit Item(int n) : number(n) {}
    std::string Path() const { return "item" + std::to_string(number); }
    int number;
    bool isBroken = false;
    bool isDestroyed = false;
};
using ItemPtr = std::shared_ptr<Item>;

class ObjectsPoolTest : public testing::Test {
protected:
    using Lines = std::vector<std::string>;

    RecordingLogger logger;
    int created = 0;
    // The number of the item to be created invalid. Numbers start at 1, so 0 means that none is.
    int brokenNumber = 0;
    std::vector<int> returned;
    // The functions create an item, destroy it, check that it is valid, and react to its return.
    // They use the members above, which are declared first and so outlive the pool.
    ObjectsPool<ItemPtr> pool{
        &logger,
        [this] {
            auto item = std::make_shared<Item>(++created);
            item->isBroken = created == brokenNumber;
            return item;
        },
        [](const ItemPtr& item) { item->isDestroyed = true; },
        [](const ItemPtr& item) { return item && !item->isBroken && !item->isDestroyed; },
        [this](const ItemPtr& item) { returned.push_back(item->number); }};
};

TEST_F(ObjectsPoolTest, GetOrCreateDropsInvalidObjects) {
    const ItemPtr a = pool.GetOrCreate();
    const ItemPtr b = pool.GetOrCreate();
    const ItemPtr c = pool.GetOrCreate();
    pool.Return(a);
    pool.Return(b);
    b->isBroken = true;
    // The item returned last is tried first: b is found broken and dropped, then a is handed out.
    EXPECT_EQ(pool.GetOrCreate(), a) << "objects that are no longer valid are dropped";
    EXPECT_EQ(pool.GetDispatchedObjects(), (std::vector{c, a}));
    returned.clear();
    pool.ReturnAll();
    // ReturnAll goes backwards through the dispatched items c and a, so item 1 is returned before
    // item 3.
    EXPECT_EQ(returned, (std::vector{1, 3}));
    EXPECT_EQ(pool.FreeItemsCount(), 2u);
    EXPECT_EQ(logger.lines, Lines{});
}

TEST_F(ObjectsPoolTest, InvalidReturnsAreReported) {
    const ItemPtr item = pool.GetOrCreate();
    pool.Return(item);
    pool.Return(item);
    // An item the pool didn't create is reported but still taken in, which is why two items are
    // free below and number 99 comes out next.
    pool.Return(std::make_shared<Item>(99));
    pool.Return(nullptr);
    EXPECT_EQ(logger.lines,
              (Lines{"Cannot return item to pool: already returned",
                     "Cannot find object in dispatched objects", "Trying to return invalid object"}));
    EXPECT_EQ(pool.FreeItemsCount(), 2u);
    EXPECT_EQ(pool.GetOrCreate()->number, 99);
}

TEST_F(ObjectsPoolTest, WarmsUpTrimsAndClears) {
    brokenNumber = 2;
    // Six items are made, but the second is invalid and isn't kept.
    EXPECT_EQ(pool.WarmUp(6), 5u);
    pool.TrimFreeInstancesToValue(2);
    // Already down to two items, so a second trim removes and logs nothing.
    pool.TrimFreeInstancesToValue(2);
    EXPECT_EQ(pool.FreeItemsCount(), 2u);
    // Items 1, 3, 4, 5 and 6 were free; three are removed from the end, and the line names item6.
    EXPECT_EQ(logger.lines, Lines{"Trimmed object with name: item6. Trimmed count: 3"});

    const ItemPtr out = pool.GetOrCreate();
    pool.ClearAll();
    // Clearing also destroys items that are still handed out, so their users must not go on using
    // them.
    EXPECT_TRUE(out->isDestroyed);
    EXPECT_EQ(pool.FreeItemsCount() + pool.DispatchedItemsCount(), 0u);
}

TEST_F(ObjectsPoolTest, MissingCreateFunctionIsReported) {
    // Without a create function the pool must report the problem and return null or a count of 0
    // instead of throwing.
    ObjectsPool<ItemPtr> incomplete(&logger, nullptr, nullptr);
    EXPECT_EQ(incomplete.GetOrCreate(), nullptr);
    EXPECT_EQ(incomplete.WarmUp(3), 0u);
    EXPECT_EQ(logger.lines.size(), 3u);
}

TEST(GameObjectExtensions, ChangeActiveReturnsWhetherTheFlagHasChanged) {
    engine::Node canvas("Canvas");
    engine::Node& panel = canvas.AddChild("Panel");
    engine::Node& button = panel.AddChild("Button");
    EXPECT_EQ(GameObjectExtensions::GetHierarchy(&button), "Canvas.Panel.Button");
    EXPECT_EQ(GameObjectExtensions::GetHierarchy(nullptr), "");

    // A new node is already active, so setting the flag again changes nothing. A null node also
    // counts as unchanged.
    EXPECT_FALSE(GameObjectExtensions::ChangeActive(&button, true));
    EXPECT_TRUE(GameObjectExtensions::ChangeActive(&button, false));
    EXPECT_FALSE(button.IsActiveSelf());
    EXPECT_FALSE(GameObjectExtensions::ChangeActive(nullptr, true));
}

}  // namespace
}  // namespace framework
