/*
 * Taps faster than people can react and checks that the game sends no more purchases, claims or
 * decisions than the player meant, and that deliberate quick taps still work. `HastyPlayer` sets
 * up a scene on a quiet server and returns the point to tap; `Pass` then advances frame by frame,
 * with responses and panels loaded before each frame, so the next tap meets the newest screen. The
 * scene has to be prepared before `Commitments` is read, since preparing it can send such
 * requests, too. The parameterized test runs the scenes in several rhythms, and the fixtures after
 * it cover navigation, repeated purchases, and offers that change under the finger.
 */
#include <algorithm>

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/notices/ConfirmPanel.h"
#include "client/shop/FindChest.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/render/View.h"
#include "framework/services/store/IStoreClient.h"
#include "game/model/Chests.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/Offer.h"
#include "game/rules/PlayerChests.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using engine::Vec2;
using game::model::Player;
using game::model::Root;
using server::Json;
using server::World;

constexpr float FRAME = engine::Driver::FRAME_SECONDS;

/// A rich player who taps too quickly, and a server that responds before the next tap.
class HastyPlayer : public GameOnDevice {
public:
    /// The point to tap, in pixels. Empty for the back key.
    using Aim = std::optional<Vec2>;

    // Aims at the spot of the end screen that is closest to the price of ten chests. If the screen
    // closes on the first tap, the second one would hit that price and buy.
    Aim EndOfAChest() {
        OpenChest();
        See("End/Text");
        return Over("ChestOpening/End", "Ways/Ten/Gems");
    }
    Aim BackFromAChest() {
        OpenChest();
        return Over("ChestOpening/Back", "Ways/One/Gems");
    }
    // The point lies off the middle of the price, 100 units to the side and 20 up or down, but
    // `Over` keeps it inside the button.
    Aim PriceOfAChest() {
        ShowChest();
        return Over("Ways/One/Gems", "Ways/One/Gems", {-100, -20});
    }
    Aim RejectApplication() { return Application("Application/Reject"); }
    Aim AcceptApplication() { return Application("Application/Accept"); }
    Aim RejectInvitation() {
        server.With([](World& world) {
            // Invites the player to each guild but the player's own. `FirstOf` needs at least two
            // invitations, so that another one can move under the finger when the first is gone.
            for (const auto& [guild, data] : server::At(world.Common(), {"guilds"}).Members())
                if (std::stoll(guild) != World::GuildOf(*world.FindPlayer(WREN)))
                    world.Invite(WREN, 1002, std::stoll(guild));
        });
        // Later rounds find the screen still open, and then there is no need to tap the menu
        // again. The other scenes check in the same way.
        if (!driver->Sees("Panels/GuildSearch")) driver->Tap("BottomMenu/Guilds");
        return FirstOf("Invitation/Reject");
    }
    Aim GiftInTheMailbox() {
        // Two gifts for each round: one to collect and one that can take its place under the
        // finger.
        Give(R"({"layout": 1, "sender": 1002, "reward": {"en": 1}})", 2);
        if (!driver->Sees("Panels/Gifts")) driver->Tap("Content/Gifts");
        return FirstOf("Gift/Ways/Collect");
    }
    Aim AttackPoints() {
        Give(R"({"layout": 1, "sender": 1002, "reward": {"score": 1}})", 2);
        EnterBattle();
        if (!driver->Sees("Use")) driver->Tap("AttackPoints/Open");
        return FirstOf("Use");
    }
    Aim SeasonRewards() { return RewardsAtHome({12, 11}); }
    Aim BossRewards() { return RewardsAtHome({13, 13}); }
    Aim Celebration() {
        Give(R"({"layout": 7, "rank": 1, "reward": {"en": 1}})", 2);
        See("Content/Go");
        driver->Wait(1.5f);
        return Over("Content/Go", "Content/Go");
    }
    Aim BackKeyInACelebration() {
        // Runs that scene for its effect only and drops the point. The empty aim makes `Tap` press
        // the back key instead.
        Celebration();
        return std::nullopt;
    }
    Aim NewLevelOverTheDice() {
        EnterBattle();
        // Opened on the client alone, so closing it sends nothing that `Commitments` counts. A
        // roll of the dice below does count, so a tap that gets through is noticed.
        PanelsManager::Show(PanelType::LevelUp, LevelUpPanelConfig());
        See("Content/Collect");
        driver->Wait(3);
        return Over("Content/Collect", "Dice/Roll");
    }

protected:
    /// Uses a server on which nothing happens by itself, so that no list changes under the finger.
    HastyPlayer()
        : GameOnDevice(World::Settings{
              .seed = 3, .now = 1'800'000'000, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {}

    // Not called by the constructor, so that tests can still set the screen size or the product
    // name before the game starts. The gems are set before the start and are there from the first
    // login on.
    void Begin() {
        Happen("setgems", 100'000);
        Start();
        EnterHome();
        driver->Wait(1);
    }

    /// Waits for responses and for panels to load. No time passes in the game meanwhile.
    void UntilLoaded(Where where = Where::current()) {
        // Requests and panels both have to be finished: a response can open a panel, and a panel
        // that is still loading isn't under the finger yet.
        const auto isQuiet = [] {
            return GameServices::Gameplay()->RequestsInProgressCount() == 0 &&
                   !GameServices::GetService<PanelsManager>()->IsLoadingPanel();
        };
        Until(isQuiet, 0, where, "responses and panels");
    }
    void Pass(float seconds, Where where = Where::current()) {
        // Half a frame is taken off because of rounding. A sum of frames that should equal
        // `seconds` can come out slightly smaller, and the loop would then run one frame too many.
        for (float passed = 0; passed < seconds - FRAME / 2; passed += FRAME) {
            // Loading before each step gives the game the fastest possible server. Screens change
            // as early as they can, which is the hardest case for the second tap.
            UntilLoaded(where);
            driver->Step();
        }
        UntilLoaded(where);
    }
    void See(std::string_view target, Where where = Where::current()) {
        UntilSeen(target, where);
        // Buttons ignore taps right after they appear, so the extra time makes sure that the first
        // tap counts.
        Pass(0.6f, where);
    }
    void Tap(const Aim& aim) { aim ? driver->TapAt(*aim) : driver->PressBack(); }

    // Takes the scale of the x axis for both directions, so it relies on a view that isn't
    // distorted.
    static float PixelsInAUnit() { return engine::View::Main().toScreen.x.x; }
    /// Returns the point of `upper` that is nearest to the middle of `lower`, in pixels. `offset` moves that
    /// middle, in canvas units.
    Vec2 Over(std::string_view upper, std::string_view lower, Vec2 offset = {}) {
        const engine::Node& node = driver->Find(upper);
        // Only the visible part counts, so that the point never lies where the node is clipped.
        const engine::Rect rect = engine::VisiblePart(node, node.WorldBounds());
        Vec2 point = engine::MiddleOnScreen(driver->Find(lower)) + offset * PixelsInAUnit();
        // Keeps 8 pixels away from the edges. If the visible part reaches from 100 to 300, a
        // middle at 400 becomes 292, and one at 200 stays. The part has to be at least 16 pixels
        // wide and high, as `std::clamp` needs ordered limits.
        for (const int axis : {0, 1})
            point[axis] = std::clamp(point[axis], rect.Min()[axis] + 8, rect.Max()[axis] - 8);
        return point;
    }
    Vec2 FirstOf(std::string_view buttons) {
        // With a single button, nothing could move up after the first tap, and the test would
        // prove nothing. The wait of 1 s lets the list settle before the point is taken.
        Until([&] { return driver->FindAll(buttons).size() >= 2; });
        Pass(1);
        return engine::MiddleOnScreen(*driver->FindAll(buttons).front());
    }

    /// Counts the requests of the kinds below, which spend, claim or decide something.
    long Commitments() const {
        constexpr std::string_view TASKS[] = {
            "logged/battle/move",        "logged/guild/applicationcreate",
            "logged/guild/join",         "logged/guild/applicationhandle",
            "logged/offer/addpending",   "logged/offer/freeverify",
            "logged/player/collectgift", "logged/player/collectseasonpass",
            "logged/player/openchest",   "logged/player/rejectinvitationtoguild",
            "logged/player/shopbuy"};
        // Counts requests, not successes, and goes back to the last time the list was cleared.
        // Tests that prepare a scene first must subtract the earlier count or include its
        // requests.
        return std::ranges::count_if(server.Tasks(), [&](const std::string& task) {
            return std::ranges::find(TASKS, task) != std::end(TASKS);
        });
    }
    static std::int64_t Gems() { return GameServices::Data(&Root::player, &Player::gems); }

    /// Gives the player gifts, and waits until the game has received them.
    void Give(std::string_view gift, int times = 1) {
        // One more gem serves as a signal: it is set after the gifts, so once the game shows it,
        // the gifts have arrived as well. With 100,000 gems, the test waits for 100,001. Each call
        // therefore leaves the player one gem richer.
        const std::int64_t gems = Gems();
        server.With([&](World& world) {
            for (int i = 0; i < times; ++i) world.AddGift(WREN, Json::Parse(std::string(gift)));
            world.Happen("setgems", *world.FindPlayer(WREN), gems + 1);
        });
        Until([gems] { return Gems() == gems + 1; }, 0);
    }

    Aim RewardsAtHome(std::initializer_list<int> layouts) {
        // Close the popup that is left over from the previous round.
        if (driver->Sees("Content/Collect")) driver->Tap("Content/Collect");
        Pass(1);
        // Each gift gets its own `Give`, so they arrive one after another in the order of the
        // list. There are always two, so a second reward is waiting when the first is collected.
        for (const int layout : layouts)
            Give(R"({"layout": )" + std::to_string(layout) + R"(, "reward": {"en": 1}})");
        See("Content/Collect");
        return Over("Content/Collect", "Content/Collect");
    }

    void ShowChest() {
        // Put only one gem into the chest. Experience might lead to a new level, whose popup would open
        // first.
        server.With([](World& world) { world.luck.chests = {Json::Object({{"gems", 1}})}; });
        // Close the chest that is still open. If its figure hasn't been loaded yet, the first press only
        // shows the contents.
        for (int presses = 0; presses < 2 && driver->Sees("Panels/ChestOpening"); ++presses) {
            driver->PressBack();
            Pass(0.4f);
        }
        // The preview stays open below an opened chest, so later rounds use it again. When it has
        // to be opened, the list of chests must not be empty, because `back` takes its last entry.
        if (driver->FindAll("Panels/ChestPreview").empty())
            PanelsManager::Show(
                PanelType::ChestPreviewPanel,
                ChestPreviewPanelConfig{GameServices::Gameplay()->PlayerChests().Get().back()});
        See("ChestPreview/Stage/Chest/Chest");
    }
    void OpenChest() {
        // This purchase is a commitment itself. Callers that count afterwards have to read
        // `Commitments` after this method or expect one more.
        ShowChest();
        driver->Tap("Ways/One/Gems");
        See("ChestOpening/Back");
    }
    void EnterBattle() {
        if (driver->Sees("Dice/Roll")) return;
        driver->Tap("Fight/Go");
        See("Dice/Roll");
    }
    Aim Application(std::string_view button) {
        server.With([this](World& world) {
            server::Player& me = *world.FindPlayer(WREN);
            world.Happen("promote", me, 2);
            // Each call uses two new applicants, first 1101 and 1102, then 1103 and 1104. The
            // number is never reset, since the earlier ones have already applied and may have been
            // decided on.
            for (int i = 0; i < 2; ++i) world.Apply(_applicant++, World::GuildOf(me));
        });
        if (!driver->Sees("Panels/GuildApplications")) PanelsManager::Show(PanelType::GuildApplications);
        return FirstOf(button);
    }

private:
    std::int64_t _applicant = 1101;
};

struct Place {
    const char* name;
    // A pointer to a member function, so that the table can be a constant while the scene is
    // prepared on the fixture of the running test.
    HastyPlayer::Aim (HastyPlayer::*prepare)();
    /// How many `Commitments` the first tap makes.
    long intended;
    /// The number of taps in the longest run: enough to get through everything that the first tap opens.
    int tapsInARun = 7;
    /// The panel that the first tap opens and a double tap must not close. Null if there is none.
    const char* opens = nullptr;
    /// Whether players who keep tapping collect the next reward, too.
    bool hasMore = false;
};
// Rows with 0 intended commitments close something that costs nothing, so each counted request
// comes from a tap that went through to what is below. The price of a chest gets 30 taps, enough
// to run through the whole opening, and still may buy only once.
constexpr Place PLACES[] = {
    {"EndOfAChest", &HastyPlayer::EndOfAChest, 0},
    {"BackFromAChest", &HastyPlayer::BackFromAChest, 0},
    {"PriceOfAChest", &HastyPlayer::PriceOfAChest, 1, 30, "Panels/ChestOpening"},
    {"RejectApplication", &HastyPlayer::RejectApplication, 1},
    {"AcceptApplication", &HastyPlayer::AcceptApplication, 1},
    {"RejectInvitation", &HastyPlayer::RejectInvitation, 1},
    {"GiftInTheMailbox", &HastyPlayer::GiftInTheMailbox, 1, 7, nullptr, true},
    {"AttackPoints", &HastyPlayer::AttackPoints, 1},
    {"SeasonRewards", &HastyPlayer::SeasonRewards, 1, 7, nullptr, true},
    {"BossRewards", &HastyPlayer::BossRewards, 1, 7, nullptr, true},
    {"Celebration", &HastyPlayer::Celebration, 1, 12, nullptr, true},
    {"BackKeyInACelebration", &HastyPlayer::BackKeyInACelebration, 1},
    {"NewLevelOverTheDice", &HastyPlayer::NewLevelOverTheDice, 0},
};

// Each pair of a place and a screen shape is a test of its own with a new game and server, but the
// rhythms within a test share both.
class StrayTapsTest : public HastyPlayer, public testing::WithParamInterface<std::tuple<Place, bool>> {};

TEST_P(StrayTapsTest, RapidTapsDoNoMoreThanIntended) {
    const auto& [place, isTall] = GetParam();
    if (isTall) screen = {1080, 2340};
    Begin();
    // Three double taps and one long run, by default 7 taps at 0.3 s. Where more rewards are
    // waiting, the slowest double tap is 0.3 instead of 0.5 s, because after half a second a
    // second tap may well be meant for the next reward.
    const std::pair<int, float> rhythms[] = {
        {2, 0.05f}, {2, 0.25f}, {2, place.hasMore ? 0.3f : 0.5f}, {place.tapsInARun, 0.3f}};
    for (const auto& [taps, pause] : rhythms) {
        SCOPED_TRACE(testing::Message() << taps << " taps, " << pause << " s apart");
        const Aim aim = (this->*place.prepare)();
        // Read after the scene is ready, so that chests opened in preparing it don't count.
        const long before = Commitments();
        for (int i = 0; i < taps; ++i) {
            Tap(aim);
            Pass(pause);
        }
        Pass(0.6f);
        const long done = Commitments() - before;
        // Those who keep tapping want the next rewards, so a long run must get further than one
        // tap. This guards against a game that ignores stray taps by ignoring too much.
        if (place.hasMore && taps > 2)
            EXPECT_GT(done, place.intended);
        else
            EXPECT_EQ(done, place.intended);
        // Checked only after double taps: a long run is allowed to close the panel again.
        EXPECT_TRUE(!place.opens || taps > 2 || driver->Sees(place.opens));
    }
}

INSTANTIATE_TEST_SUITE_P(, StrayTapsTest, testing::Combine(testing::ValuesIn(PLACES), testing::Bool()),
                         [](const auto& row) {
                             // For example "EndOfAChest" and "EndOfAChest_Tall". The names have to
                             // be unique, and the 13 places with two screen shapes give 26 tests.
                             return std::get<0>(row.param).name +
                                    std::string(std::get<1>(row.param) ? "_Tall" : "");
                         });

TEST_F(HastyPlayer, RapidTapsUseOnlyOneGiftOfAttackPointsWithoutConfirmation) {
    productName = "The Drovik";
    Begin();
    Give(R"({"layout": 1, "sender": 1002, "reward": {"score": 1, "en": 1}})", 2);
    driver->Tap("Content/Gifts");
    const Aim aim = FirstOf("Gift/Ways/Collect");
    // With ordinary gifts, the same seven taps collect more than one. A gift with attack points
    // has to stop them: the second needs a confirmation, and taps at this spot must not give it.
    for (int i = 0; i < 7; ++i) {
        Tap(aim);
        Pass(0.3f);
    }
    EXPECT_EQ(Commitments(), 1);
}

class DoubleTapsTest : public HastyPlayer {
protected:
    DoubleTapsTest() {
        Begin();
        // Mark the tips for the guild's leaders as seen. Otherwise they would open on top of the chat.
        GameServices::LocalData()->seenGuildMasterChatTips.Set(true);
    }

    /// Taps the middle of `target`, and then the same point again, whatever is there by then. Returns the
    /// panel that is on top afterwards.
    PanelType After(const engine::Node& target, float pause) {
        // The point is worked out before the first tap, since the target may have moved or gone by
        // the second one.
        const Vec2 point = engine::MiddleOnScreen(target);
        for (const float seconds : {pause, 1.0f}) {
            driver->TapAt(point);
            Pass(seconds);
        }
        return GameServices::GetService<PanelsManager>()->BackStack().back();
    }
};

TEST_F(DoubleTapsTest, DoubleTapLeadsNoFurtherThanASingleTap) {
    constexpr PanelType SCREENS[] = {PanelType::HeroEdit,        PanelType::GuildChat,
                                     PanelType::SeasonPanel,     PanelType::SeasonBattles,
                                     PanelType::HeroHistory,     PanelType::BattlePreview,
                                     PanelType::SeasonPassPanel, PanelType::FriendsPanel};
    for (const float pause : {0.1f, 0.2f, 0.28f}) {
        for (const PanelType screen : SCREENS) {
            if (screen == PanelType::BattlePreview)
                driver->Tap("Content/Battle");
            else
                PanelsManager::Show(screen);
            Pass(1);
            // Several loaded panels can have such an arrow, so the first visible one is taken. The
            // assertion comes before its use, because the iterator may be at the end.
            const auto arrows = driver->FindAll("Back");
            const auto arrow =
                std::ranges::find_if(arrows, [](auto* node) { return engine::IsVisible(*node); });
            ASSERT_NE(arrow, arrows.end()) << engine::EnumName(screen);
            // The arrow leads to the main screen. Any other panel on top means that the second tap
            // hit something on that screen.
            EXPECT_EQ(After(**arrow, pause), PanelType::Main) << engine::EnumName(screen) << " " << pause;
            // Goes back even if the check has failed, so that the next round doesn't start on a
            // wrong panel.
            PanelsManager::Show(PanelType::Main);
            Pass(1);
        }
        EXPECT_EQ(After(driver->Find("BottomMenu/Guilds"), pause), PanelType::GuildSearch) << pause;
        PanelsManager::Show(PanelType::Main);
        Pass(1);
    }
}

TEST_F(DoubleTapsTest, DoubleTapShowsTheSameAsASingleTap) {
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    // The first two cases use controls for a guild's leaders, which is also why their tips are
    // marked as seen above: they could cover what is tapped.
    Happen("promote", 2);
    const struct {
        PanelType screen;
        const char* target;
        const char* shows;
    } cases[] = {{PanelType::Guild, "Ways/Lead", "Lead/Applications"},
                 {PanelType::Guild, "Manage/Open", "Manage/Close"},
                 {PanelType::SeasonPassPanel, "Tabs/Ranking", "SeasonPass/Content/Ranking"},
                 {PanelType::SeasonBattles, "Prize/Gold", "Rewards/Bubble"},
                 {PanelType::Main, "Panels/ChatNotifier", "Chat/Say/Text"}};
    for (const auto& [screen, target, shows] : cases) {
        if (screen == PanelType::Guild)
            driver->Tap("BottomMenu/Guild");
        else
            PanelsManager::Show(screen);
        Pass(1);
        // The returned panel is of no interest, because these taps change something within a
        // panel. Some targets are switches, for which a counted second tap would undo the first.
        After(*driver->FindAll(target).at(0), 0.2f);
        EXPECT_TRUE(driver->Sees(shows)) << target;
        EXPECT_FALSE(driver->Sees("Menu/Copy")) << target;
    }
}

TEST_F(DoubleTapsTest, QuickTapOnAnotherButtonIsAccepted) {
    const struct {
        const char* before;
        const char* target;
        PanelType leadsTo;
    } cases[] = {{"BottomMenu/Home", "Bar/Avatar/Tap", PanelType::HeroPreview},
                 {"BottomMenu/Home", "Content/Battle", PanelType::BattlePreview},
                 {"BottomMenu/Guilds", "Found/Create", PanelType::GuildBannerCreate}};
    // The counterpart to the tests above: here the second tap, 0.4 s later, goes to another button
    // that the first one has brought up. Starting in the shop makes sure that the first tap really
    // changes the screen.
    for (const auto& [before, target, leadsTo] : cases) {
        PanelsManager::Show(PanelType::Shop);
        Pass(1);
        driver->Tap(before);
        Pass(0.4f);
        driver->Tap(target);
        Pass(1);
        EXPECT_EQ(GameServices::GetService<PanelsManager>()->BackStack().back(), leadsTo) << target;
        PanelsManager::Show(PanelType::Main);
        Pass(1);
    }
}

class IntendedTapsTest : public HastyPlayer {
protected:
    IntendedTapsTest() {
        // The time lies 9,000 s, or two and a half hours, after the server's clock of
        // 1,800,000,000, so it doesn't pass during a test. One test below ends it early by setting
        // it to 1.
        ChangePlayer(R"({"shop_promo": {"5": 1800009000}})");
        Begin();
        // The store's products arrive on their own schedule, and offers for real money can't show
        // their price without them.
        Until([] {
            return GameServices::GetService<framework::IStoreClient>()->GetProduct("gems_100").has_value();
        });
    }

    static std::shared_ptr<const game::Offer> FindOffer(std::int32_t wanted) {
        // Returns a copy that doesn't follow later changes. To see an update, call this again. The
        // result is null if there is no such offer.
        for (const auto& [id, offer] : GameServices::Data(&Root::offers)->Value())
            if (id == wanted) return std::make_shared<game::Offer>(offer);
        return nullptr;
    }
};

TEST_F(IntendedTapsTest, RepeatedTapsBuyAgain) {
    driver->Tap("Bar/MoreEnergy");
    const Vec2 energy = FirstOf("Energy/Grid/Energy/Price");
    for (const long bought : {1, 2, 3}) {
        Tap(energy);
        // A pause of 0.4 s makes a tap on the same price deliberate, so each of the three must
        // buy.
        Pass(0.4f);
        EXPECT_EQ(Commitments(), bought);
    }
    // Preparing this opens the first chest. The first tap closes its end screen, and the second
    // one, 0.6 s later, buys at the price below, which makes two requests.
    const Aim end = EndOfAChest();
    Tap(end);
    Pass(0.6f);
    Tap(end);
    Pass(0.1f);
    EXPECT_EQ(Sent("logged/player/openchest"), 2u);
}

TEST_F(IntendedTapsTest, DoubleTapAfterAChestBuysNothingWhileTheDeviceStalls) {
    const Aim end = EndOfAChest();
    Tap(end);
    Pass(0.25f);
    // Both events wait in the queue while one frame takes a full second. By the clock, the button
    // below has been there long enough, but the player tapped before seeing it. The one commitment
    // at the end is the chest opened in preparing.
    for (const auto kind : {engine::InputKind::PointerDown, engine::InputKind::PointerUp})
        driver->Get<engine::Display>().Queue({.kind = kind, .pointer = 1, .position = *end});
    driver->Step(1, 1);
    Pass(0.6f);
    EXPECT_EQ(Commitments(), 1);
}

TEST_F(IntendedTapsTest, RapidRollingClosesTheLevelUpPopupButBuysNoEnergy) {
    EnterBattle();
    const Aim roll = NewLevelOverTheDice();
    Tap(roll);
    Pass(0.6f);
    const auto tapUntil = [&](const std::function<bool()>& isDone) {
        // Gives up after 60 taps, which is about 6 s, so a game that is stuck fails the check
        // instead of hanging the test.
        for (int i = 0; i < 60 && !isDone(); ++i) {
            Tap(roll);
            Pass(0.1f);
        }
        return isDone();
    };
    // Sets the same dice for four rolls, so that chance doesn't decide what happens while the test
    // taps.
    server.With([](World& world) { world.luck.dice.assign(4, {1, 4, 6}); });
    Tap(roll);
    Pass(0.1f);
    EXPECT_EQ(Commitments(), 1);
    // The popup comes in the middle of the tapping. The taps have to close it and then go on
    // rolling, up to the third commitment.
    PanelsManager::Show(PanelType::LevelUp, LevelUpPanelConfig());
    EXPECT_TRUE(tapUntil([this] { return Commitments() == 3; }));
    EXPECT_FALSE(driver->Sees("Panels/LevelUp"));

    ChangePlayer(R"({"player": {"en": 0}})");
    ASSERT_TRUE(tapUntil([this] { return driver->Sees("EnergyOffer/Window"); }));
    // Move the price to the point that is being tapped. On a device with another screen size, it may be there
    // anyway.
    Tap(roll);
    Pass(0.3f);
    engine::Node& price = driver->Find("Offer/Price");
    // Positions on the canvas are in units but points on the screen in pixels, hence the division.
    // At 2 pixels to a unit, a distance of 100 pixels moves the price by 50 units.
    price.SetAnchoredPosition(price.AnchoredPosition() +
                              (*roll - engine::MiddleOnScreen(price)) * (1 / PixelsInAUnit()));
    // The condition is never true, so all 60 taps are made on the price.
    tapUntil([] { return false; });
    EXPECT_EQ(Sent("logged/player/shopbuy"), 0u);
}

TEST_F(IntendedTapsTest, ButtonIgnoresTapsRightAfterAppearingOrMoving) {
    // Looks the button up anew on each use, because each case opens the panel again and some of
    // them move the button.
    const auto yes = [this]() -> engine::Node& { return driver->Find("Buttons/Yes"); };
    const struct {
        const char* what;
        std::function<void()> happen;
        bool isAccepted;
    } cases[] = {
        {"has just appeared",
         [&] {
             // The button is off and on again within one moment, without a frame in between. This
             // must count as newly appeared all the same.
             engine::Node& button = yes();
             button.SetActive(false);
             button.SetActive(true);
         },
         false},
        {"has just been uncovered",
         [&] {
             PanelsManager::Show(PanelType::LevelUp, LevelUpPanelConfig());
             See("Panels/LevelUp");
             driver->PressBack();
         },
         false},
        {"has jumped",
         [&] {
             // The tap further down aims at the new place, so it is ignored because of the jump
             // and not because it misses.
             driver->Find("Confirm/Window").SetAnchoredPosition({0, 120});
         },
         false},
        {"follows a tap somewhere else",
         [&] { driver->TapAt(engine::MiddleOnScreen(driver->Find("Confirm/Window/Content/Text"))); }, true},
    };
    for (const auto& [what, happen, isAccepted] : cases) {
        ConfirmPanel::Show({.translationTag = "T_ARE_YOU_SURE"});
        See("Buttons/Yes");
        // Check `AfterClicked`, which tutorials rely on: a tap that the button ignores must not raise it.
        const auto isClicked = std::make_shared<bool>(false);
        // The flag is shared with the handler, which may outlive this round of the loop; a
        // reference to a local variable would then dangle.
        yes().Get<engine::Button>()->AfterClicked().Subscribe([isClicked] { *isClicked = true; });
        happen();
        Pass(0.25f);
        driver->TapAt(engine::MiddleOnScreen(yes()));
        EXPECT_EQ(*isClicked, isAccepted) << what;
    }
}

TEST_F(IntendedTapsTest, OfferThatChangesUnderTheFingerIsNotBought) {
    constexpr struct {
        const char* way;
        const char* prices;
        const char* shown;
        const char* end;
    } CASES[] = {
        {"BottomMenu/Shop", "Specials/Grid/Special/Price", "$0.99", R"({"offers": {"9": {"exp": 1}}})"},
        {"Bar/MoreEnergy", "Energy/Grid/Energy/Price", "99", R"({"shop_promo": {"5": 1}})"},
    };
    for (const auto& [way, prices, shown, end] : CASES) {
        SCOPED_TRACE(prices);
        driver->Tap(way);
        See(shown);
        const auto isOffer = [text = shown](const engine::Node* price) {
            return price->GetInChildren<engine::Label>()->Text() == text;
        };
        const auto all = driver->FindAll(prices);
        const auto price = std::ranges::find_if(all, isOffer);
        ASSERT_NE(price, all.end());
        // The finger goes down on the old offer and comes up only after the change. Even a full
        // second with the new price on the screen must not turn this into a purchase, since the
        // press was meant for the old one.
        driver->Press(**price);
        ChangePlayer(end);
        // No game time passes during this wait, so it ends as soon as the label changes. The
        // button has to stay the same node, because its pointer is used again here.
        Until([&] { return !isOffer(*price); }, 0);
        Pass(1);
        driver->Release();
        Pass(1);
        EXPECT_EQ(Commitments(), 0);
        driver->Tap("BottomMenu/Home");
        Pass(1);
    }
}

TEST_F(IntendedTapsTest, ChangedPriceIsShownBeforeItIsCharged) {
    PanelsManager::Show(PanelType::FlashOfferPopup, FlashOfferPopupConfig{FindOffer(8), {}});
    See("FlashOffer/Window");
    // The popup was opened with a copy of the offer, so it has to follow the change in the state
    // by itself to show 17.
    ChangePlayer(R"({"offers": {"8": {"rw": {"en": 17}}}})");
    See("17");
    driver->PressBack();
    PanelsManager::Show(PanelType::ChainOfferPanel, ChainOfferPanelConfig{FindOffer(9)});
    See("ChainOffer/Window");
    // Lift the finger when the update has reached the state tree, but not yet the screen.
    driver->Press("ChainOffer/Window/Content/Offer/Price");
    ChangePlayer(R"({"offers": {"9": {"pid": "gems_100", "pr": 199}}})");
    // Calls `FindOffer` each time because its copies don't change. With a step of 0 the state is
    // updated, but no time passes for the screen.
    Until([] { return FindOffer(9)->Price() == 199; }, 0);
    driver->Release();
    Pass(1);
    // The new price of 199 cents must be on the button by now, while the count further down
    // confirms that nothing was bought.
    EXPECT_EQ(driver->Text("ChainOffer/Window/Content/Offer/Price/Content"), "$1.99");
    driver->PressBack();

    ShowChest();
    const auto ask = [this](int price) {
        server.With([price](World& world) {
            Json chests = Json::List();
            // Changes the price in a copy of each chest and sends the whole list, so the other
            // properties stay as they are.
            for (Json chest : server::At(world.Common(), {"static_chests"}).Items()) {
                chest.Set("pr1", price);
                chests.Add(chest);
            }
            world.Change(Json::Object({{"static_chests", chests}}), World::Everybody);
        });
    };
    ask(400);
    // Ends in the moment when the label shows 400, without further game time. The tap right after
    // it comes too early for anyone to have read the price, so it must not buy.
    Until([this] { return driver->Text("Ways/One/Gems") == "400"; }, 0);
    driver->TapAt(engine::MiddleOnScreen(driver->Find("Ways/One/Gems")));
    Pass(1);
    driver->Press("Ways/One/Gems");
    ask(500);
    // Waits for the state and not for the label, so the finger is lifted while the screen may
    // still show 400.
    Until([] { return ValueOf(FindChest(3)->price) == 500; }, 0);
    driver->Release();
    Pass(1);
    EXPECT_EQ(Commitments(), 0);

    const std::int64_t gems = Gems();
    OpenChest();
    UntilAnswered();
    // The chest costs 500 and contains the single gem that `ShowChest` puts in: from 100,000 gems,
    // 99,501 are left. This also proves that the new price is charged once it has been shown.
    EXPECT_EQ(Gems(), gems - 500 + 1);
}

}  // namespace
}  // namespace client
