/*
 * Visits the places that hand out rewards and fails where the server gives less than the screen
 * has announced. Read() turns a part of the screen into Goods, Take() collects it and measures the
 * gain on the server, and Compare() reports what is missing. The parameterized test at the end
 * runs each entry of PLACES with and without the premium pass. Each visit starts the game itself
 * through ComeHome(), so changes that the client should find at its start are made on the server
 * before that call.
 */
#include "client/core/PopupOpenerManager.h"
#include "client/core/SeasonLookup.h"
#include "client/shop/PriceButton.h"
#include "engine/canvas/Label.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/services/store/IStoreClient.h"
#include "game/model/SeasonPass.h"
#include "tests/client/PlayerAtHome.h"
#include "tests/client/promises/Goods.h"
#include "tests/program/TestVariable.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;
using server::Json;

const tests::TestVariable ACCOUNTS("TARNWICK_ACCOUNTS", "server/accounts.json");

constexpr std::int64_t DAY = 86400;

/// Reads what the screens promise, collects it, and checks what the player has received.
class PromisesTest : public PlayerAtHome {
public:
    // These are public because PLACES takes their addresses outside the class.
    void CollectSeasonPass();
    void BuyOffers();
    void OpenChests();
    void AnswerPopups();
    void CollectAtHome();
    void EmptyMailbox();
    void BringFriends();

protected:
    PromisesTest()
        : PlayerAtHome({.seed = 3, .now = 1'800'000'000, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {
    }

    void OnServer(const std::function<void(server::World& world, server::Player& wren)>& act) {
        server.With([&](server::World& world) { act(world, *world.FindPlayer(WREN)); });
    }
    // The key is a path below "player": {"spass", "pts"} with 40 changes {"player": {"spass":
    // {"pts": 40}}}.
    void ChangePlayer(server::Path key, const Json& value) {
        OnServer([&](server::World& world, server::Player& wren) {
            world.Change(wren, server::Nested({"player"}, server::Nested(key, value)));
        });
    }
    void ComeHome() {
        Start();
        EnterHome();
        // Products of the store arrive separately from the game's data. BuyOffers() needs them,
        // because it recognizes purchases with real money by the text of the price.
        Until([] {
            return GameServices::GetService<framework::IStoreClient>()->GetProduct("gems_100").has_value();
        });
        UntilAnswered();
        driver->Wait(1);
    }
    void Open(PanelType panel) {
        PanelsManager::Show(panel);
        WaitFor(panel);
    }
    /// Scrolls until the whole target is visible.
    void ScrollShopTo(const engine::Node& target) {
        constexpr const char* LIST = "Panels/Shop/List";
        constexpr float STEP = 300;
        // Measures again on each pass, because every drag moves the target. Y grows upwards: in a
        // list from -500 to 500, a target from -620 to -420 is below, and dragging up by 300
        // brings it into view. A target taller than the list would never count as seen.
        const auto isSeen = [&] {
            const engine::Node& list = driver->Find(LIST);
            const engine::Rect part = target.BoundsIn(list);
            const bool isBelow = part.Min().y < list.Rect().Min().y;
            if (!isBelow && part.Max().y <= list.Rect().Max().y) return true;
            driver->Drag(LIST, {0, isBelow ? STEP : -STEP});
            return false;
        };
        Until(isSeen);
        driver->Wait(1);
    }

    /// Answers the question whether to use attack points now.
    void ConfirmUse() {
        WaitFor("UseAttackPoints/Window/Content/Use");
        driver->Tap("UseAttackPoints/Window/Content/Use");
    }

    Goods Read(const engine::Node& part) {
        // Run a frame first, so that pictures requested by the latest change already count as
        // loading. A picture that is still missing has no sprite to recognize, and its reward
        // would be overlooked.
        driver->Step();
        Until([] { return !GameServices::GetService<framework::AssetsLoader>()->IsLoading(); });
        // Wait until the pictures have faded in.
        driver->Wait(0.4f);
        return PromisedGoods(part);
    }
    /// Calls `take` and returns what the player has gained by it.
    Goods Take(const std::function<void()>& take) {
        // Move the player back to the start of the level, because a new level would bring rewards of its own.
        OnServer([](server::World& world, server::Player& wren) {
            world.Change(wren, server::Nested({"player", "xp"}, wren.Number("xp0")));
        });
        // Counts on the server, not in the client, so the result doesn't depend on what the screen
        // claims. The first count must follow the reset of the experience above, or the reset
        // would look like a loss.
        const auto count = [this] {
            Goods goods;
            OnServer([&](server::World& world, server::Player& wren) { goods = OwnedGoods(world, wren); });
            return goods;
        };
        const Goods before = count();
        take();
        // The second count is meaningful only after the server has handled the requests that
        // `take` caused.
        UntilAnswered();
        Goods received = count();
        // With 100 gems before and 125 after, 25 remain. Things that didn't change stay in the map
        // with 0, and a name that is new, such as the first attack points, keeps its full amount.
        for (const auto& [name, amount] : before) received[name] -= amount;
        return received;
    }
    Goods Take(const std::string& place, const engine::Node& part, const std::function<void()>& take) {
        // Read before taking, because collecting changes the screen: items with a check mark no
        // longer count as promised.
        const Goods promised = Read(part);
        const Goods received = Take(take);
        Compare(place, promised, received);
        return received;
    }
    Goods Take(const std::string& place, const engine::Node& part, engine::Node& button) {
        return Take(place, part, [&] { driver->Tap(button); });
    }
    /// Fails if the player has received less than was promised. More is fine.
    void Compare(const std::string& place, const Goods& promised, const Goods& received) {
        // Counts only comparisons that had something to compare. The test requires at least one,
        // so it can't pass just because no picture was recognized.
        promises += !promised.empty();
        // For 20 promised gems, 25 received are enough and 15 are not. A name that is absent from
        // what was received counts as missing.
        const auto isMissing = [&received](const auto& thing) {
            const auto found = received.find(thing.first);
            return found == received.end() || found->second < thing.second;
        };
        if (std::ranges::any_of(promised, isMissing))
            ADD_FAILURE() << place << " promises " << ToText(promised) << ", but gives " << ToText(received);
    }

    void Answer(PanelType popup) override;

    int promises = 0;
};

/// Collects all tiers of the season pass. Also checks what the home screen and the pass have shown of them in
/// advance.
void PromisesTest::CollectSeasonPass() {
    ChangePlayer({"spass", "tkn_n"}, 0);
    ComeHome();
    const auto tiers = GameServices::Data(&Root::staticSeasonPass)->Get(CurrentSeason());
    // Sets the points on the server, waits until the client has them, and returns the text that
    // ends the keys of `ahead`, such as "40 points".
    const auto reach = [this](const game::model::SeasonPassTier& tier) {
        ChangePlayer({"spass", "pts"}, tier.points);
        Until([&tier] { return MySeasonPoints() == tier.points; });
        return std::to_string(tier.points) + " points";
    };
    // Rewards that are promised in advance. Each key names the place and ends with the points of the tier.
    std::map<std::string, Goods> ahead;
    // In this first round nothing is collected and the pass stays closed, so the home screen
    // announces each tier as it is reached. The second round sets the points back to the first
    // tier and climbs again.
    for (const auto& tier : tiers) {
        const std::string points = reach(*tier);
        WaitFor(points + ": collect!");
        ahead["Home at " + points] = Read(driver->Find("Season/Rewards"));
    }
    for (const auto& tier : tiers) {
        // After a visit to the season pass, the home screen shows the reward of the next tier.
        Goods next;
        // The points are still those of the previous tier here. With tiers at 40 and 100, the home
        // screen shows "40/100", and the reward has to be read before reach() raises the points.
        // The first tier has no predecessor in this round, so its promise stays empty.
        if (tier != tiers.front()) {
            WaitFor(std::to_string(MySeasonPoints()) + "/" + std::to_string(tier->points));
            next = Read(driver->Find("Season/Rewards"));
        }
        const std::string points = reach(*tier);
        ahead["Home, on the way to the tier at " + points] = next;
        Open(PanelType::SeasonPassPanel);
        // The strip can announce a tier that is still far away. Its label becomes the end of the
        // key, so the promise is kept until the tier with these points has been collected.
        if (driver->Sees("Special/Way"))
            ahead["The special tier's strip: " + driver->Text("Special/Way/Label")] =
                Read(driver->Find("Special/Way"));
        Goods received;
        for (engine::Node* const row : driver->FindAll("Rows/Tier")) {
            if (row->Find("Milestone/Points")->Get<engine::Label>()->Text() + " points" != points) continue;
            for (const char* const side : {"Normal", "Premium"}) {
                const engine::Node& card = *row->Find(side);
                const Goods promised = Read(card);
                // A card that is locked or already collected reads as empty, so there is nothing
                // to claim on this side.
                if (promised.empty()) continue;
                // Add up both sides of the row, because the promises made in advance are compared
                // with everything that the tier gave.
                received += Take("The season pass at " + points, card, [&] {
                    driver->Tap(*card.Find("Claim"));
                    if (promised.contains("attack points")) ConfirmUse();
                });
            }
        }
        // The " at " keeps tiers apart whose numbers end alike: "at 140 points" ends with "40
        // points", but not with " at 40 points".
        for (const auto& [place, promised] : ahead)
            if (place.ends_with(" at " + points)) Compare(place, promised, received);
        Open(PanelType::Main);
    }
}

void PromisesTest::BuyOffers() {
    constexpr const char* CHAINED = "ChainOffer/Window/Content/Offer";
    // Visit the shop again three days later, because some offers return after a few days.
    for (int visit = 1; visit <= 2; ++visit) {
        ComeHome();
        Open(PanelType::Shop);
        // Offers are told apart by their contents, because many stay in the shop after a purchase.
        // Offers with equal contents are bought once per visit. The set starts empty on each
        // visit, so offers that have returned are bought again.
        std::set<Goods> bought;
        // Returns the next offer that hasn't been bought, or null when none is left. The chain
        // offer is first in the list because it is a window of its own, and while it is open the
        // shop behind it isn't scrolled.
        const auto findNext = [&]() -> engine::Node* {
            for (const char* const kind :
                 {CHAINED, "Grid/Special", "Grid/FreeGems", "Grid/Gems", "Grid/Energy"})
                for (engine::Node* const offer : driver->FindAll(kind)) {
                    if (!offer->GetInChildren<PriceButton>()) continue;
                    if (!driver->Sees(CHAINED)) ScrollShopTo(*offer);
                    // Remembers the offer before it is bought. insert() reports true only for new
                    // contents, which also makes the loop below end.
                    if (bought.insert(Read(*offer)).second) return offer;
                }
            return nullptr;
        };
        while (const engine::Node* const offer = findNext()) {
            engine::Node& price = offer->GetInChildren<PriceButton>()->Owner();
            // After a purchase with real money or from a chain offer, a popup shows the rewards.
            const bool isHandedOver =
                driver->Sees(CHAINED) || price.GetInChildren<engine::Label>()->Text().starts_with('$');
            Take("The shop", *offer, [&] {
                driver->Tap(price);
                if (!isHandedOver) return;
                WaitFor("RewardsPopup/Content/Collect");
                // The cover of the payment would catch the tap on the button, so wait until it is
                // gone.
                Until([this] { return driver->FindAll("PaymentBlocker/Cover").empty(); });
                driver->Wait(1);
                driver->Tap("RewardsPopup/Content/Collect");
            });
            driver->Wait(1);
        }
        OnServer([](server::World& world, server::Player&) { world.Advance(3 * DAY); });
    }
}

void PromisesTest::OpenChests() {
    OnServer([](server::World& world, server::Player& wren) {
        // Wren already has the Fox Tails (206) and the Rolling Pin (603), so these are duplicates.
        const Json inside = Json::Parse(
            R"([{"gems": 25}, {"gems": 10}, {"en": 20}, {"en": 5}, {"xp": 200}, {"skin": 206}, {"skin": 603},
                {"skin": 504}, {"skin": 702}, {"skin": 608}])");
        // Fixed contents make the result independent of chance. The ten entries match the opening
        // of ten chests at once, and repeated kinds must be added up: 25 and 10 gems are 35, 20
        // and 5 energy are 25.
        world.luck.chests.assign(inside.Items().begin(), inside.Items().end());
        world.Change(wren, Json::Parse(R"({"player_skins": {"153": {"id": 153, "c": 10}}})"));
    });
    ComeHome();
    Open(PanelType::Shop);
    engine::Node& chest = *driver->FindAll("Chests/Section/Grid/Chest").front();
    ScrollShopTo(chest);
    driver->Tap(chest);
    WaitFor("Ways/Ten/Key");
    Goods shown;
    const auto open = [&] {
        driver->Tap("Ways/Ten/Key");
        // Each poll moves on by one tap if the button is there, until the closing screen appears.
        const auto isOver = [this] {
            if (driver->Sees("Next/Label")) driver->Tap("Legendary/Next");
            return driver->Sees("End/Text");
        };
        Until(isOver, 0.1f);
        shown = Read(driver->Find("ChestOpening/Items"));
        shown += Read(driver->Find("End/Duplicates"));
    };
    // Unlike elsewhere, the rewards are seen only after the opening. `shown` is filled while
    // Take() runs, so the comparison has to come after it.
    const Goods received = Take(open);
    Compare("A chest", shown, received);
}

