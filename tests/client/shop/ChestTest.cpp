/*
 * Opens chests the way a player does, from the shop through the preview to the end of the opening,
 * and checks what is shown against the player's data. Tests queue the rewards on the server first,
 * then tap one of the ways to pay. The chest's file and its contents arrive separately, and the
 * tests hold, fail or delay either of them. The client's data changes as soon as the contents
 * arrive, while the counters in the top bar wait for the animation, so much of the checking
 * concerns the time between the two.
 */
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/heroes/HeroRenderer.h"
#include "client/shop/AnimatedChest.h"
#include "client/shop/ChestKeys.h"
#include "engine/canvas/Image.h"
#include "engine/motion/animator/Animator.h"
#include "framework/core/StringUtils.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;
using server::Json;

constexpr const char* OPEN_CHEST = "logged/player/openchest";

/// Follows chests from the shop to their last reward.
class ChestTest : public GameOnDevice {
protected:
    static constexpr std::int64_t NOW = 1'800'000'000;

    // The fixed seed and time make each run repeatable. Every test begins on the home screen,
    // logged in as Wren, whose 1280 gems some tests rely on.
    ChestTest() : GameOnDevice({.seed = 3, .now = NOW, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {
        Start();
        EnterHome();
        driver->Wait(1);
    }

    /// Opens a chest's preview from the shop, where the chests are below the offers.
    void EnterPreview(std::size_t chest = 0) {
        driver->Tap("BottomMenu/Shop");
        Until([this] { return driver->Sees("Panels/Shop"); });
        driver->Wait(0.5f);
        driver->Drag("Panels/Shop/List", {0, 300});
        driver->Tap(*driver->FindAll("Chests/Section/Grid/Chest").at(chest));
        WaitFor("ChestPreview/Stage/Chest/Chest");
    }
    /// Sets the rewards of the next chests that are opened.
    void Fill(std::string_view rewards) {
        const Json list = Json::Parse(std::string(rewards));
        server.With([&list](server::World& world) {
            for (const Json& reward : list.Items()) world.luck.chests.push_back(reward);
        });
    }
    // Takes the path of the button that pays, such as "Ways/One/Gems". Returns when the panel is
    // visible, which may be before the contents or the chest's file have arrived.
    void Open(const char* way) {
        driver->Tap(way);
        Until([this] { return driver->Sees("Panels/ChestOpening"); });
    }
    // Works only if the opening runs to its end and the preview is still there behind it. Tests
    // where the preview closes tap the end themselves.
    void Leave() {
        WaitFor("End/Text");
        driver->Tap("ChestOpening/End");
        WaitFor("ChestPreview/Stage");
    }
    bool IsItemShown(int item) { return driver->Sees("Item" + std::to_string(item) + "/View/Frame"); }
    engine::Animator& Animated(std::string_view what) { return *driver->Find(what).Get<engine::Animator>(); }

    // Waits for the counters to finish moving, then compares them with the player's data. Gems are
    // compared as text because large amounts are abbreviated.
    void ExpectCorrectCounters() {
        driver->Wait(3);
        EXPECT_EQ(driver->Text("TopBar/Bar/Gems"),
                  framework::StringUtils::FormatBigNumberWithSymbols(Gems()));
        EXPECT_EQ(ShownEnergy(), Energy());
    }
    // atoi reads the leading digits and ignores whatever text follows them.
    std::int64_t ShownEnergy() { return std::atoi(driver->Text("TopBar/Bar/Energy").c_str()); }

    static std::int64_t Gems() { return GameServices::Data(&Root::player, &Player::gems); }
    static std::int64_t Energy() { return GameServices::Data(&Root::player, &Player::energy); }
    // Counts the requests since the start of the test, so a test with several openings compares it
    // with an earlier value.
    std::size_t Opened() const { return Sent(OPEN_CHEST); }
};

TEST_F(ChestTest, TenChestsShowItemsInOrderAndPresentNewLegendaryOnes) {
    // Wren has to own these skins before the opening, so that the same skins among the rewards
    // count as duplicates.
    server.With([](server::World& world) {
        world.Change(
            *world.FindPlayer(WREN),
            Json::Parse(R"({"player_skins": {"504": {"id": 504, "c": 1}, "509": {"id": 509, "c": 1}}})"));
    });
    EnterPreview();
    const std::int64_t gems = Gems();
    const std::int64_t energy = Energy();
    // Wren already owns the hair, the apron and the regalia.
    Fill(
        R"([{"gems": 10}, {"skin": 705}, {"en": 20}, {"skin": 206}, {"en": 5}, {"skin": 504}, {"gems": 25}, {"skin": 509},
             {"skin": 702}, {"skin": 608}])");
    Open("Ways/Ten/Gems");
    std::vector<int> order;
    bool isHeldBack = true;
    // Runs at every poll and notes each item when it first appears. From the first item on, it
    // also checks that the energy counter still shows the old amount; one early change makes
    // isHeldBack false for good.
    const auto watch = [&] {
        for (int item = 1; item <= 10; ++item)
            if (std::ranges::find(order, item) == order.end() && IsItemShown(item)) order.push_back(item);
        if (!order.empty()) isHeldBack = isHeldBack && ShownEnergy() == energy;
        return driver->Sees("Next/Label");
    };
    Until(watch);
    EXPECT_EQ(order, (std::vector{1, 2, 3, 4, 5, 6, 7, 8, 9, 10}));
    EXPECT_TRUE(isHeldBack) << "the counters have changed too early";
    driver->Tap("Legendary/Next");
    // Two steps are too few for the next item to appear, so a label seen here would be left over
    // from the item just dismissed.
    driver->Step(2);
    EXPECT_FALSE(driver->Sees("Next/Label")) << "the next item hasn't appeared yet";
    WaitFor("Next/Label");
    driver->Tap("Legendary/Next");
    driver->Step(5);
    EXPECT_TRUE(driver->Sees("Legendary/Stage/Title")) << "the popup is still fading out";
    WaitFor("End/Text");
    EXPECT_FALSE(driver->Sees("Legendary/Stage/Title")) << "the third one was a duplicate";
    // Ten chests cost 360. The 10 + 25 gems among the rewards are added to the counter only after
    // leaving.
    EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), framework::StringUtils::FormatBigNumberWithSymbols(gems - 360))
        << "only the price has been subtracted";
    EXPECT_EQ(driver->Text("Duplicates/Row/Amount"), "+30");
    Leave();
    EXPECT_EQ(Gems(), gems - 360 + 35);
    // The rewards hold 20 + 5 energy, and the duplicates are exchanged for another 30.
    EXPECT_EQ(Energy(), energy + 25 + 30);
    ExpectCorrectCounters();
}

