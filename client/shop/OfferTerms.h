#pragma once

#include "client/notices/Qmark.h"
#include "client/shop/PriceButton.h"
#include "client/shop/Purchase.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/Slots.h"

namespace client {

/// What an offer costs, what it brings, what that was before and how long it holds. Wherever one is sold.
class OfferTerms final : public engine::Component {
public:
    static void Describe(engine::Descriptor<OfferTerms>& d);

    /// Null for none.
    void Setup(std::shared_ptr<const game::Offer> offer);
    /// What flies to the top bar starts here.
    void Buy(PurchaseOptions options);

    const std::shared_ptr<const game::Offer>& Offer() const { return _offer; }

private:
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
};

}  // namespace client
