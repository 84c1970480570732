#pragma once

#include "client/core/HeldValues.h"
#include "client/rewards/RewardSlots.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/SeasonPass.h"

namespace client {

/// A tier of the season pass: the normal rewards, the additional premium rewards, and the section of the
/// progress bar between them. The player claims both kinds of rewards here.
class SeasonPassTierSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonPassTierSlot>& d);

    using Tier = std::shared_ptr<const game::model::SeasonPassTier>;

    /// Does almost nothing if the slot already shows the tier in its current state.
    void Setup(Tier tier);
    /// Fills the tier's section of the progress bar. The section reaches from halfway to the previous tier to
    /// halfway to the next one. For the last tier, pass its own points as `nextTierPoints`.
    void SetupProgressBar(std::int32_t previousTierPoints, std::int32_t nextTierPoints, std::int32_t points);
    /// Whether the player has enough points for the reward and hasn't claimed it yet. If only the points are
    /// missing in the player's data, they count as enough. Doesn't check whether the player has the premium
    /// pass.
    bool CanRewardBeClaimed(bool premium) const;

    void OnClaimNormal();
    /// Claims the premium reward, or offers the premium pass if the player doesn't have it.
    void OnClaimPremium();

private:
    /// While the slot is on screen, `Setup` only updates it if one of these values has changed. The progress
    /// bar is updated separately.
    struct State {
        bool operator==(const State&) const = default;

        Tier tier;
        bool isReached = false;
        bool isLocked = false;
        bool isNormalTaken = false;
        bool isPremiumTaken = false;
        /// The XP at which the next level begins. Some XP rewards are a percentage of what a level needs.
        std::int64_t nextLevel = 0;
    };

    void OnDisable() override { _shown = {}; }

    State CurrentState() const;
    /// Claims the rewards. In the Tarnwick variant the player has to confirm this first if attack points are
    /// among them.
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
