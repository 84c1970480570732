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

    /// Hidden without a player.
    void Setup(std::int64_t id, std::int64_t place);
    /// At once when the screen has just been opened.
    void Move(float x, bool initialSetup);

private:
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _place;
    engine::Ref<framework::MultiSwitch> _myHero;
};

/// The player among those who stand next in the ranking of a boss event. The two in the middle stand where
/// their scores are between the other two's.
class BossEventRankingPreview final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BossEventRankingPreview>& d);

    /// The event may be null. The delayed score is the part of the player's that isn't shown yet.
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