TEST_F(ChestTest, EachStepWaitsForTheAnimationBeforeIt) {
    EnterPreview();
    Fill(
        R"([{"gems": 1}, {"gems": 2}, {"gems": 3}, {"gems": 4}, {"gems": 5}, {"gems": 6}, {"gems": 7}, {"gems": 8}, {"gems": 9}, {"gems": 10}])");
    Open("Ways/Ten/Gems");
    WaitFor("ChestOpening/Chest/Chest");
    // A stopped animator holds the opening at this point, however long the test waits.
    Animated("ChestOpening/Chest/Chest").SetEnabled(false);
    // Wren's 1280 gems, minus the price of 360, plus 1 + 2 + ... + 10 = 55, make 975. Reaching
    // that proves that the contents have arrived and only the animation keeps the items back.
    Until([] { return Gems() == 1280 - 360 + 55; });
    driver->Wait(10);
    EXPECT_FALSE(IsItemShown(1));
    Animated("ChestOpening/Chest/Chest").SetEnabled(true);
    // Stopped before the next step of the game, so that the second item can't get past its
    // animation. The first one appears, and the third has to wait.
    Animated("Items/Upper/Item2").SetEnabled(false);
    driver->Wait(10);
    EXPECT_TRUE(IsItemShown(1));
    EXPECT_FALSE(IsItemShown(3));
    Animated("Items/Upper/Item2").SetEnabled(true);
    Leave();
}

