/*
 * Sends the roll as a boss event roll, after scrolling the battleground if there is a scroller.
 */
#include "client/battle/BossEventPlayButton.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"

namespace client {

void BossEventPlayButton::Describe(engine::Descriptor<BossEventPlayButton>& d) {
    d.Base<BattlePlayButton>();
    d.Fields<&BossEventPlayButton::_snap>();
}

bool BossEventPlayButton::Roll(const game::BattleRoll& roll) {
    if (_snap) _snap->SnapHorizontal(0.5f, false);
    auto* const game = GameServices::Gameplay();
    // Without the gameplay service nothing is sent, and the result is false.
    return game && game->battleActions.BossEventRollDices(roll);
}

}  // namespace client
