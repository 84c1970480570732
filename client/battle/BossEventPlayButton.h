#pragma once

#include "client/battle/BattlePlayButton.h"
#include "framework/ui/ScrollRectSnap.h"

namespace client {

/// Rolls the dice against a boss. If `_snap` is set, also scrolls the player's view back to the boss.
class BossEventPlayButton final : public BattlePlayButton {
public:
    static void Describe(engine::Descriptor<BossEventPlayButton>& d);

private:
    bool Roll(const game::BattleRoll& roll) override;

    /// Scrolls the battleground. May be null.
    engine::Ref<framework::ScrollRectSnap> _snap;
};

}  // namespace client
