#pragma once

#include "framework/core/IEventData.h"

namespace client {

/// The player has closed the popup with a purchase's rewards.
struct PurchaseRewardsClaimedEventData final : framework::IEventData {
    explicit PurchaseRewardsClaimedEventData(bool canShow) : canShowChainedOffer(canShow) {}

    const bool canShowChainedOffer;
};

}  // namespace client
