#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/HomePopup.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// Presents a single offer with its picture, the old price if it has been reduced and, unless the server
/// hides them, its rewards.
class FlashOfferPopup final : public HomePopup<FlashOfferPopupConfig> {
public:
    static void Describe(engine::Descriptor<FlashOfferPopup>& d);

    PanelType Type() const override { return PanelType::FlashOfferPopup; }

    void Buy();

private:
    void Setup(const FlashOfferPopupConfig& config) override;

    void ShowOffer(const game::Offer* offer);

    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _background;
    engine::Ref<framework::TextSetter> _name;
    engine::Ref<PriceButton> _oldPrice;
    /// On if the offer costs less than the one that it replaces.
    engine::Ref<framework::MultiSwitch> _oldPriceSwitch;
    engine::Ref<engine::Node> _rewards;
};

}  // namespace client
