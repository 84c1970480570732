#pragma once

#include "client/assets/AssetImageLoader.h"
#include "engine/core/Routine.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game {
class Offer;
}

namespace client {

/// An offer on the home screen. Its remaining time changes colour in the last hour.
class HomeOfferSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HomeOfferSlot>& d);

    void Setup(std::shared_ptr<const game::Offer> offer);
    /// Opens the offer's popup. If it has none, opens the shop at the offer's section.
    void OnClick();

private:
    void ShowUrgent() { _colorSwitch->SetState(true); }

    engine::Ref<AssetImageLoader> _image;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _colorSwitch;
    /// On for a season's promotions.
    engine::Ref<framework::MultiSwitch> _isPromoSeasonAllSwitch;

    std::shared_ptr<const game::Offer> _offer;
    engine::RoutineHandle _lastHour;
};

}  // namespace client
