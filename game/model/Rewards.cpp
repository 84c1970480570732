/*
 * Maps rewards to the server's keys and turns them into things that can be shown or looked up.
 * `Reward::Get` converts the filled fields into a flat list of item configs, while
 * `LevelUpRewards` guards its data against being cleared or overwritten too early. Numbered
 * rewards are found by their number, not by their position in the list.
 */
#include "game/model/Rewards.h"

#include <algorithm>

#include "framework/core/FindService.h"
#include "framework/core/ITutorialStatus.h"
#include "framework/databinding/Root.h"
#include "game/model/Player.h"

namespace game::model {
namespace {

template <class TItem, class TLeaf>
void AddAmount(ItemConfigs& items, const TLeaf& amount) {
    // An amount of 0 adds no item, so the list contains only what the player gets.
    if (ValueOf(amount) > 0) items.push_back(std::make_shared<TItem>(ValueOf(amount)));
}

}  // namespace

void Reward::Describe(framework::NodeTable& table) {
    table.Add("skin", &Reward::skinId);
    table.Add("gems", &Reward::gems);
    table.Add("en", &Reward::energy);
    table.Add("xp", &Reward::xp);
    table.Add("score", &Reward::attackPoints);
    table.Add("xp_pct", &Reward::xpPercent);
    table.Add("skins", &Reward::skins);
    table.Add("spass_pts", &Reward::seasonPassPoints);
}

ItemConfigs Reward::Get() const {
    ItemConfigs items;
    const auto addSkin = [&](std::uint64_t id) {
        // The id 0 stands for no skin, both in `skinId` and within `skins`.
        if (id != 0) items.push_back(std::make_shared<SkinItemConfig>(id, 1));
    };
    // The order of these calls is the order of the items in the result: skins come first, season
    // points last.
    addSkin(ValueOf(skinId));
    if (skins) std::ranges::for_each(skins->Value(), addSkin);
    AddAmount<AttackPointsItemConfig>(items, attackPoints);
    AddAmount<GemItemConfig>(items, gems);
    AddAmount<EnergyItemConfig>(items, energy);
    AddAmount<XpItemConfig>(items, xp);
    AddAmount<XpPercentItemConfig>(items, xpPercent);
    AddAmount<SeasonPointsItemConfig>(items, seasonPassPoints);
    // `IsDuplicate` is virtual and answers for the whole reward, so all its items get the same
    // flag.
    for (const auto& item : items) item->duplicate = IsDuplicate();
    LogIfMissing(items);
    return items;
}

std::uint64_t Reward::GetExactXpFromXpPercent(const Player* player) const {
    return player ? player->XpOfPercent(ValueOf(xpPercent)) : 0;
}

void LevelUpStatChange::Describe(framework::NodeTable& table) {
    // The position tells the two values apart: the former value comes first, then the new one.
    table.AddItem(&LevelUpStatChange::previous);
    table.AddItem(&LevelUpStatChange::current);
}

void LevelUpRewards::Describe(framework::NodeTable& table) {
    // Has no server key, because `Root::OnUpdate` sets it.
    table.AddClientSide(&LevelUpRewards::wasBattleMove);
    table.Add("en", &LevelUpRewards::energy);
    table.Add("gems", &LevelUpRewards::gems);
    table.Add("attack", &LevelUpRewards::attack);
    table.Add("crit", &LevelUpRewards::crit);
}

void LevelUpRewards::Clear() {
    const auto* const tutorials = framework::FindService<framework::ITutorialStatus>();
    // If there is no tutorial service, no tutorial counts as active and the node is cleared.
    if (!tutorials || !tutorials->IsAnyTutorialActive()) PlainNode::Clear();
}

std::shared_ptr<const LevelUpRewards> LevelUpRewards::Copy() const {
    // Writing the node out and reading it back creates new `attack` and `crit` nodes. Copying the
    // pointers would share them with this node, and the next level-up would change them.
    const auto copy = framework::ReadTree<LevelUpRewards>(Write().Write());
    // `Root::IsInLatestUpdate` compares this number, so the copy has to carry the number of its
    // source.
    copy->SetUpdateNumber(UpdateNumber());
    return copy;
}

void NumberedReward::Describe(framework::NodeTable& table) {
    table.Add("No", &NumberedReward::no);
    table.Add("reward", &NumberedReward::reward);
}

std::shared_ptr<NumberedReward> NumberedRewards::Get(std::int32_t no) const {
    // If a number occurs twice, the first entry wins.
    const auto found = std::ranges::find(Value(), no, &NumberedReward::no);
    return found == Value().end() ? nullptr : *found;
}

void DailyLoginReward::Describe(framework::NodeTable& table) {
    table.Add("No", &DailyLoginReward::no);
    table.Add("day", &DailyLoginReward::day);
    table.Add("reward", &DailyLoginReward::reward);
}

}  // namespace game::model
