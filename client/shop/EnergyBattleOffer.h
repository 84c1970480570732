/*
 * Shows one energy product in a panel and sells it through EnergyTerms. Setup passes on the
 * product from the config, and while the panel is enabled, a shop event can replace it with the
 * current promo offer.
 */
#pragma once

#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/EnergyTerms.h"
#include "framework/core/Listens.h"

namespace client {

/// Offers energy to players who don't have enough for a roll in a battle.
class EnergyBattleOffer final : public PanelWith<EnergyBattleOfferConfig>,
                                public framework::Listens<game::model::StaticShops> {
public:
    static void Describe(engine::Descriptor<EnergyBattleOffer>& d);

    PanelType Type() const override { return PanelType::EnergyBattleOffer; }

    void Buy();

    void OnEvent(const game::model::StaticShops&) override;

private:
    void Setup(const EnergyBattleOfferConfig& config) override { _terms->Setup(config.product); }
    void OnEnable() override { Listen(this); }
    // Ends what OnEnable began, so the two must stay paired.
    void OnDisable() override { StopListening(this); }

    engine::Ref<EnergyTerms> _terms;
};

}  // namespace client
