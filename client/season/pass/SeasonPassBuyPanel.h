#pragma once

#include "client/core/GamePanel.h"
#include "client/shop/PriceButton.h"
#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Events.h"

namespace game::model {
class Player;
}

namespace client {

/// Sells the season's premium pass. Closes when the season ends.
class SeasonPassBuyPanel final
    : public GamePanel,
      public framework::Listens<game::model::Player, game::model::UpdateOffersEventData> {
public:
    static void Describe(engine::Descriptor<SeasonPassBuyPanel>& d);

    PanelType Type() const override { return PanelType::SeasonPassBuyPanel; }

    /// Closes the panel as soon as the player has the premium pass. An earlier purchase may be completed
    /// late, and nobody should pay twice.
    void OnEvent(const game::model::Player&) override;
    void OnEvent(const game::model::UpdateOffersEventData&) override { _price->ShowOffer(_offer); }

    void Buy();

private:
    void OnEnable() override;
    void OnDisable() override;

    void ShowSeason();

    engine::Ref<PriceButton> _price;
    engine::Ref<framework::TextSetter> _seasonNumber;
    engine::Ref<framework::TextSetter> _seasonName;
    engine::Ref<framework::GenericTimerBehaviour> _timer;

    std::shared_ptr<const game::Offer> _offer;
};

}  // namespace client
