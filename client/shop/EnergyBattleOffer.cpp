#include "client/shop/EnergyBattleOffer.h"

#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerOffers.h"

namespace client {

void EnergyBattleOffer::Describe(engine::Descriptor<EnergyBattleOffer>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&EnergyBattleOffer::_terms>();
    d.Methods<&EnergyBattleOffer::Buy>();
}

void EnergyBattleOffer::Buy() {
    const std::function<void()> close = framework::Bind<&EnergyBattleOffer::Close>(this);
    _terms->Buy({.onEnd = [close](PurchaseEnd end) {
        if (end != PurchaseEnd::NotEnoughGems) close();
    }});
}

void EnergyBattleOffer::OnEvent(const game::model::StaticShops&) {
    // The server has sent the shop again, which has emptied the product. If the offer has ended, leave it as
    // it is: the player gets an alert when trying to buy it.
    auto* const game = GameServices::Gameplay();
    if (auto product = game ? game->PlayerOffers().energyOffers.GetPromoOffer() : nullptr)
        _terms->Setup(std::move(product));
}

}  // namespace client