// Puts a comparison around the fixture's way of answering, so that popups are checked whenever
// AnswerNext() deals with them.
void PromisesTest::Answer(PanelType popup) {
    const auto answer = [&] { PlayerAtHome::Answer(popup); };
    // Don't compare anything here: this popup shows what the player has already received.
    if (popup == PanelType::LevelUp) return answer();
    const engine::Node* part = &PanelsManager::GetShowedPanel<GamePanel>(popup)->Owner();
    if (popup == PanelType::DailyRewards) {
        // The popup shows a whole week, but only one day is given. After day 6 the box is Day7,
        // and after day 7 it is Day1 again. Read this before answering, because claiming changes
        // the last day.
        const auto last = GameServices::Data(&Root::player, &Player::lastClaimedDailyRewardDay);
        part = &driver->Find("Days/Day" + std::to_string(last % 7 + 1));
    }
    Take(std::string(engine::EnumName(popup)), *part, answer);
}

/// Checks the popups of a player who wins every boss event and earns many season points.
void PromisesTest::AnswerPopups() {
    // Enough days for the best daily reward in each of three weeks, and for at least two bosses and two
    // season ends.
    constexpr int DAYS = 19;
    // With 19 days, the season ends on days 8 and 16.
    constexpr int SEASON = 8;
    ComeHome();
    for (int day = 1; day <= DAYS; ++day) {
        OnServer([day](server::World& world, server::Player& wren) {
            // Take a copy, because adding scores changes the log that the loop goes through.
            const Json battles = server::At(world.Common(), {"battle_log"});
            for (const auto& [id, battle] : battles.Members())
                if (server::IsBossEvent(battle)) world.AddScore(server::Number(Json(id)), 0, WREN, 1'000'000);
            world.Happen("seasonpoints", wren, 400);
            // Time passes only after the scores and season points were added, so they count for a
            // battle or season that ends now.
            world.Advance(DAY);
            if (day % SEASON == 0) world.Happen("seasonend", wren);
            world.Happen("newday", wren);
        });
        // The client must know that a new reward is waiting before the popups are chosen, or it
        // would decide by yesterday's state.
        Until([] { return !GameServices::Data(&Root::player, &Player::dailyRewardTaken); });
        // Open the popups, as happens when Wren returns to the home screen.
        driver->Find<PopupOpenerManager>("Panels/Main").StartOpening();
        // The daily reward is the last popup of each round. It has to appear every day, or this
        // loop would wait in vain.
        do {
            Until([this] { return Popup() != PanelType::None; });
        } while (AnswerNext() != PanelType::DailyRewards);
    }
}

