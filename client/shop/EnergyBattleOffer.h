#pragma once

#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/EnergyTerms.h"

namespace client {

/// Offers energy to players who don't have enough for a roll in a battle.
class EnergyBattleOffer final : public PanelWith<EnergyBattleOfferConfig> {
public:
    static void Describe(engine::Descriptor<EnergyBattleOffer>& d);

    PanelType Type() const override { return PanelType::EnergyBattleOffer; }

    void Buy();

private:
    void Setup(const EnergyBattleOfferConfig& config) override { _terms->Setup(config.product); }

    engine::Ref<EnergyTerms> _terms;
};

}  // namespace client