TEST_F(ChestTest, ChestOpensWhetherItsFileOrItsContentsArriveFirst) {
    EnterPreview();
    // First order of arrival: the contents are held back until the chest is on the screen.
    server.OverrideResponse(OPEN_CHEST, {.isHeld = true});
    Fill(R"([{"gems": 25}])");
    Open("Ways/One/Gems");
    WaitFor("ChestOpening/Chest/Chest/Body");
    EXPECT_EQ(Gems(), 1280) << "the chest is loaded, its contents haven't arrived";
    server.RespondNormally();
    Leave();
    // This time the chest has already been loaded.
    Fill(R"([{"gems": 10}])");
    Open("Ways/One/Gems");
    Leave();
    driver->Tap("ChestPreview/Back");
    driver->Wait(1);

    // A different chest, because the file of the first one is already loaded.
    driver->Tap(*driver->FindAll("Chests/Section/Grid/Chest").at(1));
    WaitFor("ChestPreview/Stage/Chest/Chest");
    // Second order of arrival: files are held back, while the contents still come through. The
    // gems show it, with 120 paid and 60 won.
    server.FailHttp("/", {.isHeld = true});
    const std::int64_t gems = Gems();
    Fill(R"([{"gems": 60}])");
    Open("Ways/One/Gems");
    Until([&] { return Gems() == gems - 120 + 60; });
    EXPECT_FALSE(driver->Sees("ChestOpening/Chest/Chest"));
    server.RespondNormally();
    Leave();
    ExpectCorrectCounters();
}

TEST_F(ChestTest, EmptyResultClosesTheOpenedChest) {
    EnterPreview();
    // A normal opening first, so that the chest's file is there and only the result differs below.
    Fill(R"([{"gems": 25}])");
    Open("Ways/One/Gems");
    Leave();
    // An empty list, no list and a list without any known reward have to end alike: the panel
    // closes by itself.
    for (const char* const result : {"[]", "null", R"([{"unknown": 3}])"}) {
        SCOPED_TRACE(result);
        const Json more = Json::Parse(R"({"chest_result": )" + std::string(result) + "}");
        server.OverrideResponse(OPEN_CHEST, {.isBare = true, .more = more});
        Open("Ways/One/Gems");
        Until([this] { return !driver->Sees("Panels/ChestOpening"); });
        // The alert has to be gone before the next round can tap the button under it.
        Until([this] { return !driver->Sees("Messages/Alert"); });
    }
}

TEST_F(ChestTest, KeysOpenChestsUntilNoneAreLeft) {
    EnterPreview();
    EXPECT_EQ(driver->Text("Stage/Keys"), "3");
    EXPECT_FALSE(driver->Sees("Ways/Ten/Key"));
    for (int left = 2; left >= 0; --left) {
        Open("Ways/One/Key");
        // No rewards were set, so legendary items may come up, and each of them waits for a tap
        // before the opening goes on.
        while (!driver->Sees("End/Text")) {
            driver->Wait(0.2f);
            if (driver->Sees("Next/Label")) driver->Tap("Legendary/Next");
        }
        Leave();
        EXPECT_EQ(driver->Text("Stage/Keys"), std::to_string(left));
    }
    EXPECT_FALSE(driver->Sees("Ways/One/Key"));
    // Keys are kept as skin 153, with their number in "c". Ten of them bring up the button for ten
    // chests, which then uses them all.
    server.With([](server::World& world) {
        world.Change(*world.FindPlayer(WREN),
                     Json::Parse(R"({"player_skins": {"153": {"id": 153, "c": 10}}})"));
    });
    WaitFor("Ways/Ten/Key");
    Open("Ways/Ten/Key");
    Until([] { return ChestKeys() == 0; });
}

TEST_F(ChestTest, ShopShowsKeysOnChestsOnlyIfThePlayerHasAny) {
    EnterPreview();
    const auto keys = [this] { return driver->FindAll("Grid/Chest/New/Key").size(); };
    EXPECT_EQ(keys(), 2u);
    // After opening a chest with a key, the server may send only the player's skins, which include the keys.
    SimulateUpdate(R"({"player_skins": {"153": {"id": 153, "c": 0}}})");
    driver->Step(2);
    EXPECT_EQ(keys(), 0u);
}

TEST_F(ChestTest, CountersAreCorrectHoweverTheChestIsClosed) {
    EnterPreview();
    // The first opening downloads the chest's file. The later ones find it on the device.
    Fill(R"([{"gems": 25}])");
    Open("Ways/One/Gems");
    Leave();
    ExpectCorrectCounters();
    // Going back at different moments of the opening must not lose the reward: the 20 energy
    // arrive and the counters catch up each time.
    for (const float seconds : {0.05f, 1.5f, 3.5f}) {
        Fill(R"([{"en": 20}])");
        const std::size_t opened = Opened();
        const std::int64_t energy = Energy();
        Open("Ways/One/Gems");
        driver->Wait(seconds);
        driver->PressBack();
        Until([&] { return Opened() > opened && Energy() == energy + 20; });
        UntilAnswered();
        ExpectCorrectCounters();
    }
    // A refused opening brings no rewards, so the end never appears, and the back button has to
    // lead out.
    server.OverrideResponse(OPEN_CHEST, {.error = "not now"});
    const std::size_t opened = Opened();
    Open("Ways/One/Gems");
    Until([&] { return Opened() > opened; });
    UntilAnswered();
    driver->Wait(3);
    EXPECT_FALSE(driver->Sees("End/Text"));
    driver->Tap("ChestOpening/Back");
    WaitFor("ChestPreview/Stage");
    ExpectCorrectCounters();
}

