#pragma once

#include "client/battle/PlayButton.h"
#include "game/actions/BattleActions.h"

namespace client {

/// Rolls on a line of a battle. Whose energy doesn't reach for a roll gets an offer.
class BattlePlayButton : public PlayButton {
public:
    static void Describe(engine::Descriptor<BattlePlayButton>& d);

    void ShowRateUsPopup();

protected:
    bool CanPlay() override;
    bool Run() override;
    /// False when nothing could be sent.
    virtual bool Roll(const game::BattleRoll& roll);
    void OnRollError() override;

private:
    void TellOfMissingEnergy() const;
    void OnSuccess();
    /// Answers whether a popup has opened.
    bool ShowEnergyOffer();
    bool ShouldShowRateUsPopup() const;

    /// For developers: what every die shall show.
    game::model::RollSlotType _forcedMove = game::model::RollSlotType::None;
    /// The server was asked for a roll that the player can't pay, which may bring an offer.
    bool _waitingForEnergyOffer = false;
};

}  // namespace client
