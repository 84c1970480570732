#pragma once

#include "framework/core/IEventData.h"

namespace client {

/// The popup with what a purchase brought was closed.
struct PurchaseRewardsClaimedEventData final : framework::IEventData {
    explicit PurchaseRewardsClaimedEventData(bool canShow) : canShowChainedOffer(canShow) {}

    const bool canShowChainedOffer;
};

}  // namespace client
