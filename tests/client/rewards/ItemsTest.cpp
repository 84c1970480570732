/*
 * Checks how rewards are drawn: which view of an item's node is switched on for each kind of
 * reward, how a skin's picture appears, and how a list of rewards is merged and spread over a row
 * of slots. The fixture sets the player's XP bounds before it starts the game, because one kind of
 * reward is a percentage of them. The tests then create nodes from templates, hand item configs to
 * the slot components on them and read the nodes back.
 */
#include "client/rewards/ItemExtensions.h"
#include "client/rewards/ItemSlot.h"
#include "client/rewards/RewardSlots.h"
#include "client/rewards/SkinSlot.h"
#include "framework/assets/AssetImage.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using namespace game::model;

class ItemsTest : public GameOnDevice {
protected:
    ItemsTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        server.With([](server::World& world) {
            // The bounds are 1800 - 1500 = 300 XP apart, so the 50 percent reward in the first
            // test must read 150.
            world.Change(*world.FindPlayer(WREN),
                         server::Json::Parse(R"({"player": {"xp0": 1500, "xp1": 1800}})"));
        });
        Start();
        Until([this] { return driver->Sees("PlayerName"); });
    }

    engine::Node& Create(const char* name) {
        return engine::Instantiate(*driver->Get<engine::Resources>().Load<engine::Template>(name));
    }
    // A part that doesn't exist counts as hidden, so a wrong path is noticed only where the part
    // should be shown.
    bool IsShown(engine::Node& item, const char* part) {
        const engine::Node* const node = item.Find(part);
        return node && node->IsActive();
    }
};

TEST_F(ItemsTest, EachKindOfItemHasItsOwnView) {
    engine::Node& item = Create("rewards/item");
    const auto skin = [](std::uint64_t id, std::int64_t amount) {
        return std::make_shared<SkinItemConfig>(id, amount);
    };
    const struct {
        std::shared_ptr<ItemConfig> item;
        const char* view;
        const char* text;
        const char* mark = nullptr;
    } CASES[] = {
        {std::make_shared<GemItemConfig>(5), "Gems", "5"},
        {std::make_shared<EnergyItemConfig>(12'500), "Energy", "12.5k"},
        {std::make_shared<XpItemConfig>(70), "Experience", "70"},
        {std::make_shared<XpPercentItemConfig>(50.0f), "Experience", "150"},
        {std::make_shared<SeasonPointsItemConfig>(40), "SeasonPoints", "40"},
        {std::make_shared<AttackPointsItemConfig>(7), "AttackPoints", "7"},
        {skin(208, 1), "Skin", ""},
        {skin(209, 3), "Skin", "x3", "Shine/Glow"},
        {skin(99, 1), "Skin", "", "Skin/Gender/Men"},
        {skin(12345, 1), "Skin", "", "Skin/Unknown"},
    };
    // Gathers the marks of all cases, so that each case can also check that the marks of the
    // others are off.
    std::vector<std::string> marks;
    for (const auto& each : CASES)
        if (each.mark) marks.push_back(std::string("View/") + each.mark);
    for (const auto& each : CASES) {
        SCOPED_TRACE(std::string(each.view) + " " + each.text);
        // The same node serves all cases, so `Setup` must also switch off what the previous case
        // has left on.
        item.Get<ItemSlot>()->Setup(each.item.get());
        for (const char* const view :
             {"Gems", "Energy", "Experience", "SeasonPoints", "AttackPoints", "Skin"})
            EXPECT_EQ(IsShown(item, (std::string("View/") + view).c_str()), view == std::string(each.view));
        EXPECT_EQ(item.Find(std::string("View/") + each.view + "/Count")->Get<engine::Label>()->Text(),
                  each.text);
        // The null check comes first because `ends_with` must not get a null pointer. A case
        // without a mark expects all marks to be hidden.
        for (const std::string& mark : marks)
            EXPECT_EQ(IsShown(item, mark.c_str()), each.mark && mark.ends_with(each.mark)) << mark;
    }
    EXPECT_TRUE(item.Get<ItemSlot>()->GetExtension<ItemAnimatorExtension>());
    EXPECT_FALSE(item.Get<ItemSlot>()->GetExtension<ItemIsOwnedExtension>());
}

TEST_F(ItemsTest, SkinShowsItsPictureOrHidesIfUnknown) {
    engine::Node& node = Create("rewards/skin");
    const SkinItemConfig known(208, 1);
    const SkinItemConfig unknown(12345, 1);
    auto& slot = *node.Get<SkinSlot>();
    slot.Setup(&known);
    EXPECT_TRUE(node.IsActiveSelf());
    auto& picture = *node.Find("Picture")->Get<framework::AssetImage>();
    // The sprite may arrive some time after `Setup` has returned.
    Until([&] { return picture.GetSprite() != nullptr; });
    slot.Setup(&unknown);
    EXPECT_FALSE(node.IsActiveSelf());
}

TEST_F(ItemsTest, RewardsAreAddedUpToFitTheSlots) {
    // Six rewards become four: the gems are joined to 5 + 7 = 12, the season points are left out,
    // and the two skins stay apart because their ids differ.
    const ItemConfigs rewards =
        SumRewards({std::make_shared<SkinItemConfig>(208, 1), std::make_shared<GemItemConfig>(5),
                    std::make_shared<SeasonPointsItemConfig>(40), std::make_shared<EnergyItemConfig>(30),
                    std::make_shared<GemItemConfig>(7), std::make_shared<SkinItemConfig>(209, 3)});
    ASSERT_EQ(rewards.size(), 4);
    // The row starts with an empty reference, which must be skipped without using up a reward. So
    // reward `i` lands in slot `i + 1`, and the fifth real slot is left over and hidden.
    std::vector<engine::Ref<ItemSlot>> slots = {nullptr};
    for (int i = 0; i < 5; ++i) slots.push_back(Create("rewards/item").Get<ItemSlot>());
    SetupRewards(slots, rewards, true);
    const char* const views[] = {"Skin", "Skin", "Energy", "Gems"};
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        EXPECT_TRUE(IsShown(slots[i + 1]->Owner(), (std::string("View/") + views[i]).c_str())) << i;
        EXPECT_TRUE(rewards[i]->isTaken);
    }
    EXPECT_EQ(slots[4]->Owner().Find("View/Gems/Count")->Get<engine::Label>()->Text(), "12");
    EXPECT_FALSE(slots[5]->Owner().IsActiveSelf());
    SetupRewards(slots, {}, false);
    EXPECT_FALSE(slots[1]->Owner().IsActiveSelf());
}

}  // namespace
}  // namespace client
