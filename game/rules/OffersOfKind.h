/*
 * Ties a predicate to the offers cache: `Build` makes the list with it, and an update of the
 * server's offers clears that list.
 */
#pragma once

#include "game/rules/Offer.h"
#include "game/rules/OffersCache.h"

namespace game {

/// The server's offers of one kind.
class OffersOfKind : public OffersCache<Offer>, public framework::IEventListener<model::Offers> {
public:
    using Kind = bool (*)(const model::Offer& offer);

    OffersOfKind(Kind kind, const model::Root& data, SeenOffers& seenOffers, framework::EventsHub* eventsHub);

    void OnEvent(const model::Offers&) override { ClearCache(); }

protected:
    const framework::Bridge* GetSource() const override;
    Items Build(std::int64_t now) const override;

    bool IsOfKind(const model::Offer& offer) const { return _kind(offer); }
    /// Null if there is none.
    std::shared_ptr<model::Offer> GetOfferToReplace(const model::Offer& offer) const;

private:
    // Also called for offers that are inactive or can't be bought, since `Build` tests the kind
    // first.
    const Kind _kind;
};

}  // namespace game
