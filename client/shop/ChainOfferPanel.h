#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// An offer that the player has unlocked with the last purchase.
class ChainOfferPanel final : public PanelWith<ChainOfferPanelConfig> {
public:
    static void Describe(engine::Descriptor<ChainOfferPanel>& d);

    PanelType Type() const override { return PanelType::ChainOfferPanel; }

    /// Buys the offer. The popup then closes, unless the purchase is cancelled or fails before it is paid
    /// for.
    void Buy();

private:
    void Setup(const ChainOfferPanelConfig& config) override;

    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _icon;
};

}  // namespace client
