/*
 * Binds offers and their rewards to the server's short keys, and decides whether an offer is still
 * running and may still be bought. The two checks are independent: `IsActive` looks only at the
 * time and `CanBeBought` only at the purchase count, so a caller that needs both has to ask both.
 */
#include "game/model/Offers.h"

namespace game::model {

void OfferReward::Describe(framework::NodeTable& table) {
    table.Add("en", &OfferReward::energy);
    table.Add("gems", &OfferReward::gems);
    table.Add("skin", &OfferReward::skin);
    table.Add("skin2", &OfferReward::skin2);
    table.Add("skin3", &OfferReward::skin3);
    table.Add("skin4", &OfferReward::skin4);
    table.Add("c1", &OfferReward::amount1);
    table.Add("c2", &OfferReward::amount2);
    table.Add("c3", &OfferReward::amount3);
    table.Add("c4", &OfferReward::amount4);
    table.Add("pass", &OfferReward::isPass);
}

void Offer::Describe(framework::NodeTable& table) {
    // Has no server key: `NodesById` copies it from the map key after an update.
    table.AddClientSide(&Offer::id);
    // The numbers in the image keys don't follow the order of the fields: "i3" is the foreground
    // and "i2" the home image.
    table.Add("i1", &Offer::backgroundAssetId);
    table.Add("i3", &Offer::foregroundAssetId);
    table.Add("i2", &Offer::homeAssetId);
    table.Add("i4", &Offer::popupAssetId);
    table.Add("pid", &Offer::productId);
    table.Add("pr", &Offer::price);
    table.Add("rw", &Offer::reward);
    table.Add("t1", &Offer::text1);
    table.Add("sid", &Offer::subId);
    table.Add("typ", &Offer::type);
    table.Add("cnt", &Offer::boughtCount);
    table.Add("exp", &Offer::expiredTime);
    table.Add("lim", &Offer::buyLimit);
    table.Add("repl", &Offer::replaceId);
    table.Add("featured", &Offer::featured);
    table.Add("prm", &Offer::_isPromoPopup);
    table.Add("hr_fl", &Offer::_hideRewardsOnFlashPopup);
    table.Add("as", &Offer::assetSmallId);
    table.Add("am", &Offer::assetMediumId);
    table.Add("ab", &Offer::assetBigId);
    table.Add("hk", &Offer::qmarkTag);
}

bool Offer::IsActive(std::int64_t currentTimestamp) const {
    const std::int64_t end = ValueOf(expiredTime);
    // The end itself is excluded: an offer that expires at 1000 is active at 999, but not at 1000.
    return end <= 0 || currentTimestamp < end;
}

bool Offer::CanBeBought() const {
    const std::int32_t limit = ValueOf(buyLimit);
    // With a limit of 3, the offer can be bought at a count of 2, but not at 3.
    return limit < 1 || ValueOf(boughtCount) < limit;
}

}  // namespace game::model