void PromisesTest::CollectAtHome() {
    ComeHome();
    WaitFor("Claim/Take");
    Take("The guild master", driver->Find("Give/Claim"), driver->Find("Claim/Take"));
    driver->Tap(*driver->FindAll("Rewards/Reward").front());
    WaitFor("BattleSummary/Window/Content/Claim");
    Take("A battle's report", driver->Find("Window/Content/Rewards"), driver->Find("Window/Content/Claim"));
}

void PromisesTest::EmptyMailbox() {
    ComeHome();
    driver->Tap("Content/Gifts");
    WaitFor("Gift/Ways/Collect");
    while (driver->Sees("Gift/Ways/Collect")) {
        // Search again in each round, because the gift just collected leaves the list. Two levels
        // above the button is the whole gift, with its pictures and numbers.
        engine::Node& collect = *driver->FindAll("Gift/Ways/Collect").front();
        Take("The mailbox", *collect.Parent()->Parent(), [&] {
            // Read the label before the tap, which may remove the button. Gifts labelled "Use" ask
            // for confirmation, and their attack points count only once they are used.
            const bool isAsked = collect.GetInChildren<engine::Label>()->Text() == "Use";
            driver->Tap(collect);
            if (isAsked) ConfirmUse();
        });
        driver->Wait(1);
    }
}

