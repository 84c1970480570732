#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// The next offer of a chain. The shop opens this popup after a purchase.
class ChainOfferPanel final : public PanelWith<ChainOfferPanelConfig> {
public:
    static void Describe(engine::Descriptor<ChainOfferPanel>& d);

    PanelType Type() const override { return PanelType::ChainOfferPanel; }

    /// Buys the offer. The popup closes after the rewards, or if the purchase is refused. It stays open if
    /// the player cancels the purchase in the store.
    void Buy();

private:
    void Setup(const ChainOfferPanelConfig& config) override;

    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _icon;
};

}  // namespace client
