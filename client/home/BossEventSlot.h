#pragma once

#include "client/events/BossEventStreakBehaviour.h"

namespace game::model {
class Battle;
}

namespace client {

/// A boss event in a list: one that is on, announced or over.
class BossEventSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BossEventSlot>& d);

    /// An announced one has no event yet. Without a time to count down to the timer stays as it is. The
    /// action is called when that time comes, and when the player's streak is over.
    void Setup(std::shared_ptr<const game::model::Battle> bossEvent, std::int64_t timerEndTs,
               std::function<void()> onTimerEnded);
    void UpdateBattleState();

    // Both do nothing for an announced event.
    void EnterBossEvent();
    void OpenRanking();

private:
    void OnTimerEnded();
    void ShowPlace();
    bool NeedsFighters() const;
    /// The login needn't tell who fights.
    void AskForFighters();

    engine::Ref<framework::MultiSwitch> _battleStateSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _endTimer;
    engine::Ref<BossEventStreakBehaviour> _streak;
    engine::Ref<framework::TextSetter> _rankingText;
    /// 1 while the player has a place in the ranking, 2 while nobody has told.
    engine::Ref<framework::MultiSwitch> _isRanked;
    engine::Ref<framework::TextSetter> _endDate;

    std::shared_ptr<const game::model::Battle> _bossEvent;
    std::int64_t _battleId = 0;
    /// Whose fighters the server was last asked for, until they are told.
    std::int64_t _askedEvent = 0;
    std::function<void()> _onTimerEnded;
};

}  // namespace client
