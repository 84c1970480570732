/*
 * Answers questions about an offer and converts its reward into item configs for display. Every
 * method checks `Data()` first, directly or through `Get`, so a withdrawn offer is inactive, can't
 * be bought, and has no rewards and no picture.
 */
#include "game/rules/Offer.h"

#include <algorithm>

namespace game {

bool Offer::IsActive(std::int64_t currentTimestamp) const {
    return Data() && _data->IsActive(currentTimestamp);
}

bool Offer::CanBeBought() const {
    return Data() && _data->CanBeBought();
}

// The order of the result is fixed: energy, gems, then skins. Amounts of zero or less add no item.
model::ItemConfigs Offer::GetRewards() const {
    model::ItemConfigs items;
    if (!Data() || !_data->reward) return items;
    const model::OfferReward& reward = *_data->reward;
    if (reward.energy > 0) items.push_back(std::make_shared<model::EnergyItemConfig>(reward.energy));
    if (reward.gems > 0) items.push_back(std::make_shared<model::GemItemConfig>(reward.gems));
    std::ranges::move(GetSkinRewards(), std::back_inserter(items));
    return items;
}

model::ItemConfigs Offer::GetSkinRewards() const {
    model::ItemConfigs items;
    // Repeats the checks of `GetRewards` because this method is also public and can be called on
    // its own.
    if (!Data() || !_data->reward) return items;
    const model::OfferReward& reward = *_data->reward;
    const std::pair<std::int64_t, std::int64_t> skins[] = {{reward.skin, reward.amount1},
                                                           {reward.skin2, reward.amount2},
                                                           {reward.skin3, reward.amount3},
                                                           {reward.skin4, reward.amount4}};
    for (const auto& [id, amount] : skins)
        if (id > 0) items.push_back(std::make_shared<model::SkinItemConfig>(id, amount));
    return items;
}

std::uint64_t Offer::GetShopImage(int offersAmount) const {
    if (offersAmount == 1) return Get(&model::Offer::assetBigId);
    return Get(offersAmount == 2 ? &model::Offer::assetMediumId : &model::Offer::assetSmallId);
}

}  // namespace game