TEST_F(ChestTest, GoingBackBeforeTheChestIsLoadedStillShowsItsContents) {
    EnterPreview();
    // Only files are held back. The contents arrive, and the panel shows its spinner in place of
    // the chest.
    server.FailHttp("/assets/", {.isHeld = true});
    Fill(R"([{"gems": 25}])");
    Open("Ways/One/Gems");
    UntilAnswered();
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees("ChestOpening/Chest/Loading/Spinner"));
    driver->SavePicture(testing::TempDir() + "chest_awaited.png");
    // Here, going back means not waiting for the chest any longer. The panel stays and shows the
    // items without it.
    driver->Tap("ChestOpening/Back");
    driver->WaitUntil([this] { return driver->Sees("End/Text"); });
    EXPECT_TRUE(IsItemShown(1)) << "the player didn't want to wait";
    driver->Wait(1);
    driver->SavePicture(testing::TempDir() + "chest_missing.png");
    Leave();
    ExpectCorrectCounters();
}

TEST_F(ChestTest, ChestWithoutItsFileShowsItsContentsAndIsLoadedNextTime) {
    EnterPreview();
    // The download fails at once instead of being held, so the items have to appear without any
    // tap.
    server.FailHttp("/assets/", {.status = 503});
    for (const bool hasFile : {false, true}) {
        Fill(R"([{"gems": 25}])");
        Open("Ways/One/Gems");
        WaitFor("End/Text");
        EXPECT_TRUE(IsItemShown(1));
        EXPECT_FALSE(driver->Sees("ChestOpening/Chest/Loading/Spinner"));
        // The first round has to do without the chest. The second finds it, because the server
        // works again by then and the earlier failure must not prevent another download.
        EXPECT_EQ(driver->Find("Panels/ChestOpening").GetInChildren<AnimatedChest>() != nullptr, hasFile);
        Leave();
        ExpectCorrectCounters();
        server.RespondNormally();
    }
}

TEST_F(ChestTest, TopBarLeadsFromThePreviewToTheShopsGems) {
    EnterPreview(2);
    driver->Tap("TopBar/Bar/MoreGems");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("ChestPreview/Stage"));
    EXPECT_TRUE(driver->Sees("Shop/List/Content/Gems"));
}

TEST_F(ChestTest, NewLevelIsShownAfterTheChest) {
    EnterPreview();
    // Enough experience for a new level. Its popup has to wait until the player has left the
    // opening, or it would cover the rewards.
    Fill(R"([{"xp": 2000}])");
    Open("Ways/One/Gems");
    WaitFor("End/Text");
    EXPECT_FALSE(driver->Sees("LevelUp/Content"));
    driver->Tap("ChestOpening/End");
    WaitFor("LevelUp/Content");
    driver->Wait(3);
    driver->Tap("LevelUp/Content/Collect");
    ExpectCorrectCounters();
}

TEST_F(ChestTest, PreviewShowsPossibleRewardsAndTheirChances) {
    EnterPreview(2);
    EXPECT_FALSE(driver->Sees("Stage/Keys/Count")) << "this chest can't be opened with keys";
    driver->Tap("Ways/Ten/Gems");
    driver->Wait(0.3f);
    EXPECT_TRUE(driver->Sees("You don't have enough gems."));
    // The missing gems are noticed on the device, so no request reaches the server.
    EXPECT_EQ(Opened(), 0u);

    // A tap on a featured item that is already worn takes it off the hero.
    driver->Tap("Featured/One");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Featured/One/View/Selected"));

    driver->Tap("ChestPreview/Inside");
    WaitFor("ChestRewards/Window");
    EXPECT_EQ(driver->FindAll("Skins/Content/Skin").size(), 15u);
    driver->Tap("Window/Content/Chances");
    driver->Wait(0.3f);
    EXPECT_FALSE(driver->Sees("List/Common/Row"));
    EXPECT_EQ(driver->Text("List/Epic/Row/Share"), "20%");
}

