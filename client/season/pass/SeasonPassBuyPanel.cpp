/*
 * Sells the premium pass through the platform's store and shows the season it is for. `OnEnable`
 * picks the offer that `Buy` later pays for, so the price on the button and the purchase belong
 * together. After a confirmed payment the rewards fly in, at once or after the next player data,
 * and the panel closes. It also closes when the player turns out to have the pass or when the
 * season's timer ends.
 */
#include "client/season/pass/SeasonPassBuyPanel.h"

#include "client/core/HeldValues.h"
#include "client/core/SeasonLookup.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "framework/services/store/IStoreClient.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "game/rules/PlayerOffers.h"

namespace client {

void SeasonPassBuyPanel::Describe(engine::Descriptor<SeasonPassBuyPanel>& d) {
    using Panel = SeasonPassBuyPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_price, &Panel::_seasonNumber, &Panel::_seasonName, &Panel::_timer>();
    d.Methods<&Panel::Buy>();
}

void SeasonPassBuyPanel::OnEvent(const game::model::Player&) {
    if (HasPremiumPass()) Close();
}

void SeasonPassBuyPanel::Buy() {
    // With an outdated price, the click only shows the offer again. The player sees the current
    // price before a second click buys.
    if (_price->IsOutdated()) return _price->ShowOffer(_offer);
    auto* const store = GameServices::GetService<framework::IStoreClient>();
    if (!_offer || !store || !store->GetProduct(_offer->StoreProductId())) return;
    // Work out the position now, as the panel may be closed by the time the rewards arrive.
    const engine::Vec2 start = engine::View::Main().ToScreen(_price->Owner().WorldPosition());
    // This captures the position by value and not the panel, so it can run after the panel has
    // closed. It checks for the pass again because the awaited player data may have come without
    // it.
    const auto fly = [start](bool) {
        if (HasPremiumPass()) HeldValues::FlyIn({PlayerValue::Energy, PlayerValue::Gems}, start);
    };
    const auto onPaymentStatus = [this, fly](const framework::IPaymentStatus& status) {
        auto* const game = GameServices::Gameplay();
        // The server may send the contents of the pass only after it has confirmed the payment, so wait for
        // them.
        if (game && status.Result() == framework::PaymentTransactionResult::Ok)
            HasPremiumPass() ? fly(true) : game->With(&game::model::Root::player, fly)(true);
        // Close on every status that arrives here, including a failed payment.
        Close();
    };
    store->Buy(_offer, framework::Bind(this, onPaymentStatus));
}

void SeasonPassBuyPanel::OnEnable() {
    Listen(this);
    auto* const game = GameServices::Gameplay();
    _offer = game ? game->PlayerOffers().GetSeasonPassOffer() : nullptr;
    _price->ShowOffer(_offer);
    ShowSeason();
}

void SeasonPassBuyPanel::OnDisable() {
    StopListening(this);
}

void SeasonPassBuyPanel::ShowSeason() {
    const std::int32_t season = CurrentSeason();
    // An empty optional is passed for an unknown season, so that no 0 is shown as its number.
    _seasonNumber->SetText(season != 0 ? std::optional(season) : std::nullopt);
    _seasonName->SetText(SeasonNameOf(season));
    const std::int64_t end =
        GameServices::Data(&game::model::Root::season, &game::model::Season::endTimestamp);
    // An end time of 0 means that there is no season data. In both cases a timer would end at once
    // or be meaningless, and its callback would close the panel.
    if (end == 0 || end < GameServices::GetCurrentTimestamp()) return _timer->StopAndHideTimer();
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end,
                     framework::Bind<&SeasonPassBuyPanel::Close>(this));
}

}  // namespace client
