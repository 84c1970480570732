/*
 * Binds chest definitions and opened rewards to the server's keys, looks up definitions by id, and
 * hands out the contents of opened chests. `ChestResult` gives its items away once per update:
 * `Claim` sets a flag that the next update resets. The energy from duplicates is separate from
 * this and can be read at any time.
 */
#include "game/model/Chests.h"

#include <algorithm>

namespace game::model {

void StaticChest::Describe(framework::NodeTable& table) {
    table.Add("id", &StaticChest::id);
    table.Add("name", &StaticChest::name);
    table.Add("a1", &StaticChest::shopPreviewId);
    table.Add("a2", &StaticChest::backgroundId);
    table.Add("a3", &StaticChest::chestAnimationId);
    table.Add("a4", &StaticChest::background2Id);
    table.Add("a5", &StaticChest::seasonChestBackground);
    table.Add("a6", &StaticChest::chestPreviewAssetId);
    table.Add("lvl", &StaticChest::requiredLevel);
    table.Add("fea", &StaticChest::featuredItems);
    table.Add("pr1", &StaticChest::price);
    table.Add("pr10", &StaticChest::priceX10);
    table.Add("prv_en", &StaticChest::energyRewards);
    table.Add("prv_gems", &StaticChest::gemRewards);
    table.Add("prv_skins", &StaticChest::skinRewards);
    table.Add("prv_xp", &StaticChest::xpRewards);
    table.Add("prv_qual", &StaticChest::chances);
}

bool StaticChest::AreMetRequirements(std::int32_t level) const {
    const std::int32_t required = ValueOf(requiredLevel);
    return required == 0 || level >= required;
}

std::shared_ptr<StaticChest> StaticChests::GetChest(std::int64_t id) const {
    // Searches the array from the start, so the first chest wins if an id occurs twice.
    const auto found =
        std::ranges::find_if(Value(), [id](const auto& chest) { return ValueOf(chest->id) == id; });
    return found == Value().end() ? nullptr : *found;
}

void ChestReward::Describe(framework::NodeTable& table) {
    table.Add("dupen", &ChestReward::energyFromDuplicate);
}

ItemConfigs ChestResult::Claim() {
    ItemConfigs items;
    // Sets the flag and tests its previous value in one step. A second call therefore returns an
    // empty list, until `OnUpdate` allows the next claim.
    if (std::exchange(_claimed, true)) return items;
    for (const auto& reward : Value()) std::ranges::move(reward->Get(), std::back_inserter(items));
    return items;
}

std::uint64_t ChestResult::GetEnergyFromDuplicates() const {
    std::uint64_t energy = 0;
    // Rewards that aren't duplicates add 0.
    for (const auto& reward : Value()) energy += ValueOf(reward->energyFromDuplicate);
    return energy;
}

}  // namespace game::model
