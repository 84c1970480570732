#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// Gems that the player may take each day. Then it says when there are more.
class FreeGemsOffersSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<FreeGemsOffersSlot>& d);

    void Setup(std::shared_ptr<const game::Offer> offer);
    void Buy() { _terms->Buy({}); }

private:
    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _image;
    /// Until the next day.
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _timerSwitch;
    engine::Ref<framework::MultiSwitch> _buttonSwitch;
};

}  // namespace client
