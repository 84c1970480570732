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

/// A gift in the mailbox: from whom, what is in it and how long it waits.
class GiftSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GiftSlot>& d);

    void Setup(std::shared_ptr<const game::model::Gift> gift);

    void Collect();
    void HideMe();

private:
    void OnDisable() override {
        _askedFor = 0;
        _collected = false;
    }

    void ShowSender();
    void ShowContent() const;
    void ShowBattle() const;
    void SetUpTimers();
    void Expire();

    /// What is collected is settled when the player asks for it: until the player has confirmed or the server
    /// has answered, the list may show another gift in this slot, or have no need of the slot any more.
    static void CollectGift(const engine::Ref<GiftSlot>& slot, std::int64_t giftId, engine::Vec2 start);

    /// By the gift's group.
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
    /// 1 when the player's guild has won.
    engine::Ref<framework::MultiSwitch> _battleResult;
    /// 1 for attack points, which are used rather than collected.
    engine::Ref<framework::MultiSwitch> _useSwitch;
    engine::Ref<framework::VorlithButton> _collect;
    engine::Ref<LastOnlineTimeIndicator> _time;
    engine::Ref<framework::GenericTimerBehaviour> _timeLeft;
    engine::Ref<framework::MultiSwitch> _willExpireSoonSwitch;
    engine::Ref<engine::Node> _rewardsInitialPosition;

    std::shared_ptr<const game::model::Gift> _gift;
    /// The gift's own, which is lost once it has been collected.
    std::int64_t _timestamp = 0;
    bool _collected = false;
    /// The sender whose profile was requested: even that may lack a name.
    std::int64_t _askedFor = 0;
};

}  // namespace client
