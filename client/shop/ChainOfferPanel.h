#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/OfferTerms.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// One good thing leads to another: what the last purchase has unlocked.
class ChainOfferPanel final : public PanelWith<ChainOfferPanelConfig>,
                              public framework::Listens<game::model::UpdateOffersEventData> {
public:
    static void Describe(engine::Descriptor<ChainOfferPanel>& d);

    PanelType Type() const override { return PanelType::ChainOfferPanel; }

    /// Only players who change their mind in the store find the popup still there.
    void Buy();

    void OnEvent(const game::model::UpdateOffersEventData&) override;

private:
    void Setup(const ChainOfferPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    void ShowOffer(std::shared_ptr<const game::Offer> offer);

    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _icon;
};

}  // namespace client
