/*
 * Shows one offer on the home screen with its image, countdown and colour, and picks the panel
 * that a tap opens. Setup stores the offer and either marks it as urgent at once or schedules that
 * change for later. OnClick reads the stored offer without a null check, so Setup has to come
 * first.
 */
#include "client/shop/HomeOfferSlot.h"

#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "framework/core/Bind.h"
#include "game/rules/Offer.h"

namespace client {
namespace {

constexpr std::int64_t ONE_HOUR_IN_SECOND = 3600;

}  // namespace

void HomeOfferSlot::Describe(engine::Descriptor<HomeOfferSlot>& d) {
    d.RequiredFields<&HomeOfferSlot::_image, &HomeOfferSlot::_timer, &HomeOfferSlot::_colorSwitch>();
    d.Fields<&HomeOfferSlot::_isPromoSeasonAllSwitch>();
    d.Methods<&HomeOfferSlot::OnClick>();
}

void HomeOfferSlot::Setup(std::shared_ptr<const game::Offer> offer) {
    _offer = std::move(offer);
    const std::int64_t end = _offer->EndTimestamp();
    _image->Setup(_offer->HomeAssetId());
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end, {});
    if (_isPromoSeasonAllSwitch)
        _isPromoSeasonAllSwitch->SetState(_offer->Data() && _offer->Data()->IsOfType("PromoSeasonAll"));

    // The slot can be set up again for another offer. A change of colour still scheduled for the
    // previous one would otherwise hit the new offer at the wrong time.
    StopRoutine(_lastHour);
    // With an end at 10000, the offer is urgent from 6400 on. Before that, ShowUrgent is scheduled
    // for exactly 6400.
    const bool isUrgent = GameServices::GetCurrentTimestamp() >= end - ONE_HOUR_IN_SECOND;
    _colorSwitch->SetState(isUrgent);
    if (!isUrgent)
        _lastHour =
            GameServices::CallAt(end - ONE_HOUR_IN_SECOND, framework::Bind<&HomeOfferSlot::ShowUrgent>(this));
}

void HomeOfferSlot::OnClick() {
    const auto* const data = _offer->Data();
    if (data && data->ShowPromoPopup())
        return PanelsManager::Show(PanelType::FlashOfferPopup, FlashOfferPopupConfig{_offer, {}});
    // The order decides: an offer that is both featured and a promotion opens at the featured
    // section. Without data, only this check can match, and the rest go to the special offers.
    if (_offer->IsFeatured()) return PanelsManager::Show(PanelType::Shop, ShopPanelScrollToFeaturedConfig());
    if (data && data->IsPromo()) return PanelsManager::Show(PanelType::Shop, ShopPanelScrollToGemsConfig());
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToSpecialsConfig());
}

}  // namespace client
