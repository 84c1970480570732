#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/shop/OfferTerms.h"

namespace client {

/// Gems that the player can take for free each day. When they have been taken, the slot shows the time until
/// there are more.
class FreeGemsOffersSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<FreeGemsOffersSlot>& d);

    void Setup(std::shared_ptr<const game::Offer> offer);
    void Buy() { _terms->Buy({}); }

private:
    engine::Ref<OfferTerms> _terms;
    engine::Ref<AssetImageLoader> _image;
    /// Counts down to the next day.
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _timerSwitch;
    engine::Ref<framework::MultiSwitch> _buttonSwitch;
};

}  // namespace client
