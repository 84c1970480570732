#pragma once

#include "client/banners/GuildBanner.h"
#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/UserAvatar.h"
#include "client/rewards/GiftRewardSlot.h"
#include "client/rewards/SkinSlot.h"
#include "engine/canvas/Label.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/VorlithButton.h"

namespace client {

/// A gift or notice in the mailbox: its sender, its contents and its age. If a gift expires soon, the time
/// left to collect it replaces its age.
class GiftSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GiftSlot>& d);

    void Setup(std::shared_ptr<const game::model::Gift> gift);

    void Collect();
    void HideMe();

private:
    void OnDisable() override {
        _requestedSender = 0;
        _collected = false;
    }

    void ShowSender();
    void ShowContent() const;
    void ShowBattle() const;
    void SetUpTimers();
    void Expire();

    /// Collects the gift that the slot showed when the player tapped it. The id is passed because the player
    /// may have to confirm first. By then, the list may show another gift in this slot, or may not need the
    /// slot any more.
    static void CollectGift(const engine::Ref<GiftSlot>& slot, std::int64_t giftId, engine::Vec2 start);

    /// Its state is the gift's `Group`.
    engine::Ref<framework::MultiSwitch> _giftGroup;
    engine::Ref<engine::Label> _senderName;
    engine::Ref<UserAvatar> _userAvatar;
    engine::Ref<GiftRewardSlot> _reward1;
    engine::Ref<GiftRewardSlot> _reward2;
    engine::Ref<GiftRewardSlot> _reward3;
    engine::Ref<SkinSlot> _skin1;
    engine::Ref<SkinSlot> _skin2;
    engine::Ref<framework::MultiSwitch> _skin1Switch;
    engine::Ref<framework::MultiSwitch> _skin2Switch;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<engine::Label> _score1;
    engine::Ref<engine::Label> _score2;
    /// 1 if the player's guild has won the battle of a report. The mailbox doesn't list such reports.
    engine::Ref<framework::MultiSwitch> _battleResult;
    /// 1 for attack points, which are used rather than collected.
    engine::Ref<framework::MultiSwitch> _useSwitch;
    engine::Ref<framework::VorlithButton> _collect;
    engine::Ref<LastOnlineTimeIndicator> _time;
    engine::Ref<framework::GenericTimerBehaviour> _timeLeft;
    engine::Ref<framework::MultiSwitch> _willExpireSoonSwitch;
    engine::Ref<engine::Node> _rewardsInitialPosition;

    std::shared_ptr<const game::model::Gift> _gift;
    /// A copy, because the gift loses its own timestamp when it is collected.
    std::int64_t _timestamp = 0;
    bool _collected = false;
    /// The sender whose profile was requested last. It isn't requested again while the slot is shown, even if
    /// it has no name.
    std::int64_t _requestedSender = 0;
};

}  // namespace client
