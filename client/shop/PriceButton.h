#pragma once

#include "client/core/GameServices.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace game {
class Offer;
}

namespace client {

/// Says what something costs: money, gems or nothing. What the store doesn't know yet comes later by itself.
class PriceButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PriceButton>& d);

    void ShowOffer(std::shared_ptr<const game::Offer> offer);
    void ShowGems(std::int64_t price);
    /// The server has changed the offer since it was shown. The news of that takes a few frames.
    bool IsOutdated() const;

private:
    void Refresh();
    /// The price as it is, or the tag of a text.
    void Show(const std::string& price, bool isKnown, bool isInGems);

    engine::Ref<framework::TextSetter> _price;
    /// 0 while the store hasn't told the price.
    engine::Ref<framework::MultiSwitch> _priceLoading;
    engine::Ref<framework::MultiSwitch> _isInGems;

    std::shared_ptr<const game::Offer> _offer;
    std::vector<std::int64_t> _terms;
};

}  // namespace client
