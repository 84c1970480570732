#pragma once

#include "client/battle/BattlePlayButton.h"
#include "framework/ui/ScrollRectSnap.h"

namespace client {

/// Rolls against a boss, and brings the player's view back to it.
class BossEventPlayButton final : public BattlePlayButton {
public:
    static void Describe(engine::Descriptor<BossEventPlayButton>& d);

private:
    bool Roll(const game::BattleRoll& roll) override;

    /// Where the player can look around.
    engine::Ref<framework::ScrollRectSnap> _snap;
};

}  // namespace client
