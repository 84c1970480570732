#pragma once

#include "client/battle/BattlePlayButton.h"
#include "framework/ui/ScrollRectSnap.h"

namespace client {

/// Rolls the dice against a boss. If `_snap` is set, also scrolls the battleground to its middle.
class BossEventPlayButton final : public BattlePlayButton {
public:
    static void Describe(engine::Descriptor<BossEventPlayButton>& d);

private:
    bool Roll(const game::BattleRoll& roll) override;

    /// Scrolls the battleground. No template sets this yet.
    engine::Ref<framework::ScrollRectSnap> _snap;
};

}  // namespace client
