#pragma once

#include "client/core/GamePanel.h"
#include "client/rewards/ItemSlot.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ProgressBar.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TextSetter.h"
#include "game/model/FacebookFriends.h"
#include "game/model/Player.h"

namespace client {

/// The player's friends in the game, the next reward for having enough of them, and two ways to invite more.
class FriendsPanel final : public GamePanel,
                           public framework::Listens<game::model::Player, game::model::FacebookFriends> {
public:
    static void Describe(engine::Descriptor<FriendsPanel>& d);

    PanelType Type() const override { return PanelType::FriendsPanel; }
    void RequestRefreshedData() override;

    void Refresh();
    void ClaimFriendsReward();
    void OnClickInviteViaFacebook();
    void OnClickInvite();

    /// Refreshes the panel, because the player's data lists the claimed rewards.
    void OnEvent(const game::model::Player&) override { Refresh(); }
    void OnEvent(const game::model::FacebookFriends&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void ShowFriends(const game::model::FacebookFriends* friends) const;
    void ShowNextReward(int friendsCount);
    void SetupRewardPreviewSlots() const;
    void OnClaimed(const game::model::FacebookFriendsReward& reward) const;

    engine::Ref<framework::ScrolledSlots> _slots;
    engine::Ref<framework::MultiSwitch> _noFriendsSwitch;
    engine::Ref<framework::ProgressBarBase> _progressBar;
    /// Shows two numbers: how many friends there are, and how many the next reward requires. Once all rewards
    /// have been claimed, the second number stays at what the last one required.
    engine::Ref<framework::TextSetter> _friends;
    engine::Ref<framework::MultiSwitch> _canBeClaimedSwitch;
    engine::Ref<framework::MultiSwitch> _allRewardsClaimedSwitch;
    /// Each slot has a parent node of its own, which is hidden if the slot isn't used.
    std::vector<engine::Ref<ItemSlot>> _rewardSlots;

    std::shared_ptr<game::model::FacebookFriendsReward> _nextReward;
    bool _isClaiming = false;
};

}  // namespace client
