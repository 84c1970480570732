#pragma once

#include "client/battle/PlayButton.h"
#include "game/actions/BattleActions.h"

namespace client {

/// Rolls the dice for a line of a battle. Players without enough energy for the roll may get an offer.
class BattlePlayButton : public PlayButton {
public:
    static void Describe(engine::Descriptor<BattlePlayButton>& d);

    void ShowRateUsPopup();

protected:
    bool CanPlay() override;
    bool Run() override;
    /// Sends the roll. Returns false if nothing could be sent.
    virtual bool Roll(const game::BattleRoll& roll);

private:
    void ShowMissingEnergy() const;
    void OnRollFinished(bool success);
    /// Opens the offer that the server may have sent instead of a result, because the player had too little
    /// energy.
    void OnOffer();
    /// Opens the request to rate the game if it is due, otherwise the current energy offer. Returns false if
    /// there is neither, or if the button is inactive.
    bool ShowEnergyOffer();
    bool ShouldShowRateUsPopup() const;

    /// For developers: the face that all dice should show.
    game::model::RollSlotType _forcedMove = game::model::RollSlotType::None;
    /// Whether the player has tried to roll without enough energy when `ShowEnergyOffer` had nothing to open.
    /// The first such attempt is sent to the server, because it may respond with an offer. Reset when the
    /// server accepts it, and by the next roll with enough energy.
    bool _waitingForEnergyOffer = false;
};

}  // namespace client
