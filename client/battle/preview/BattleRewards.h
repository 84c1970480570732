#pragma once

#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"
#include "game/model/GiftDetails.h"

namespace client {

/// Shows an amount that the player has earned in a battle.
class BattleReward final : public engine::Component {
public:
    enum class Kind { Experience = 0, Energy = 1, SeasonPoints = 2 };

    static void Describe(engine::Descriptor<BattleReward>& d);

    void Setup(std::int64_t amount, Kind kind);

private:
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::TextSetter> _amount;
};

/// Shows one way to earn rewards in a battle, and what it has brought the player.
class BattleRewards final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleRewards>& d);

    /// `way` is the reward's position in `GiftDetails::GetAll`.
    void Setup(const game::model::GiftDetailsReward& reward, int way);

private:
    engine::Ref<engine::Label> _name;
    engine::Ref<engine::Label> _description;
    engine::Ref<framework::Slots> _rewards;
    /// 1 if the player has earned any rewards this way.
    engine::Ref<framework::MultiSwitch> _hasRewardsSwitch;
    /// The picture for this way to earn rewards.
    engine::Ref<framework::MultiSwitch> _waySwitch;
};

}  // namespace client
