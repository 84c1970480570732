/*
 * Checks that a GiftsInventory removes expired gifts from the model and raises a Gifts event when
 * it does. Server time starts at the ts in the JSON and moves on with the fixture's clock. Gifts
 * are checked when the inventory is created, after a Gifts event, and in a delayed call that needs
 * the coroutine runner.
 */
#include "game/rules/GiftsInventory.h"

#include "framework/core/CoroutineRunner.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game {
namespace {

class GiftsInventoryTests : public framework::ServicesFixture,
                            public framework::IEventListener<model::Gifts> {
protected:
    GiftsInventoryTests() {
        Create().CallDelayer().Initialize(
            &engine.GetScene().Create("runner").Add<framework::CoroutineRunner>());
        locator->EventsHub().Subscribe<model::Gifts>(this);
        Step();
    }

    void OnEvent(const model::Gifts&) override { ++changes; }

    // The order matters: the engine step runs delayed calls at the new time, and Tick then
    // delivers the events they raised.
    void Step(double seconds = 0) {
        time.Advance(seconds);
        engine.Step();
        locator->Tick();
    }
    void Wait(int seconds) {
        for (int i = 0; i < seconds; ++i) Step(1);
    }
    std::vector<std::int64_t> RemainingIds() const {
        std::vector<std::int64_t> ids;
        for (const auto& [id, gift] : data.gifts->Value()) ids.push_back(id);
        return ids;
    }

    model::Root data;
    int changes = 0;
};

using Ids = std::vector<std::int64_t>;

TEST_F(GiftsInventoryTests, GiftsAreRemovedWhenTheyExpire) {
    // Gift 1 is removed at once, although 2 seconds remain until 102. Gift 3 is still there at 108
    // and gone by 114. Gift 4 has no expiry, and the time of gift 5 doesn't fit in 32 bits; both
    // must stay.
    data.Update(*framework::ReadTree<model::Root>(R"({"ts":100,"gifts":{
        "1":{"expts":102}, "2":{"expts":132}, "3":{"expts":112}, "4":{}, "5":{"expts":9000000000}}})"));
    auto inventory = std::make_unique<GiftsInventory>(data, &locator->EventsHub());
    EXPECT_EQ(RemainingIds(), (Ids{2, 3, 4, 5}));
    Step();
    EXPECT_EQ(changes, 1);
    Wait(8);
    EXPECT_EQ(RemainingIds(), (Ids{2, 3, 4, 5}));
    Wait(6);
    EXPECT_EQ(RemainingIds(), (Ids{2, 4, 5}));
    EXPECT_EQ(changes, 2);

    // The next check is scheduled, but the inventory no longer exists when it is due.
    inventory.reset();
    // Moves the time from 114 to 134, past the expiry of gift 2 at 132.
    Wait(20);
    EXPECT_EQ(RemainingIds(), (Ids{2, 4, 5}));
}

TEST_F(GiftsInventoryTests, FirstGiftIsRemovedShortlyAfterItExpires) {
    const GiftsInventory inventory(data, &locator->EventsHub());
    data.Update(*framework::ReadTree<model::Root>(R"({"ts":100,"gifts":{"1":{"expts":112}}})"));
    // The inventory was created before there were gifts, so it learns of them through this event.
    locator->EventsHub().Rise(data.gifts);
    Wait(11);
    EXPECT_EQ(RemainingIds(), Ids{1}) << "an open mailbox removes the gift itself";
    Wait(3);
    EXPECT_EQ(RemainingIds(), Ids());
}

TEST_F(GiftsInventoryTests, ExpiredGiftsInAnUpdateAreRemoved) {
    const GiftsInventory inventory(data, &locator->EventsHub());
    data.Update(*framework::ReadTree<model::Root>(R"({"ts":100,"gifts":{"1":{"expts":50},"2":{}}})"));
    locator->EventsHub().Rise(data.gifts);
    Step();
    EXPECT_EQ(RemainingIds(), Ids{2});
}

}  // namespace
}  // namespace game
