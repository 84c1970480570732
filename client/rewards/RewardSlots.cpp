/*
 * Fits a list of rewards into a few slots. `SumRewards` shortens the list, and `SetupRewards`
 * fills the slots from its end.
 */
#include "client/rewards/RewardSlots.h"

namespace client {

using game::model::ItemConfigs;

namespace {

template <class TItem>
bool IsA(const std::shared_ptr<game::model::ItemConfig>& item) {
    return dynamic_cast<const TItem*>(item.get()) != nullptr;
}

template <class TItem>
void SumByType(const ItemConfigs& rewards, ItemConfigs& sums) {
    // The first match becomes the sum itself, so a single reward is shared with the input list and
    // not copied. A kind without rewards adds no entry.
    std::shared_ptr<game::model::ItemConfig> sum;
    for (const auto& reward : rewards)
        if (IsA<TItem>(reward)) sum = sum ? sum->Add(reward.get()) : reward;
    if (sum) sums.push_back(std::move(sum));
}

}  // namespace

ItemConfigs SumRewards(const ItemConfigs& rewards) {
    ItemConfigs sums;
    SumByType<game::model::XpItemConfig>(rewards, sums);
    SumByType<game::model::XpPercentItemConfig>(rewards, sums);
    SumByType<game::model::GemItemConfig>(rewards, sums);
    SumByType<game::model::EnergyItemConfig>(rewards, sums);
    SumByType<game::model::AttackPointsItemConfig>(rewards, sums);
    // Skins come last here, so `SetupRewards` shows them first.
    std::ranges::copy_if(rewards, std::back_inserter(sums), IsA<game::model::SkinItemConfig>);
    return sums;
}

void SetupRewards(const std::vector<engine::Ref<ItemSlot>>& slots, const ItemConfigs& rewards, bool isTaken) {
    auto reward = rewards.rbegin();
    for (const auto& slot : slots) {
        // A slot that isn't set uses up no reward.
        if (!slot) continue;
        const bool isFilled = reward != rewards.rend();
        // The flag must be written before `Setup`, where `ItemIsTakenExtension` reads it. It stays
        // on the item, which other lists may share.
        if (isFilled) (*reward)->isTaken = isTaken;
        // Moves on only if a reward was left. With three rewards and two slots, the third and
        // second are shown and the first is left out.
        slot->Setup(isFilled ? (reward++)->get() : nullptr);
        slot->Owner().SetActive(isFilled);
    }
}

}  // namespace client
