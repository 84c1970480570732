#pragma once

#include "client/core/Refreshed.h"
#include "client/rewards/GiftRewardSlot.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TutorialTag.h"
#include "game/model/Gifts.h"
#include "game/model/Player.h"
#include "game/model/Season.h"

namespace game::model {
class SeasonPassTier;
}

namespace client {

/// Points that wait in a gift or in the season's pass, to be used on the player's line.
class AttackPointsSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AttackPointsSlot>& d);

    void Setup(const game::model::Gift& gift);
    void Setup(const std::shared_ptr<game::model::SeasonPassTier>& tier, bool premium);
    void OnClickUse();

private:
    engine::Ref<GiftRewardSlot> _reward;
    engine::Ref<framework::MultiSwitch> _seasonPassRewardSwitch;
    /// 1 for what only the premium pass gives.
    engine::Ref<framework::MultiSwitch> _isLocked;
    engine::Ref<framework::TutorialTag> _tutorialTag;

    std::function<void()> _onUse;
};

/// Offers all such points, on the line that the player holds in the guild's present battle.
class AttackPointsTooltip final
    : public Refreshed<game::model::Gifts, game::model::Player, game::model::Season> {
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
    /// By how much there is to list: 2 for all that the list has room for.
    engine::Ref<framework::MultiSwitch> _length;
    engine::Ref<framework::ScrolledSlots> _gifts;
    engine::Ref<framework::ScrolledSlots> _seasonPass;

    bool _theClosestBattle = false;
    bool _myLine = false;
};

}  // namespace client
