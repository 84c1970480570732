#pragma once

#include "client/notices/Qmark.h"
#include "client/shop/PriceButton.h"
#include "client/shop/Purchase.h"
#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"

namespace client {

/// What an offer costs, what it brings, what that was before and how long it holds. Wherever one is sold. It
/// follows when the server changes the offer.
class OfferTerms final : public engine::Component,
                         public framework::Listens<game::model::UpdateOffersEventData> {
public:
    static void Describe(engine::Descriptor<OfferTerms>& d);

    /// Null for none. The call shows what else there is of it, now and after each change.
    void Setup(std::shared_ptr<const game::Offer> offer,
               std::function<void(const game::Offer*)> showOthers = {});
    /// What flies to the top bar starts here.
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
    /// The gems alone, for what brings nothing else.
    engine::Ref<framework::TextSetter> _gemsAmount;
    /// Those of the offer whose place this one takes.
    engine::Ref<framework::TextSetter> _oldAmount;
    engine::Ref<framework::Slots> _rewards;
    engine::Ref<Qmark> _qmark;

    std::shared_ptr<const game::Offer> _offer;
    std::function<void(const game::Offer*)> _showOthers;
};

}  // namespace client
