#include "client/shop/EnergyBattleOffer.h"

#include "framework/core/Bind.h"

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

}  // namespace client
