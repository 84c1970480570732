/*
 * Checks the HUD's moving icons, the threshold timer and the per-frame event throttler without a
 * running game. A test starts an effect, lets the driver advance time by a chosen amount, and then
 * compares positions, callback counts or a string of recorded calls. Such a string reveals the
 * order of the calls as well as their number.
 */
#include "client/app/ClientApp.h"
#include "client/hud/EventThrottler.h"
#include "client/hud/ItemAnimator.h"
#include "client/hud/StatsAnimator.h"
#include "client/hud/TimerWithThresholdsBehaviour.h"
#include "engine/render/View.h"
#include "framework/core/Logger.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "tests/framework/ui/UiFixture.h"

namespace client {
namespace {

class HudAnimatorsTest : public framework::UiFixture {
protected:
    HudAnimatorsTest() : UiFixture(ClientApp::RegisterTypes) {}
};

TEST_F(HudAnimatorsTest, MarkerFollowsItsClipToTheDestination) {
    Open("flights");
    const engine::Node& marker = driver.Find("Marker");
    const engine::Vec3 end = driver.Find("Total").WorldPosition();
    const engine::Vec2 start{500, 900};
    int finished = 0;
    // The second flight proves that the marker returns to the start and that a finished callback
    // isn't run again.
    for (int flight = 1; flight <= 2; ++flight) {
        driver.Find<StatsAnimator>("Score").Animate(start, [&] { ++finished; });
        const engine::Vec3 begin = marker.WorldPosition();
        EXPECT_NEAR(engine::View::Main().ToScreen(begin).x, start.x, 1);
        // After 0.5 s the marker is about halfway and the callback is still due. After 1.1 s in
        // total it must have run.
        driver.Wait(0.5f);
        EXPECT_NEAR(marker.WorldPosition().y, (begin.y + end.y) / 2, 20);
        EXPECT_EQ(finished, flight - 1);
        driver.Wait(0.6f);
        EXPECT_EQ(finished, flight);
    }
}

TEST_F(HudAnimatorsTest, NewSkinGrowsInTheMiddleAndThenDisappears) {
    game::model::GameDataWarehouse warehouse;
    warehouse.Initialize(nullptr, *framework::Services::Log(), {});
    GameServices::AddService<game::model::GameDataWarehouse>(&warehouse);
    engine::Node& canvas = Open("flights");
    int finished = 0;
    // The second animation starts 1.2 s into the first and replaces it. The first callback is
    // dropped: 1.2 + 1.9 = 3.1 s after the second start, the count is 1 rather than 2.
    for (int i = 0; i < 2; ++i) {
        GameServices::GetService<HeroItemAnimator>()->Animate({500, 900}, 206, [&] { ++finished; });
        driver.Wait(1.2f);
        const engine::Node& skin = driver.Find("Hero/Skin");
        EXPECT_NEAR(skin.WorldPosition().XY().Length(), 0, 0.1f);
        EXPECT_EQ(skin.LocalScale().x, 1);
    }
    EXPECT_EQ(finished, 0);
    driver.Wait(1.9f);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(driver.Sees("Hero/Skin"));
    // The animator's service disappears with the canvas. The warehouse is a local registered by
    // address, so it must be unregistered before the test returns.
    engine::Destroy(canvas);
    EXPECT_FALSE(GameServices::GetService<HeroItemAnimator>());
    GameServices::RemoveService<game::model::GameDataWarehouse>();
}

TEST_F(HudAnimatorsTest, TimerCallsAtItsThresholds) {
    auto& timer = driver.GetScene().Create("Timer").Add<TimerWithThresholdsBehaviour>();
    std::int64_t now = 0;
    std::string calls;
    const auto call = [&](const char* name) { return [&calls, name] { calls += name; }; };
    // The timer reads `now` through the lambda, so assigning `now` moves its clock, while the end
    // stays fixed at 100.
    const auto set = [&] { timer.SetTimer([&now] { return now; }, now + 100, {}); };
    set();
    // The next `set()` discards this threshold, so its name must be missing from the result.
    timer.AddThreshold(90, call("forgotten "));
    set();
    timer.AddThreshold(100, call("atonce "));
    timer.AddThreshold(60, call("a "));
    timer.AddThreshold(30, call("b "));
    timer.AddThreshold(10, call("c "));
    // The time left is 61, 20 and 5. The first step passes only 100, the second passes both 60 and
    // 30 and calls the lower one first, and the third passes 10.
    for (const int second : {39, 80, 95}) {
        now = second;
        driver.Wait(1.1f);
        calls += "| ";
    }
    EXPECT_EQ(calls, "atonce | b a | c | ");
}

TEST_F(HudAnimatorsTest, ABurstOfEventsCausesOneCall) {
    const auto& owner = driver.GetScene().Create("Owner").Add<TimerWithThresholdsBehaviour>();
    const auto& other = driver.GetScene().Create("Other").Add<TimerWithThresholdsBehaviour>();
    std::string calls;
    const auto raise = [&](const engine::Component& by, const char* name) {
        EventThrottler::OncePerFrame<game::model::Player>([&calls, name] { calls += name; }, by);
    };
    // Of several callbacks from one owner in a frame, only the last runs, hence "3". Another owner
    // has its own slot, although the event type is the same.
    for (const char* const name : {"1", "2", "3"}) raise(owner, name);
    raise(other, "other");
    EXPECT_EQ(calls, "");
    driver.Step();
    EXPECT_EQ(calls, "3other");
    raise(owner, "4");
    driver.Step();
    EXPECT_EQ(calls, "3other4");
}

}  // namespace
}  // namespace client
