/*
 * Checks that a PlayerHandler calls its request callback once when the next energy point is due,
 * and how it works out the renewal times. Receive changes the warehouse's data and raises the
 * player event, upon which the handler plans the call. Wait then moves the clock second by second.
 */
#include "framework/core/CoroutineRunner.h"
#include "game/model/ControlNodes.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "game/rules/PlayerHandler.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game {
namespace {

class PlayerHandlerTest : public framework::ServicesFixture {
protected:
    PlayerHandlerTest() {
        Create();
        locator->AddService<framework::ICoroutineRunner>(
            &engine.GetScene().Create("runner").Add<framework::CoroutineRunner>());
        engine.Step();
        handler.emplace(warehouse.Data(), [this] { ++requests; });
    }

    void Receive(std::string_view json) {
        warehouse.Data().Update(*framework::ReadTree<model::Root>(json));
        locator->EventsHub().Rise(warehouse.Data().player);
        locator->Tick();
    }
    void Wait(int seconds) {
        for (; seconds > 0; --seconds) {
            time.Advance(1);
            engine.Step();
        }
    }

    model::GameDataWarehouse warehouse;
    std::optional<PlayerHandler> handler;
    int requests = 0;
};

TEST_F(PlayerHandlerTest, RequestsThePlayerWhenEnergyRenews) {
    EXPECT_EQ(handler->GetEnergyRenewInterval(), 0);
    EXPECT_EQ(handler->NextEnergyTimestamp(), 0);
    EXPECT_EQ(handler->GetCurrentTimestamp(), 0);

    Receive(R"({"ts": 1290, "setup": {"rate_en": 300, "rate_en_pass": 200, "max_en": 20},
                "player": {"en": 18, "en_ts": 1000}})");
    // Energy renews 300 seconds after en_ts: 1000 + 300 = 1300. The 2 points missing up to 20 take
    // until 1000 + 2 * 300 = 1600. The rate of 200 isn't used, as the player has no pass.
    EXPECT_EQ(handler->NextEnergyTimestamp(), 1300);
    EXPECT_EQ(handler->MaxEnergyTimestamp(), 1600);
    Wait(9);
    EXPECT_EQ(requests, 0);
    Wait(1);
    EXPECT_EQ(requests, 1);
    Wait(600);
    EXPECT_EQ(requests, 1);

    Receive(R"({"player": {}})");
    Wait(600);
    EXPECT_EQ(requests, 1) << "the renewal time had already passed";
}

TEST_F(PlayerHandlerTest, EachUpdateReschedulesTheRequest) {
    Receive(R"({"ts": 1000, "setup": {"rate_en": 300}, "player": {"en_ts": 1000}})");
    Receive(R"({"player": {"en_ts": 1100}})");
    // Runs past 1300, the time planned by the first update, up to 1399. The second update must
    // have replaced that plan.
    Wait(399);
    EXPECT_EQ(requests, 0);
    Wait(1);
    EXPECT_EQ(requests, 1);

    Receive(R"({"player": {"en_ts": 1400}})");
    // A call is planned for 1700 when the handler goes away; it must not reach the callback.
    handler.reset();
    Wait(600);
    EXPECT_EQ(requests, 1);
    EXPECT_FALSE(locator->HasService<PlayerHandler>());
}

TEST_F(PlayerHandlerTest, PassShortensTheRenewalIntervalUntilItEnds) {
    Receive(
        R"({"ts": 1000, "setup": {"rate_en": 300, "rate_en_pass": 200}, "player": {"spass": {"ex": 1010}}})");
    EXPECT_EQ(handler->GetEnergyRenewInterval(), 200);
    Wait(10);
    // At 1010 the pass already counts as ended, without a new update.
    EXPECT_EQ(handler->GetEnergyRenewInterval(), 300);
}

}  // namespace
}  // namespace game
