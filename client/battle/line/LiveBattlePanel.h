#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/battle/line/BattleBasePanel.h"
#include "client/core/UpdateEvents.h"
#include "client/core/WaitingSign.h"
#include "client/hud/TimerWithThresholdsBehaviour.h"
#include "game/model/Events.h"

namespace game::model {
class Battle;
class BattleLog;
}  // namespace game::model

namespace client {

/// Base of the screens for battles that the server runs. They follow their line while they are open, and hold
/// back what the own roll has changed until the dice have shown it.
class LiveBattlePanel : public BattleBasePanel,
                        public framework::Listens<ScoreUpdateExecute, game::model::BattleActionEventData,
                                                  game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<LiveBattlePanel>& d);

    void RequestRefreshedData() override;

    void OnEvent(const ScoreUpdateExecute& event) override;
    void OnEvent(const game::model::BattleActionEventData& event) override;
    void OnEvent(const game::model::BattleLog& battles) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// From now on the server's news arrive.
    virtual void OnFollowing() = 0;
    /// Fills the screen from the state tree. The battle may be missing there.
    virtual void ShowBattle() = 0;
    /// The screen is filled already.
    virtual void OnBattleChanged() = 0;
    /// Also who has scored, without the points that wait for the dice.
    virtual void ShowScores(const game::model::BattleData::Line& line) = 0;
    /// False for news that are shown already.
    virtual bool IsNews(const game::model::BattleData&) { return true; }
    virtual void OnFetched() { InitialSetup(); }
    /// Whoever only watches can't roll, and the server has to be told.
    virtual bool IsWatched() const { return false; }
    virtual bool IsObserver() const { return false; }
    virtual bool OwnsLine() const { return true; }

    /// Asks the server for the whole battle.
    void FetchBattle();
    void InitialSetup();
    void ShowFighters(std::int32_t teamWon);

    /// By how many percent the player's attacks are stronger now: in the battle's last part, on a mount, and
    /// by what else there is.
    void ShowAttackBonus(float otherBonus = 0);
    /// Counts down to the end, of which the last seconds aren't told.
    void StartTimer(std::int64_t end, std::function<void()> onEnd);
    void StopTimer();

    static bool IsItMyBattle(const game::model::Battle* battle);
    bool IsLineFinished() const;
    game::model::TeamScores LineScore() const;
    /// 0 while the line is on, and when nobody has won it.
    std::int32_t TeamWon() const;
    /// Own points that wait for the dice or are on their way to the score.
    std::int64_t UnshownScore() const { return DelayedScore() + _flyingScore; }

    /// As far as the last full set-up has found it.
    std::shared_ptr<game::model::Battle> _battle;
    bool _isItMyBattle = false;

private:
    void StartFollowing();
    /// Whether dice roll that the server has answered.
    bool IsResultDue() const;
    /// As they stand in the state tree. False as long as a side is missing there.
    bool DrawFighters(const game::model::BattleData::Line& news, bool initialSetup, std::int32_t teamWon);
    void UpdateBattleData(const game::model::BattleData& data, bool updateHeroes);
    /// The best first. The own roll moves nobody before its dice lie.
    Fighters Ranked(Fighters team) const;
    float SkirmishBonus() const;
    /// Also shows what the player rides.
    float ShowMountBonus();
    void HideTimerNearEnd() { _nearEndSwitch->SetState(true); }
    /// Nobody touches the screen while the dice roll by themselves.
    void SetNeverSleeps(bool neverSleeps);

    engine::Ref<TimerWithThresholdsBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _nearEndSwitch;
    engine::Ref<framework::MultiSwitch> _horseActiveSwitch;
    engine::Ref<AssetImageLoader> _horseIconLoader;
    engine::Ref<framework::MultiSwitch> _attackBonusSwitch;
    engine::Ref<framework::TextSetter> _attackBonusValue;
    /// For who comes to a line that isn't known yet.
    engine::Ref<WaitingSign> _waiting;

    bool _hasBattleData = false;
    /// The whole battle has come while dice rolled whose result the player hadn't seen.
    bool _isRefreshDue = false;
    std::int64_t _flyingScore = 0;
};

}  // namespace client