void PromisesTest::BringFriends() {
    OnServer([](server::World& world, server::Player& wren) {
        Json friends = Json::Object();
        // Ten friends, 1002 to 1011, are in place before the start, so that the ladder has steps
        // to collect after the account is linked.
        for (int id = 1002; id < 1012; ++id) friends.Set(std::to_string(id), "friend");
        world.Change(wren, Json::Object({{"player2facebook", friends}}));
    });
    ComeHome();
    driver->Tap("Content/Friends");
    WaitFor("FacebookConnect/Window/Content/Connect");
    Take("A linked account", driver->Find("FacebookConnect/Window"), [this] {
        driver->Tap("FacebookConnect/Window/Content/Connect");
        // The button for the friends' rewards shows that linking is complete, so the gain is
        // measured after that.
        WaitFor("Claim/Collect");
    });
    while (driver->Sees("Claim/Collect")) {
        // Each collection moves the ladder on, so "Ladder/Next" is another reward in each round
        // and is read anew.
        Take("The friends", driver->Find("Ladder/Next"), driver->Find("Claim/Collect"));
        driver->Wait(1);
    }
}

struct Place {
    const char* name;
    void (PromisesTest::*visit)();
};
constexpr Place PLACES[] = {
    {"SeasonPass", &PromisesTest::CollectSeasonPass},
    {"Shop", &PromisesTest::BuyOffers},
    {"Chests", &PromisesTest::OpenChests},
    {"Popups", &PromisesTest::AnswerPopups},
    {"Home", &PromisesTest::CollectAtHome},
    {"Mailbox", &PromisesTest::EmptyMailbox},
    {"Friends", &PromisesTest::BringFriends},
};

// The parameter is a place and whether the player has the premium pass, in the order in which
// Combine() lists them. Seven places make 14 tests.
class PromisedRewardsTest : public PromisesTest,
                            public testing::WithParamInterface<std::tuple<Place, bool>> {};

TEST_P(PromisedRewardsTest, ArriveWhenCollected) {
    const auto& [place, hasPremium] = GetParam();
    // This is 200,000,000 seconds, or about 2,300 days, after the fixture's start time, so the
    // pass outlasts the 19 days of the longest visit. It is set before the visit starts the game.
    if (hasPremium) ChangePlayer({"spass", "ex"}, 2'000'000'000);
    (this->*place.visit)();
    EXPECT_GT(promises, 0) << "the screen promises nothing";
}

INSTANTIATE_TEST_SUITE_P(Places, PromisedRewardsTest,
                         testing::Combine(testing::ValuesIn(PLACES), testing::Bool()), [](const auto& test) {
                             // Gives names such as "Shop" and "ShopWithPremium". They must be
                             // unique and may contain only letters, digits and underscores.
                             return std::string(std::get<Place>(test.param).name) +
                                    (std::get<bool>(test.param) ? "WithPremium" : "");
                         });

}  // namespace
}  // namespace client