TEST_F(ChestTest, HeroKeepsTheSelectedItemsWhenTheServerSendsTheSkinsAgain) {
    EnterPreview();
    const auto& hero = driver->Find<HeroRenderer>("Wearing/Hero");
    Until([&] { return !hero.IsLoading(); });
    // The reference turns false when its node is destroyed, so the last check fails if the hero
    // was rebuilt without keeping this mount.
    const engine::Ref<engine::Node> mount = &hero.Instance().Owner().Find("Figure/MountSlot")->Child(0);
    driver->Tap("Featured/One");
    // Sending the skins again must not undo the player's choice: the item taken off above has to
    // stay off.
    SendAgain("static_skins");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Featured/One/View/Selected"));
    driver->Tap("Featured/Two");
    driver->Wait(1);
    Until([&] { return !hero.IsLoading(); });
    EXPECT_TRUE(mount) << "the hero has got off it";
}

TEST_F(ChestTest, ButtonsShowTheSameKeyAsTheNumberOfKeys) {
    // Collects the key pictures from the counter and the two buttons. Images without a sprite are
    // left out, so three places give three entries only when each shows one key.
    const auto shown = [this] {
        std::vector<engine::SpritePtr> keys;
        for (const char* const place : {"Keys/Count/Key", "One/Key/Content/Key", "Ten/Key/Content/Key"})
            for (const auto* const image : driver->Find(place).GetAllInChildren<engine::Image>())
                if (image->GetSprite()) keys.push_back(image->GetSprite());
        return keys;
    };
    const auto icon = driver->Get<engine::Resources>().Load<engine::Sprite>("icons/key");
    // Ten keys are needed for the button that opens ten chests, one of the three places compared.
    ChangePlayer(R"({"player_skins": {"153": {"id": 153, "c": 10}}})");
    // Set before the panel is shown, so that the season's own key can't load before the first
    // check.
    server.FailHttp("/assets/", {.isHeld = true});
    PanelsManager::Show(PanelType::ChestPreviewPanel,
                        ChestPreviewPanelConfig{GameServices::Data(&Root::season)->chests->Get(1)});
    Until([this] { return driver->Sees("Ten/Key"); });
    EXPECT_EQ(shown(), std::vector(3, icon)) << "while the season's key is loading";
    server.RespondNormally();
    Until([&] { return std::ranges::count(shown(), icon) == 0; });
    const auto loaded = shown();
    // Has to stop the test if the number is wrong, because loaded[0] is read next.
    ASSERT_EQ(loaded.size(), 3u);
    EXPECT_EQ(loaded, std::vector(3, loaded[0]));
}

TEST_F(ChestTest, PreviewOfAnExpiredChestClosesAfterItsOpening) {
    server.With([](server::World& world) {
        // The chest expires 300 seconds from now. Moving the server's clock by 310 below takes it
        // past its end during the opening.
        const std::string end = std::to_string(NOW + 300);
        world.Change(
            Json::Parse(R"({"season": {"chests": [{"id": 1, "s": 0, "e": )" + end + R"(, "op_fr": 1}]}})"),
            server::World::Everybody);
    });
    driver->Wait(0.5f);
    EnterPreview();
    Fill(R"([{"gems": 25}])");
    Open("Ways/One/Gems");
    WaitFor("End/Text");
    server.With([](server::World& world) { world.Advance(310); });
    Until([] { return GameServices::GetCurrentTimestamp() >= NOW + 310; });
    driver->Wait(2);
    EXPECT_TRUE(driver->Sees("End/Text")) << "the opening isn't interrupted";
    driver->Tap("ChestOpening/End");
    // Leave can't be used here: the preview of an expired chest closes, so the way out leads to
    // the shop.
    Until([this] { return driver->Sees("Panels/Shop"); });
}

TEST_F(ChestTest, EndOfTheSeasonClosesThePreviewButNotTheOpening) {
    EnterPreview(2);
    Fill(R"([{"gems": 25}])");
    // The season has to end between the request and its answer, so the answer is held until the
    // chest is no longer available.
    server.OverrideResponse(OPEN_CHEST, {.isHeld = true});
    Open("Ways/One/Gems");
    Happen("seasonend");
    Until([] { return !GameServices::Data(&Root::season)->chests->Get(3)->AreMetRequirements(NOW); });
    driver->Wait(1);
    server.RespondNormally();
    WaitFor("End/Text");
    driver->Tap("ChestOpening/End");
    Until([this] { return driver->Sees("Panels/Shop"); });
}

}  // namespace
}  // namespace client
