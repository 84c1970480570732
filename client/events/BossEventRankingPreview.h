#pragma once

#include "client/heroes/UserAvatar.h"
#include "engine/motion/tween/ValueTween.h"

namespace game::model {
class Battle;
}

namespace client {

/// A player on the bar of the ranking's preview.
class BossEventRankingPreviewSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BossEventRankingPreviewSlot>& d);

    /// Hides the slot if `id` is 0.
    void Setup(std::int64_t id, std::int64_t place);
    /// Moves without an animation if `initialSetup` is true.
    void Move(float x, bool initialSetup);

private:
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _place;
    engine::Ref<framework::MultiSwitch> _myHero;
};

/// Shows the player and the nearest others in the ranking of a boss event, on a bar. Until the player has
/// scored, shows the first two places. The outer slots have fixed positions. The positions of the two in the
/// middle depend on the scores.
class BossEventRankingPreview final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BossEventRankingPreview>& d);

    /// `battleEvent` may be null. `delayedScore` is the part of the player's score that isn't shown yet.
    void Refresh(const game::model::Battle* battleEvent, std::int64_t delayedScore, bool initialSetup);

private:
    using SlotRef = engine::Ref<BossEventRankingPreviewSlot>;

    engine::Ref<engine::Node> _rect;
    SlotRef _slot1;
    SlotRef _slot2;
    SlotRef _slot3;
    SlotRef _slot4;
};

}  // namespace client
