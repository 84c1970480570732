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

/// Base of the screens for battles that the server runs. They receive the updates of their line while they
/// are open, and normally hold back what the player's roll has changed until its result has been presented.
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

    /// Called when the screen has started to receive updates from the server.
    virtual void OnFollowing() = 0;
    /// Fills the screen from the state tree, which may not contain the battle.
    virtual void ShowBattle() = 0;
    /// Called when any battle may have changed. Until `_hasBattleData` is set, `ShowBattle` is called
    /// instead.
    virtual void OnBattleChanged() = 0;
    /// Shows how the line has changed, without the points that are held back.
    virtual void ShowScores(const game::model::BattleData::Line& line) = 0;
    /// Returns false for updates that the screen can ignore, because the score that it reads from the state
    /// tree includes them.
    virtual bool AcceptUpdate(const game::model::BattleData&) { return true; }
    virtual void OnFetched() { InitialSetup(); }
    /// Whether the screen was opened only to watch. Then it has no dice.
    virtual bool IsWatched() const { return false; }
    /// Whether to register as an observer, which is only needed for battles between other guilds.
    virtual bool IsObserver() const { return false; }
    virtual bool OwnsLine() const { return true; }

    /// Requests the whole battle from the server.
    void FetchBattle();
    void InitialSetup();
    void ShowFighters(std::int32_t teamWon);

    /// Shows the player's current attack bonus in percent: the sum of the battle's bonus, the mount's bonus
    /// and `otherBonus`. When the battle's bonus rises, clears the last roll's result, which would cover it.
    void ShowAttackBonus(float otherBonus = 0);
    /// Counts down to `end`, but hides the last seconds.
    void StartTimer(std::int64_t end, std::function<void()> onEnd);
    void StopTimer();

    static bool IsItMyBattle(const game::model::Battle* battle);
    /// True as soon as the timer has run out, even for boss events, whose rules count one more second.
    bool IsLineFinished() const;
    game::model::TeamScores LineScore() const;
    /// Returns 0 if the line isn't over yet or has ended in a draw. Also returns 0 while the points that
    /// decide the line are held back, so that the heroes don't react before the dice.
    std::int32_t TeamWon() const;
    /// `DelayedScore`, and the points that are still flying to their place on the screen.
    std::int64_t UnshownScore() const { return DelayedScore() + _flyingScore; }

    /// The battle as the last full setup found it. May be null.
    std::shared_ptr<game::model::Battle> _battle;
    bool _isItMyBattle = false;

private:
    void StartFollowing();
    /// Shows the fighters as they are in the state tree. Returns false if a side is still missing there.
    bool DrawFighters(const game::model::BattleData::Line& news, bool initialSetup, std::int32_t teamWon);
    void UpdateBattleData(const game::model::BattleData& data, bool updateHeroes);
    /// Sorts the team by rank, without the player's points that are held back.
    Fighters Ranked(Fighters team) const;
    float SkirmishBonus() const;
    /// Shows the player's mount if it strengthens attacks. Returns its bonus in percent.
    float ShowMountBonus();
    void HideTimerNearEnd() { _nearEndSwitch->SetState(true); }
    /// Sets whether the device's screen stays on. By default, it would turn off while the dice roll
    /// automatically, because the player doesn't touch it then.
    void KeepScreenOn(bool keepsOn);

    engine::Ref<TimerWithThresholdsBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _nearEndSwitch;
    engine::Ref<framework::MultiSwitch> _horseActiveSwitch;
    engine::Ref<AssetImageLoader> _horseIconLoader;
    engine::Ref<framework::MultiSwitch> _attackBonusSwitch;
    engine::Ref<framework::TextSetter> _attackBonusValue;
    /// Shown while the battle is loading, unless `_hasBattleData` is set.
    engine::Ref<WaitingSign> _waiting;

    /// Whether the line's fighters have been shown, with at least one on each side. Boss events have only one
    /// side. Reset when the screen opens, and by a reload unless `_dataUpdate` is still waiting.
    bool _hasBattleData = false;
    /// Whether a request for the whole battle was finished while `_dataUpdate` was waiting. The screen is
    /// refreshed after the roll's points have been shown.
    bool _isRefreshDue = false;
    std::int64_t _flyingScore = 0;
    /// The battle's own part of the attack bonus, as it was last shown.
    float _skirmishBonus = 0;
};

}  // namespace client
