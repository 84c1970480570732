/*
 * Checks how rewards, chests, payments, seasons and season passes turn server data into items and
 * answers. Rewards become lists of typed items, which the ToText helpers print as one line so that
 * kind, amount, order and duplicate mark are compared together. Tests on RewardsTest have services
 * and can read the log through TakeLines, while the plain tests need neither. Several tests merge
 * a second update, since some nodes add to the old content and others replace it.
 */
#include "framework/core/ITutorialStatus.h"
#include "framework/databinding/Root.h"
#include "game/model/Chests.h"
#include "game/model/Player.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"
#include "game/model/Shop.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game::model {
namespace {

using framework::Lines;
using framework::ReadTree;

template <class TItem>
std::string ToText(const ItemConfig& item, std::string_view name) {
    // An item of another type gives an empty text, so the caller can try the types in turn and
    // join the results. The cast to an integer drops fractions.
    const auto* const known = dynamic_cast<const TItem*>(&item);
    return known ? std::string(name) + std::to_string(static_cast<std::int64_t>(known->amount)) : "";
}

/// Lists the items as in "skin 5 x1! gems 10", where ! marks duplicates.
std::string ToText(const ItemConfigs& items) {
    std::string text;
    for (const auto& item : items) {
        if (!text.empty()) text += " ";
        // The id is printed here because the template prints just the amount, which follows as "
        // x1".
        if (const auto* const skin = dynamic_cast<const SkinItemConfig*>(item.get()))
            text += "skin " + std::to_string(skin->id);
        text += ToText<SkinItemConfig>(*item, " x") + ToText<AttackPointsItemConfig>(*item, "attack ") +
                ToText<GemItemConfig>(*item, "gems ") + ToText<EnergyItemConfig>(*item, "energy ") +
                ToText<XpItemConfig>(*item, "xp ") + ToText<XpPercentItemConfig>(*item, "percent ") +
                ToText<SeasonPointsItemConfig>(*item, "season ");
        if (item->duplicate) text += "!";
    }
    return text;
}

class RewardsTest : public framework::ServicesFixture {
protected:
    // The services must exist before the test body runs, since the tests read the log and register
    // further services.
    RewardsTest() { Create(); }
};

TEST_F(RewardsTest, EachPartOfARewardBecomesAnItem) {
    // Zeros stand for no skin, both in the single field and inside the list, and produce no item.
    EXPECT_EQ(ToText(ReadTree<Reward>(R"({"skin":0,"skins":[5,0,6],"gems":10})")->Get()),
              "skin 5 x1 skin 6 x1 gems 10");
    // The items come in a fixed order that doesn't follow the JSON. The 2.5 percent appear as 2
    // because ToText cuts off the fraction.
    EXPECT_EQ(
        ToText(ReadTree<Reward>(R"({"spass_pts":1,"xp_pct":2.5,"xp":3,"en":4,"gems":5,"score":6,"skin":7})")
                   ->Get()),
        "skin 7 x1 attack 6 gems 5 energy 4 xp 3 percent 2 season 1");
    // Discards what was logged so far, so the comparison below sees just the lines of the empty
    // reward.
    TakeLines();
    EXPECT_TRUE(ReadTree<Reward>(R"({"xp_pct":0})")->Get().empty());
    EXPECT_EQ(TakeLines(), Lines{"[GAME] missing reward"});
}

TEST_F(RewardsTest, OnlyAmountsOfTheSameKindCanBeAdded) {
    const EnergyItemConfig energy(5);
    const EnergyItemConfig more(7);
    // Add returns a new item with 5 + 7 = 12. Both operands are const and stay as they are.
    EXPECT_EQ(ToText({energy.Add(&more)}), "energy 12");
    TakeLines();
    const GemItemConfig gems(1);
    // Another kind and a null pointer are both refused with the same error, hence the count of 2
    // below. Skins can't be added at all, not even to themselves, and log their own message.
    EXPECT_EQ(energy.Add(&gems), nullptr);
    EXPECT_EQ(energy.Add(nullptr), nullptr);
    const SkinItemConfig skin(1, 1);
    EXPECT_EQ(skin.Add(&skin), nullptr);
    const Lines lines = TakeLines();
    EXPECT_EQ(std::ranges::count(lines, "[ERROR] Incompatible item configs added"), 2);
    EXPECT_EQ(std::ranges::count(lines, "[ERROR] Cannot add skin item configs"), 1);
}

TEST_F(RewardsTest, XpPercentIsConvertedWithTheLevelsXp) {
    const auto reward = ReadTree<Reward>(R"({"xp_pct":12.5})");
    // 12.5 percent of 1000 is 125. If xp1 or the whole player is missing, the result is 0.
    EXPECT_EQ(reward->GetExactXpFromXpPercent(ReadTree<Player>(R"({"xp0":1000,"xp1":2000})").get()), 125u);
    EXPECT_EQ(reward->GetExactXpFromXpPercent(ReadTree<Player>(R"({"xp0":1000})").get()), 0u);
    EXPECT_EQ(reward->GetExactXpFromXpPercent(nullptr), 0u);
}

TEST_F(RewardsTest, ClearKeepsTheLevelUpDuringATutorial) {
    struct Tutorial final : framework::ITutorialStatus {
        bool IsAnyTutorialActive() const override { return isActive; }
        bool isActive = true;
    } tutorial;
    locator->AddService<framework::ITutorialStatus>(&tutorial);
    const auto levelUp = ReadTree<LevelUpRewards>(R"({"en":5,"attack":[3,5]})");
    // Clear asks the tutorial service first and leaves the level-up alone while a tutorial is
    // active. After the flag is switched off, the same call empties it.
    levelUp->Clear();
    EXPECT_EQ(ValueOf(levelUp->energy), 5);
    EXPECT_EQ(levelUp->attack->current, 5);
    tutorial.isActive = false;
    levelUp->Clear();
    EXPECT_EQ(ValueOf(levelUp->energy), 0);
    // The locator holds a pointer to the local tutorial, which must be removed before it goes out
    // of scope.
    locator->RemoveService<framework::ITutorialStatus>();
}

TEST_F(RewardsTest, ChestsAreClaimedOnce) {
    const auto result = ReadTree<ChestResult>(R"([{"skin":4,"dupen":5},{"gems":2}])");
    // The energy given for a duplicate is reported here. In the claimed list it shows up as the
    // mark on skin 4, not as an energy item.
    EXPECT_EQ(result->GetEnergyFromDuplicates(), 5u);
    EXPECT_EQ(ToText(result->Claim()), "skin 4 x1! gems 2");
    EXPECT_TRUE(result->Claim().empty());
    // A new result can be claimed again and contains just its own chest, none of the items claimed
    // before.
    result->Update(*ReadTree<ChestResult>(R"([{"en":3}])"));
    EXPECT_EQ(ToText(result->Claim()), "energy 3");
}

TEST(SeasonNodesTest, ChestIsAvailableInItsFirstAndLastSecond) {
    struct Case {
        std::string_view chest;
        std::int64_t now;
        bool isOpen;
    };
    // Both ends belong to the opening time. Zero or missing times mean no limit, but an end of -1
    // doesn't lift the start: at 4 a chest starting at 5 is still closed.
    for (const auto& [chest, now, isOpen] : {Case{R"({"s":0,"e":0})", 5, true},
                                             {"{}", 5, true},
                                             {R"({"s":5,"e":9})", 4, false},
                                             {R"({"s":5,"e":9})", 5, true},
                                             {R"({"s":5,"e":9})", 9, true},
                                             {R"({"s":5,"e":9})", 10, false},
                                             {R"({"s":5,"e":-1})", 4, false}})
        EXPECT_EQ(ReadTree<SeasonChest>(chest)->AreMetRequirements(now), isOpen) << chest << now;
}

TEST(SeasonNodesTest, NewSeasonRemovesTheOldChests) {
    const auto season = ReadTree<Season>(R"({"no":4,"chests":[{"id":1},{"id":2}]})");
    season->Update(*ReadTree<Season>(R"({"no":4,"chests":[{"id":3}]})"));
    // Within the same season chests are merged by id, so 1 and 2 stay and 3 is added.
    EXPECT_EQ(season->chests->Value().Count(), 3u);
    season->Update(*ReadTree<Season>(R"({"no":5,"chests":[{"id":2}]})"));
    // The number changed from 4 to 5, so the old chests go first and just the one sent with the
    // new season is left.
    EXPECT_EQ(season->chests->Value().Count(), 1u);
}

TEST(PaymentStatusTests, EachResponseReplacesThePreviousOne) {
    const auto status = ReadTree<PaymentStatus>(
        R"({"status":"ok","confirmed_transactions":[{"trans_id":"a"}],"error_transactions":["b"]})");
    // The lists are missing from this response and must become empty. Keeping them would report
    // the old transactions again.
    status->Update(*ReadTree<PaymentStatus>(R"({"status":"pending"})"));
    EXPECT_EQ(ValueOf(status->status), "pending");
    EXPECT_TRUE(status->confirmedTransactions->Value().empty());
    EXPECT_TRUE(status->errorTransactions->Value().empty());
}

TEST(SeasonNodesTest, ClaimedTiersAreStoredAsBits) {
    // Tier n uses bit n - 1. Tier 1 is already taken with value 1, and tier 3 adds 4, which makes
    // 5.
    const auto pass = ReadTree<PlayerSeasonPassData>(R"({"tkn_n":1})");
    pass->SetAsTaken(3, false);
    // Tiers count from 1, so tier 0 has no bit and the premium field isn't even created.
    pass->SetAsTaken(0, true);
    EXPECT_EQ(ValueOf(pass->takenNormal), 5);
    EXPECT_EQ(pass->takenPremium, nullptr);
    // Tier 32 uses the highest bit of a 32-bit number and must not make its neighbour 31 look
    // taken.
    pass->SetAsTaken(32, true);
    EXPECT_TRUE(pass->IsTaken(32, true));
    EXPECT_FALSE(pass->IsTaken(31, true));
}

TEST(SeasonNodesTest, TierQueriesReflectTheLatestUpdate) {
    const auto tiers = ReadTree<StaticSeasonPass>(
        R"([{"no":1,"season_no":2,"pts":50},{"no":1,"season_no":3,"pts":5},{"no":2,"season_no":2,"pts":100}])");
    const auto data = ReadTree<PlayerSeasonPassData>(R"({"pts":60})");
    // With 60 points tier 1 (50) is reached, so the first open one is tier 2 (100). In season 3
    // the single tier is already reached and is returned nevertheless.
    EXPECT_EQ(tiers->GetFirst(data.get(), 2)->no, 2);
    EXPECT_EQ(tiers->GetFirst(data.get(), 3)->points, 5);
    EXPECT_EQ(tiers->GetLast(7), nullptr);
    // The update replaces the tiers, so lookups by season must follow: season 7 now has one, and
    // season 2 has none left.
    tiers->Update(*ReadTree<StaticSeasonPass>(R"([{"no":9,"season_no":7}])"));
    EXPECT_EQ(tiers->GetLast(7)->no, 9);
    EXPECT_EQ(tiers->GetLast(2), nullptr);
}

}  // namespace
}  // namespace game::model
