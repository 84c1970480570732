#pragma once

#include "client/events/BossEventStreakBehaviour.h"

namespace game::model {
class Battle;
}

namespace client {

/// A boss event in a list: running, announced or over.
class BossEventSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BossEventSlot>& d);

    /// `bossEvent` is null for an announced event. If `timerEndTs` is 0, the timer isn't changed.
    /// `onTimerEnded` is called when the timer ends, and when the player's streak does.
    void Setup(std::shared_ptr<const game::model::Battle> bossEvent, std::int64_t timerEndTs,
               std::function<void()> onTimerEnded);
    void UpdateBattleState();

    // `EnterBossEvent` and `OpenRanking` do nothing for an announced event.
    void EnterBossEvent();
    void OpenRanking();

private:
    void OnTimerEnded();
    void ShowPlace();
    bool NeedsFighters() const;
    /// Requests the event's fighters if the server has left them out, for example at login, or if they are
    /// outdated after a reload.
    void RequestFighters();

    engine::Ref<framework::MultiSwitch> _battleStateSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _endTimer;
    engine::Ref<BossEventStreakBehaviour> _streak;
    engine::Ref<framework::TextSetter> _rankingText;
    /// 1 if the player has a place in the ranking, 2 until the server has sent the fighters.
    engine::Ref<framework::MultiSwitch> _isRanked;
    engine::Ref<framework::TextSetter> _endDate;

    std::shared_ptr<const game::model::Battle> _bossEvent;
    std::int64_t _battleId = 0;
    /// The event whose fighters were last requested; 0 once they have arrived.
    std::int64_t _requestedEvent = 0;
    std::function<void()> _onTimerEnded;
};

}  // namespace client
