#pragma once

#include "client/battle/PlayButton.h"
#include "client/battle/line/AttackPointsTooltip.h"
#include "client/battle/line/ScoringUsers.h"
#include "client/core/BattleSceneEvents.h"
#include "client/core/GamePanel.h"
#include "client/hud/StatsAnimator.h"
#include "engine/stage/Camera.h"
#include "framework/core/Bind.h"

namespace client {

/// Base of the screens on which players fight, also of those whose battle the client makes up: the dice, what
/// the battle scene is told, and the own points that wait until the dice have shown them.
class BattleBasePanel : public GamePanel {
public:
    using Fighters = BattleHeroesEventData::Team;

    static void Describe(engine::Descriptor<BattleBasePanel>& d);

    std::int64_t BattleId() const { return _battleId; }
    std::int32_t LineIndex() const { return _lineIndex; }
    StatsAnimator& ScoreAnimator() const { return *_scoreAnimator; }

    void ChangeVisibility(bool visible) override;
    /// A new level doesn't come before the dice have told of it.
    bool IsAwaited() const override { return _playButton->IsRolling(); }

    /// The fighters are those who may have scored just now.
    virtual void UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                             const Fighters& team2Fighters);
    /// The part of the own side's score that isn't shown yet.
    std::int64_t DelayedScore() const;

protected:
    /// What the screen shows, and where its dice count. 0 stands for no battle.
    void ChooseLine(std::int64_t battleId, std::int32_t lineIndex);
    /// `teamWon` is 0 as long as none has.
    void UpdateHeroes(bool isMyBattle, Fighters team1, Fighters team2, bool initialSetup,
                      std::int32_t teamWon) const;
    static void ScheduleHeroAttack(std::int64_t attackerId, std::int64_t opponentId);
    /// Does nothing once the screen has been left, even when it is open again.
    template <class F>
    auto InThisOpening(F call) {
        return framework::Bind(this, [this, call, opening = _opening] {
            if (opening == _opening) call();
        });
    }
    void OnDisable() override { ++_opening; }

    std::int64_t _battleId = 0;
    std::int32_t _lineIndex = 0;
    /// What the player's own roll has changed, held back until the dice have shown it.
    std::shared_ptr<const game::model::BattleData> _dataUpdate;

    engine::Ref<PlayButton> _playButton;
    engine::Ref<framework::MultiSwitch> _playButtonSwitch;
    engine::Ref<framework::MultiSwitch> _dicesSwitch;
    engine::Ref<AttackPointsTooltip> _attackPoints;

private:
    /// The player's hero stands in the battle before it has scored.
    static void AddOurFighter(Fighters& team);
    engine::Ref<ScoringUsers> _scoringUsers;
    engine::Ref<StatsAnimator> _scoreAnimator;
    std::vector<engine::Ref<engine::Camera>> _cameras;
    int _opening = 0;
};

}  // namespace client
