#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// One good thing leads to another: what the last purchase has unlocked.
class ChainOfferPanel final : public PanelWith<ChainOfferPanelConfig> {
public:
    static void Describe(engine::Descriptor<ChainOfferPanel>& d);

    PanelType Type() const override { return PanelType::ChainOfferPanel; }

    /// Only players who change their mind in the store find the popup still there.
    void Buy();

private:
    void Setup(const ChainOfferPanelConfig& config) override;

    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _icon;
};

}  // namespace client
