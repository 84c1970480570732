#pragma once

#include "client/core/GameServices.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace game {
class Offer;
}

namespace client {

/// Shows what something costs: money, gems or nothing. If the store isn't ready yet, the price appears as
/// soon as it is.
class PriceButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PriceButton>& d);

    void ShowOffer(std::shared_ptr<const game::Offer> offer);
    void ShowGems(std::int64_t price);
    /// Whether the server has changed the offer's terms since they were shown. The button itself is updated a
    /// few frames after the change.
    bool IsOutdated() const;

private:
    void Refresh();
    /// `price` is the formatted price or the tag of a text.
    void Show(const std::string& price, bool isKnown, bool isInGems);

    engine::Ref<framework::TextSetter> _price;
    /// 0 while the store's price isn't available.
    engine::Ref<framework::MultiSwitch> _priceLoading;
    engine::Ref<framework::MultiSwitch> _isInGems;

    std::shared_ptr<const game::Offer> _offer;
    std::vector<std::int64_t> _terms;
};

}  // namespace client
