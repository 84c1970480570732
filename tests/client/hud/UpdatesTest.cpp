/*
 * Checks when and how the top bar shows changes to the player's values. JSON updates go through a
 * real warehouse to the bar, and each player update has a number. A screen that wants to present a
 * gain holds it back under that number, either with events or with a `HeldValues` object, and
 * later releases it, optionally with icons flying from a point on the screen. The tests vary the
 * order of update, hold and release, and compare the displayed texts with the model's values.
 */
#include "client/app/ClientApp.h"
#include "client/core/GameServices.h"
#include "client/core/HeldValues.h"
#include "framework/core/Logger.h"
#include "framework/ui/SafeAreaManager.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "tests/driver/Flaws.h"
#include "tests/framework/ui/UiFixture.h"

namespace client {
namespace {

using game::model::RaiseEvent;

/// Shows the top bar for a state tree. The tests merge updates into the tree as the server might send them.
class UpdatesTest : public framework::UiFixture {
protected:
    // The warehouse is initialized and registered before the bar opens, so the service is in place
    // when the bar first needs it. The wait lets the initial values settle, so that tests start
    // from a bar at rest.
    UpdatesTest() : UiFixture(ClientApp::RegisterTypes) {
        warehouse.Initialize(nullptr, *framework::Services::Log(), {});
        GameServices::AddService<game::model::GameDataWarehouse>(&warehouse);
        Open("bar");
        Receive(R"({"setup": {"max_en": 60},
                    "player": {"id": 7, "name": "Wren", "lvl": 4, "xp": 1520, "xp0": 1500, "xp1": 2200,
                               "en": 20, "sh": 1, "gems": 100}})");
        driver.Wait(1.5f);
    }
    // The destructor's body runs before the members are destroyed, so the service is gone before
    // `warehouse` itself.
    ~UpdatesTest() override { GameServices::RemoveService<game::model::GameDataWarehouse>(); }

    /// Returns the update's number. By then the top bar has received the update, but may not show it yet.
    std::int32_t Receive(std::string_view json) {
        warehouse.OnNetworkDataReceived({{framework::ReadTree<game::model::Root>(json)}});
        driver.Step(2);
        return warehouse.Data().player->UpdateNumber();
    }
    // Lets a test hold back an update that has not arrived yet. It is right only if the next
    // `Receive` changes the player, so call it before that update.
    std::int32_t NextNumber() { return warehouse.Data().player->UpdateNumber() + 1; }

    std::string Energy() { return driver.Text("Bar/Energy"); }
    // `std::stoll` stops at the first character that isn't a digit. As the bar separates thousands
    // with a space, use this only for amounts below 1000.
    std::int64_t Gems() { return std::stoll(driver.Text("Bar/Gems")); }
    int FlyingGems() { return driver.Find("Flights/Gems").ChildCount(); }

