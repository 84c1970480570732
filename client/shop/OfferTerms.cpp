/*
 * Keeps an offer and shows its price, contents, remaining time and tag. Setup, a relevant offer
 * event and an attempt to buy on outdated terms all lead to Show, which redraws everything from
 * the current data. The price button remembers the terms it last showed, and Buy relies on this
 * before it passes the offer on.
 */
#include "client/shop/OfferTerms.h"

#include "client/rewards/ItemSlot.h"
#include "engine/render/View.h"
#include "game/rules/Offer.h"

namespace client {
namespace {

std::int64_t GemsIn(const game::model::Offer* offer) {
    // A missing offer or reward counts as zero gems, so callers can pass null.
    return offer && offer->reward ? offer->reward->gems : 0;
}

}  // namespace

void OfferTerms::Describe(engine::Descriptor<OfferTerms>& d) {
    d.RequiredFields<&OfferTerms::_price>();
    // These may be unset, so each use of them needs a null check like those in the methods below.
    d.Fields<&OfferTerms::_timer, &OfferTerms::_gemsAmount, &OfferTerms::_oldAmount, &OfferTerms::_rewards,
             &OfferTerms::_qmark>();
}

void OfferTerms::Setup(std::shared_ptr<const game::Offer> offer,
                       std::function<void(const game::Offer*)> showDetails) {
    _offer = std::move(offer);
    _showDetails = std::move(showDetails);
    Show();
}

void OfferTerms::Buy(PurchaseOptions options) {
    // Show makes the button remember the new terms. The next tap therefore buys on the terms that
    // the player now sees.
    if (_price->IsOutdated()) return Show();
    // This replaces any start position that the caller has set.
    options.start = engine::View::Main().ToScreen(Owner().WorldPosition());
    // The namespace is needed because the member function of the same name hides the free one.
    client::Buy(_offer, std::move(options));
}

void OfferTerms::OnEvent(const game::model::UpdateOffersEventData&) {
    // Leave an offer that the server has withdrawn as it is. The player gets an alert when trying to buy it.
    if (_offer && _offer->Data()) Show();
}

void OfferTerms::Show() const {
    // The callback gets null if there is no offer, so it has to handle that.
    if (_showDetails) _showDetails(_offer.get());
    _price->ShowOffer(_offer);
    if (_timer) _timer->SetTimer(GameServices::GetCurrentTimestamp, _offer ? _offer->EndTimestamp() : 0, {});
    ShowGems();
    if (_rewards) ShowRewards();
    if (!_qmark) return;
    const auto* const data = _offer ? _offer->Data() : nullptr;
    const std::string tag = data ? ValueOf(data->qmarkTag).value_or("") : "";
    _qmark->Owner().SetActive(!tag.empty());
    _qmark->SetupTag(tag);
}

void OfferTerms::ShowGems() const {
    if (_gemsAmount) _gemsAmount->SetText(GemsIn(_offer ? _offer->Data() : nullptr));
    if (!_oldAmount) return;
    // The gems are read within this one expression, while the returned pointer is still held.
    // Don't keep the raw pointer beyond it.
    const std::int64_t before = GemsIn(_offer ? _offer->ReplacedOffer().get() : nullptr);
    _oldAmount->SetText(before);
    // Zero means that no offer is replaced or that it had no gems, so there is no old amount to
    // show.
    _oldAmount->Owner().SetActive(before > 0);
}

void OfferTerms::ShowRewards() const {
    _rewards->RebuildSlots<ItemSlot>(_offer ? _offer->GetRewards() : game::model::ItemConfigs(),
                                     [](ItemSlot& slot, const auto& item) { slot.Setup(item.get()); });
}

}  // namespace client
