#pragma once

#include "client/notices/Qmark.h"
#include "client/shop/PriceButton.h"
#include "client/shop/Purchase.h"
#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"

namespace client {

/// An offer's price, contents and remaining time, and how many gems it contained before a promotion. Used in
/// the shop and in the popups of offers. Updated when the server changes the offer.
class OfferTerms final : public engine::Component,
                         public framework::Listens<game::model::UpdateOffersEventData> {
public:
    static void Describe(engine::Descriptor<OfferTerms>& d);

    /// `offer` may be null. `showDetails` shows the offer's other details; it is called now and after each
    /// change.
    void Setup(std::shared_ptr<const game::Offer> offer,
               std::function<void(const game::Offer*)> showDetails = {});
    /// Buys the offer, unless the server has changed it in the meantime: then the new terms are shown
    /// instead. Rewards that fly to the top bar start here.
    void Buy(PurchaseOptions options);

    void OnEvent(const game::model::UpdateOffersEventData&) override;

private:
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    void Show() const;
    void ShowGems() const;
    void ShowRewards() const;

    engine::Ref<PriceButton> _price;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    /// For offers that contain only gems.
    engine::Ref<framework::TextSetter> _gemsAmount;
    /// The gems in the offer that this one replaces.
    engine::Ref<framework::TextSetter> _oldAmount;
    engine::Ref<framework::Slots> _rewards;
    engine::Ref<Qmark> _qmark;

    std::shared_ptr<const game::Offer> _offer;
    std::function<void(const game::Offer*)> _showDetails;
};

}  // namespace client