    game::model::GameDataWarehouse warehouse;
    const engine::Vec2 middle{360, 640};
};

TEST_F(UpdatesTest, ChangesNotHeldBackAreShownAfterAFewFrames) {
    EXPECT_EQ(Energy(), "20/60");
    // Experience is shown relative to the current level: 1520 - 1500 = 20 of 2200 - 1500 = 700.
    EXPECT_EQ(driver.Text("Bar/Level/Xp"), "20 / 700");
    Receive(R"({"player": {"lvl": 5, "xp": 2200, "xp0": 2200, "xp1": 2200, "en": 30, "sh": 2, "gems": 90}})");
    // With the two frames in `Receive` this makes 10 frames, and the bar still waits for a
    // possible hold. Three more frames end that grace period.
    driver.Step(8);
    EXPECT_EQ(driver.Text("Bar/Shields"), "1") << "a screen may still want to present it";
    driver.Step(3);
    EXPECT_EQ(driver.Text("Bar/Shields"), "2");
    EXPECT_EQ(driver.Text("Bar/Avatar/Level"), "5");
    // Both limits of the level are 2200 here, so progress and range are zero.
    EXPECT_EQ(driver.Text("Bar/Level/Xp"), "0 / 0");
    EXPECT_EQ(Energy(), "20/60");
    // Energy and gems count evenly for about a second, upwards or downwards. Halfway, 20 to 30
    // shows 25 and 100 to 90 shows 95.
    driver.Wait(0.5f);
    EXPECT_EQ(Energy(), "25/60");
    EXPECT_EQ(Gems(), 95);
    driver.Wait(0.55f);
    EXPECT_EQ(Energy(), "30/60");
    EXPECT_EQ(Gems(), 90);
    Receive(R"({"setup": {"max_en": 70}})");
    EXPECT_EQ(Energy(), "30/70");
}

TEST_F(UpdatesTest, GemsAreCountedAsTheirIconsLand) {
    // A hold works whether it is raised before the update or a few frames after it. The late one
    // comes after 2 + 3 = 5 frames, within the grace period.
    for (const bool isHeldBefore : {true, false}) {
        const std::int64_t before = Gems();
        if (isHeldBefore) RaiseEvent<GemsUpdateDelay>(NextNumber());
        const std::int32_t number = Receive(R"({"player": {"gems": )" + std::to_string(before + 40) + "}}");
        driver.Step(3);
        if (!isHeldBefore) RaiseEvent<GemsUpdateDelay>(number);
        driver.Wait(3);
        EXPECT_EQ(Gems(), before) << "the screen hasn't released them yet";

        RaiseEvent<GemsUpdateExecute>(number, middle);
        driver.WaitUntil([this] { return FlyingGems() > 0; });
        const int icons = FlyingGems();
        EXPECT_EQ(icons, 9);
        // An unrelated player update during the flight must neither end it nor reveal the
        // remaining gems.
        Receive(R"({"player": {"inf": "News of something else"}})");
        // `shown` keeps the last amount seen, so the loop can check that the count never falls
        // while icons land.
        std::int64_t shown = before;
        while (FlyingGems() > 0) {
            if (FlyingGems() == icons) {
                EXPECT_EQ(Gems(), before) << "none has landed";
            }
            EXPECT_LT(Gems(), before + 40) << "some are still in the air";
            EXPECT_GE(Gems(), shown);
            shown = Gems();
            driver.Step();
        }
        // More than half of the gain was visible before the last icon landed, so the gems were not
        // all added at the end.
        EXPECT_GT(shown, before + 20);
        driver.Step(2);
        EXPECT_EQ(Gems(), before + 40);
    }
}

TEST_F(UpdatesTest, HeldValuesStayHiddenDespiteFurtherUpdates) {
    // Only the first of the two updates is held. Its gains, 50 gems, 5 energy and 1 shield, are
    // subtracted from the latest values: energy shows 26 - 5 = 21 and shields 3 - 1 = 2.
    auto held = std::make_optional<HeldValues>(
        NextNumber(), HeldValues::Values{PlayerValue::Gems, PlayerValue::Energy, PlayerValue::Shields});
    Receive(R"({"player": {"gems": 150, "en": 25, "sh": 2}})");
    Receive(R"({"player": {"sh": 3, "en": 26}})");
    driver.Wait(2);
    EXPECT_EQ(Gems(), 100);
    EXPECT_EQ(Energy(), "21/60") << "the second update isn't held back";
    EXPECT_EQ(driver.Text("Bar/Shields"), "2");

    // The copy shares the hold. Releasing energy through one object is enough to show it, but
    // values that weren't released stay hidden until the last copy is destroyed.
    auto handedOn = std::make_optional(*held);
    held->Release({PlayerValue::Energy});
    held.reset();
    driver.Wait(2);
    EXPECT_EQ(Energy(), "26/60");
    EXPECT_EQ(Gems(), 100) << "another screen still holds them back";
    handedOn.reset();
    driver.Wait(2);
    EXPECT_EQ(Gems(), 150);
    EXPECT_EQ(driver.Text("Bar/Shields"), "3");
    // Values freed by destruction alone are added without flying icons.
    EXPECT_EQ(FlyingGems(), 0);
}

TEST_F(UpdatesTest, HeldValuesStayHiddenDespiteUpdatesInTheSameFrame) {
    for (const bool isHeldBefore : {true, false}) {
        const std::int64_t before = Gems();
        const std::string shields = driver.Text("Bar/Shields");
        // Taken before the batch arrives, this is the number of its first update, the one with the
        // gain.
        const std::int32_t number = NextNumber();
        std::optional<HeldValues> held;
        const auto hold = [&] {
            held.emplace(number, HeldValues::Values{PlayerValue::Gems, PlayerValue::Shields}, 40);
        };
        if (isHeldBefore) hold();
        const std::string won = R"({"player": {"gems": )" + std::to_string(before + 40) + R"(, "sh": )" +
                                std::to_string(std::stoi(shields) + 1) + "}}";
        // Both updates arrive in one call, so the bar may first see the state after the second.
        // The hold on the first must still apply.
        warehouse.OnNetworkDataReceived(
            {{framework::ReadTree<game::model::Root>(won),
              framework::ReadTree<game::model::Root>(R"({"player": {"inf": "Hi"}})")}});
        driver.Step(2);
        if (!isHeldBefore) hold();
        // The check runs on each frame, because a value that flashes up briefly would be missed by
        // a single check after a wait.
        for (int frame = 0; frame < 60; ++frame) {
            driver.Step();
            ASSERT_EQ(Gems(), before) << frame;
            ASSERT_EQ(driver.Text("Bar/Shields"), shields) << frame;
        }
        // Gems are released with a starting point and fly. Shields are freed by the `reset` that
        // follows.
        held->Release({PlayerValue::Gems}, middle);
        held.reset();
        driver.Wait(0.3f);
        EXPECT_GT(FlyingGems(), 0);
        driver.Wait(3);
        EXPECT_EQ(Gems(), before + 40);
        EXPECT_NE(driver.Text("Bar/Shields"), shields);
    }
}

TEST_F(UpdatesTest, PriceIsDeductedBeforeTheWonGemsFlyIn) {
    // The update contains only the net result of paying 40 and winning `won`, so the net change is
    // a loss, zero or a gain. Starting at 100 and winning 25, the model has 85, the bar first
    // shows 85 - 25 = 60, and then 85.
    for (const int won : {25, 40, 70}) {
        const std::int64_t before = Gems();
        const std::string after = std::to_string(before - 40 + won);
        const std::int32_t number = Receive(R"({"player": {"inf": "", "gems": )" + after + "}}");
        {
            // The explicit amount tells the bar how much to hide. The update alone can't tell it,
            // since its net change also includes the price.
            const HeldValues held(number, {PlayerValue::Gems}, won);
            driver.Wait(2);
            EXPECT_EQ(Gems(), before - 40) << won;
            // If the screen closes without presenting the gems, they are added without a flight.
            if (won != 70) held.Release({PlayerValue::Gems}, middle);
        }
        driver.Wait(0.3f);
        EXPECT_EQ(FlyingGems() > 0, won != 70);
        driver.Wait(3);
        EXPECT_EQ(std::to_string(Gems()), after);
    }
}

TEST_F(UpdatesTest, SpentEnergyIsShownImmediately) {
    Receive(R"({"player": {"en": 19}})");
    // Four frames in all are less than the grace period, so a decrease in energy neither waits for
    // a hold nor is counted down.
    driver.Step(2);
    EXPECT_EQ(Energy(), "19/60");
}

TEST_F(UpdatesTest, SpentEnergyIsShownEvenIfReleasedWithAnimation) {
    const std::int32_t number = NextNumber();
    RaiseEvent<EnergyUpdateDelay>(number);
    Receive(R"({"player": {"en": 15}})");
    // There is no gain to present, so the bar must end at the lower value despite the hold and the
    // animated release.
    RaiseEvent<EnergyUpdateExecute>(number, middle, true);
    driver.Wait(3);
    EXPECT_EQ(Energy(), "15/60");
}

TEST_F(UpdatesTest, LateFlightDoesNotOverwriteANewerValue) {
    const HeldValues held(NextNumber(), {PlayerValue::Energy});
    Receive(R"({"player": {"en": 30}})");
    held.Release({PlayerValue::Energy}, middle);
    driver.Step(3);
    // The energy drops while the icons are on their way. When they land, they must not bring back
    // the 30 they were released with.
    Receive(R"({"player": {"en": 29}})");
    driver.Wait(5);
    EXPECT_EQ(Energy(), "29/60");
}

TEST_F(UpdatesTest, OppositeChangesCancelEachOther) {
    // Each `Receive` takes only two frames, so the second change arrives while the bar still waits
    // to show the first. The final state counts.
    Receive(R"({"player": {"gems": 0, "sh": 0}})");
    Receive(R"({"player": {"gems": 100, "sh": 1}})");
    driver.Wait(3);
    EXPECT_EQ(Gems(), 100);
    EXPECT_EQ(driver.Text("Bar/Shields"), "1");
}

TEST_F(UpdatesTest, AnotherPlayersValuesAreShownImmediately) {
    // A different id means another player, so differences from the old values aren't gains. The
    // bar takes over the new values within four frames, and the hold on 5 gems has no effect: it
    // shows 7, not 2.
    const std::int32_t number = Receive(R"({"player": {"id": 8, "en": 50, "gems": 7, "lvl": 9}})");
    const HeldValues held(number, {PlayerValue::Gems}, 5);
    driver.Step(2);
    EXPECT_EQ(Energy(), "50/60");
    EXPECT_EQ(Gems(), 7);
    EXPECT_EQ(driver.Text("Bar/Avatar/Level"), "9");
}

TEST_F(UpdatesTest, EachReleaseShowsItsOwnUpdate) {
    // The numbers are consecutive because each `Receive` below changes the player once.
    const std::int32_t first = NextNumber();
    for (int i = 0; i < 2; ++i) {
        RaiseEvent<EnergyUpdateDelay>(first + i);
        RaiseEvent<XpUpdateDelay>(first + i);
        Receive(i == 0 ? R"({"player": {"en": 30, "xp": 1600}})" : R"({"player": {"en": 50, "xp": 1800}})");
    }
    // Releasing the first update shows only its own part, although the model is already at the
    // second: 50 - 20 = 30 energy and 1800 - 200 - 1500 = 100 experience. The second release adds
    // the rest.
    for (int i = 0; i < 2; ++i) {
        RaiseEvent<EnergyUpdateExecute>(first + i, middle, false);
        RaiseEvent<XpUpdateExecute>(first + i, middle, true);
        driver.Wait(1.2f);
        EXPECT_EQ(Energy(), i == 0 ? "30/60" : "50/60");
        EXPECT_EQ(driver.Text("Bar/Level/Xp"), i == 0 ? "100 / 700" : "300 / 700");
    }
    // If a repeated release counted, the first gain of 10 would be added again and the bar would
    // show 60.
    RaiseEvent<EnergyUpdateExecute>(first, middle, true);
    driver.Wait(3);
    EXPECT_EQ(Energy(), "50/60") << "a release counts once";
}

TEST_F(UpdatesTest, ASecondFlightReplacesTheFirst) {
    const std::int32_t first = NextNumber();
    for (int i = 0; i < 2; ++i) {
        RaiseEvent<GemsUpdateDelay>(first + i);
        Receive(i == 0 ? R"({"player": {"gems": 104}})" : R"({"player": {"gems": 106}})");
    }
    RaiseEvent<GemsUpdateExecute>(first, middle);
    driver.Wait(0.5f);
    // Small gains fly one icon per gem, here 4 and then 2. The 2 also proves that the first
    // flight's icons were removed.
    EXPECT_EQ(FlyingGems(), 4);
    RaiseEvent<GemsUpdateExecute>(first + 1, middle);
    driver.Wait(0.5f);
    EXPECT_EQ(FlyingGems(), 2);
    EXPECT_EQ(Gems(), 100) << "the second has not arrived yet either";
    // The replaced flight never landed, yet its gems aren't lost: the second brings the bar from
    // 100 to 106, which includes both gains.
    driver.Wait(1);
    EXPECT_EQ(Gems(), 106);
}

TEST_F(UpdatesTest, ChangeDuringACountIsCountedAsWell) {
    Receive(R"({"player": {"en": 21}})");
    // With the two frames in `Receive` this makes 13, just past the grace period, so the count
    // from 20 to 21 is under way when the next gain is held and released.
    driver.Step(11);
    RaiseEvent<EnergyUpdateDelay>(NextNumber());
    const std::int32_t number = Receive(R"({"player": {"en": 23}})");
    RaiseEvent<EnergyUpdateExecute>(number, middle, true);
    driver.Wait(4);
    EXPECT_EQ(Energy(), "23/60");
}

TEST_F(UpdatesTest, LargeValuesFitBelowANotch) {
    Receive(R"({"setup": {"max_en": 100},
                "player": {"name": "Benjamin the Unlucky", "lvl": 124, "xp": 1251230, "xp0": 1200000, "xp1": 1400000,
                           "en": 1184, "sh": 12, "gems": 1234567, "xpsafe": 1767312000}})");
    driver.Wait(2);
    auto& display = driver.Get<engine::Display>();
    for (const engine::Vec2 size : {engine::Vec2{720, 1280}, engine::Vec2{1080, 2340}}) {
        display.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        // Only the taller screen, 2340 high, gets a notch of 90. The other checks the layout
        // without insets.
        display.SetSafeInsets({.top = size.y > 2000 ? 90.0f : 0.0f});
        // The safe area is refreshed after both the size and the insets have changed, and the
        // frames that follow let the layout settle before it is examined.
        framework::SafeAreaManager::Get()->Refresh();
        driver.Step(3);
        // Comparing with an empty list, rather than testing for emptiness, makes a failure print
        // the flaws found.
        EXPECT_EQ(engine::FindFlaws(driver.Find("Canvas")), std::vector<std::string>());
        driver.SavePicture(testing::TempDir() + "top_bar_" + std::to_string(static_cast<int>(size.x)) +
                           ".png");
    }
}

}  // namespace
}  // namespace client
