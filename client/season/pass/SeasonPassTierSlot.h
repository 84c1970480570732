#pragma once

#include "client/core/HeldValues.h"
#include "client/rewards/RewardSlots.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/SeasonPass.h"

namespace client {

/// A tier of the season pass: what everybody gets there, what the premium pass adds, and the piece of the bar
/// beside it. Both rewards are claimed here.
class SeasonPassTierSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonPassTierSlot>& d);

    using Tier = std::shared_ptr<const game::model::SeasonPassTier>;

    /// Costs next to nothing when the slot shows all that already.
    void Setup(Tier tier);
    /// The piece reaches from the middle between this tier and the one before to that between it and the next
    /// one. The last tier is its own next one.
    void SetupProgressBar(std::int32_t previousTierPoints, std::int32_t nextTierPoints, std::int32_t points);
    /// Whatever the player has paid for.
    bool CanRewardBeClaimed(bool premium) const;

    void OnClaimNormal();
    /// Without the premium pass it is offered to the player.
    void OnClaimPremium();

private:
    /// What the slot looks like depends on nothing else.
    struct State {
        bool operator==(const State&) const = default;

        Tier tier;
        bool isReached = false;
        bool isLocked = false;
        bool isNormalTaken = false;
        bool isPremiumTaken = false;
        /// Some rewards are a part of what a level takes.
        std::int64_t nextLevel = 0;
    };

    void OnDisable() override { _shown = {}; }

    State CurrentState() const;
    /// Asks first where that would use attack points.
    void Claim(bool premium);
    void ClaimNow(std::int32_t no, bool premium);

    engine::Ref<framework::TextSetter> _required;
    std::vector<engine::Ref<ItemSlot>> _normalRewards;
    std::vector<engine::Ref<ItemSlot>> _premiumRewards;
    engine::Ref<framework::MultiSwitch> _claimNormalSwitch;
    engine::Ref<framework::MultiSwitch> _claimPremiumSwitch;
    engine::Ref<framework::MultiSwitch> _lockSwitch;
    engine::Ref<framework::MultiSwitch> _reachedSwitch;
    engine::Ref<framework::MultiSwitch> _specialSwitch;
    engine::Ref<engine::Node> _progressBarBackground;
    engine::Ref<engine::Node> _progressBarForeground;

    Tier _tier;
    std::optional<State> _shown;
};

}  // namespace client
