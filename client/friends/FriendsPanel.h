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

/// The player's friends who play as well, the rewards for having so many, and two ways to invite more.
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

    /// Says which rewards have been taken.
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
    /// How many there are, and how many the next reward needs.
    engine::Ref<framework::TextSetter> _friends;
    engine::Ref<framework::MultiSwitch> _canBeClaimedSwitch;
    engine::Ref<framework::MultiSwitch> _allRewardsClaimedSwitch;
    /// Each on a node of its own, which hides with it.
    std::vector<engine::Ref<ItemSlot>> _rewardSlots;

    std::shared_ptr<game::model::FacebookFriendsReward> _nextReward;
    bool _isClaiming = false;
};

}  // namespace client
