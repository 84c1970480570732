#pragma once

#include "client/core/Refreshed.h"
#include "client/rewards/GiftRewardSlot.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TutorialTag.h"
#include "game/model/Gifts.h"
#include "game/model/Player.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"

namespace client {

/// An entry of `AttackPointsTooltip`: attack points from a gift or the season pass.
class AttackPointsSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AttackPointsSlot>& d);

    void Setup(const game::model::Gift& gift);
    void Setup(const std::shared_ptr<game::model::SeasonPassTier>& tier, bool premium);
    void OnClickUse();

private:
    engine::Ref<GiftRewardSlot> _reward;
    engine::Ref<framework::MultiSwitch> _seasonPassRewardSwitch;
    /// 1 if the points need the premium pass and the player doesn't have it.
    engine::Ref<framework::MultiSwitch> _isLocked;
    engine::Ref<framework::TutorialTag> _tutorialTag;

    std::function<void()> _onUse;
};

/// The button and the list for the player's attack points from gifts and the season pass. Only available in
/// trainings, and on the player's own line in the guild's current or next battle.
class AttackPointsTooltip final : public Refreshed<game::model::Gifts, game::model::Player,
                                                   game::model::Season, game::model::StaticSeasonPass> {
public:
    static void Describe(engine::Descriptor<AttackPointsTooltip>& d);

    void Setup(bool theClosestBattle, bool myLine);
    /// Opens or closes the list.
    void UseAttackPoints();

private:
    void Refresh() override;
    int ShowGifts();
    int ShowSeasonPass();

    engine::Ref<framework::MultiSwitch> _buttonSwitch;
    engine::Ref<framework::MultiSwitch> _attackPointsContentSwitch;
    /// The number of entries, which sets the height of the list. 3 for three or more.
    engine::Ref<framework::MultiSwitch> _length;
    engine::Ref<framework::ScrolledSlots> _gifts;
    engine::Ref<framework::ScrolledSlots> _seasonPass;

    bool _theClosestBattle = false;
    bool _myLine = false;
};

}  // namespace client
