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
    void OnRollError() override;

private:
    void ShowMissingEnergy() const;
    void OnSuccess();
    /// Opens the request to rate the game if it is due, otherwise the current energy offer. Returns false if
    /// there is neither, or if the button is inactive.
    bool ShowEnergyOffer();
    bool ShouldShowRateUsPopup() const;

    /// For developers: the face that all dice should show.
    game::model::RollSlotType _forcedMove = game::model::RollSlotType::None;
    /// Whether the server was asked for a roll that the player can't afford, because it may respond with an
    /// offer.
    bool _waitingForEnergyOffer = false;
};

}  // namespace client
