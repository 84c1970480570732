#pragma once

#include <optional>
#include <vector>

#include "client/battle/RollMultiplier.h"
#include "client/core/DiceEvents.h"
#include "engine/data/Event.h"
#include "framework/ui/VorlithButton.h"
#include "game/actions/Actions.h"

namespace game::model {
class BattleMove;
class Player;
}  // namespace game::model

namespace client {

/// The button that rolls the dice: once at a tap, and by itself again and again once it has been held. Each
/// variant asks the server in its own way.
///
/// It has the top bar hold back what a roll brought, and says what that was when the dice have shown it. A
/// roll that opens panels, such as a gift's, is over when nothing lies over the screen any more.
class PlayButton : public engine::Component,
                   public engine::IPointerDown,
                   public engine::IPointerUp,
                   public framework::Listens<game::model::BattleMove, game::model::Player,
                                             ShowRollResultEventData, DiceAnimationFinishedEventData> {
public:
    static void Describe(engine::Descriptor<PlayButton>& d);

    /// Where the next rolls count.
    void Setup(std::optional<std::int64_t> battleId, std::optional<std::int32_t> lineNo);
    bool IsAutoMode() const { return _isAutoMode; }
    /// From the tap until all of the result has been told. Only then somebody will release what it brings.
    bool IsRolling() const { return _progress != Progress::None || _held || HasMoreToTell(); }
    RollMultiplier& Multiplier() const { return *_multiplier; }

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;

    void OnEvent(const game::model::BattleMove& move) override;
    void OnEvent(const game::model::Player& player) override;
    void OnEvent(const ShowRollResultEventData& event) override;
    void OnEvent(const DiceAnimationFinishedEventData& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void OnApplicationPause(bool isPaused) override;

    virtual bool CanPlay() = 0;
    /// Answers whether a roll was started.
    virtual bool Run() = 0;

    /// When the request has gone out.
    void BeginRoll();
    void OnRollSuccess();
    /// For the request: a roll ends with `OnRollError` when it is refused, or when its answer is lost.
    game::ResultCallback AwaitRoll(std::function<void()> onSuccess);
    virtual void OnRollError();
    void SetAutoMode(bool isAuto);

    /// The screen has closed, and its dice will never show the result.
    virtual void OnRollMissed() { TellUnseenResult(); }

    /// Whether the result comes with a new level.
    virtual bool BringsLevelUp(const RollResultEventData& result) const {
        return result.wasLevelUp || result.updateNumber == _updateWithLevel;
    }
    /// Seconds in which the player looks at the result before the popup tells of that.
    virtual float LevelUpDelay() const { return 0; }

    bool CanRun() const { return _canRun; }
    const std::optional<std::int64_t>& BattleId() const { return _battleId; }
    const std::optional<std::int32_t>& LineNo() const { return _lineNo; }

private:
    /// How far the own roll has come. The result follows the server's consent a frame later.
    enum class Progress { None, Asked, Agreed, Answered };

    static engine::Routine WatchHolding(engine::Ref<PlayButton> button);
    static engine::Routine RunLater(engine::Ref<PlayButton> button);

    /// Another screen's dice end their roll when this one takes its place.
    bool IsForeign(const RolledMove& move) const;
    bool OpensPanel(const RollResultEventData& result) const;
    bool HasMoreToTell() const { return !_untoldResults.empty() || _duePopups > 0; }
    /// Unless that has happened already.
    void Tell(RolledMove result);
    void RiseRollResultEvent(const RolledMove& result);
    void TellUnseenResult();

    void Resume();

    engine::Ref<RollMultiplier> _multiplier;
    engine::Ref<framework::VorlithButton> _button;
    engine::Ref<framework::MultiSwitch> _autoModeSwitch;
    /// Held so long it begins to roll by itself; never at 0.
    float _holdDelaySec = 0.5f;
    /// Before the next automatic roll, for looking at a result.
    float _autoRunDelaySec = 0.7f;
    /// With null when a roll begins.
    engine::Event<const RollResultEventData*> _rollResultEvent;

    std::optional<std::int64_t> _battleId;
    std::optional<std::int32_t> _lineNo;
    Progress _progress = Progress::None;
    /// Of the last roll that was answered while the button was there.
    std::int32_t _updateNumber = 0;
    /// Of the last roll whose new level came in another update.
    std::int32_t _updateWithLevel = 0;
    bool _canRun = true;
    bool _sendStatsUpdateDelay = false;
    /// The last news of the player before the roll, until the next ones: these may tell what it brings.
    std::optional<std::int32_t> _playerUpdate;
    /// What the dice have yet to show.
    HeldValues _held;

    bool _isHolding = false;
    bool _isAutoMode = false;
    engine::RoutineHandle _autoModeRoutine;
    engine::RoutineHandle _delayedRun;

    /// After a roll that opens a panel: until the button's own screen is on top again, and stays there.
    bool _isWaitingForPanels = false;
    int _framesOnTop = 0;
    bool _wasAutoModeActive = false;
    /// What the dice have shown just now. A next roll doesn't wait for it, but has it told at once.
    std::vector<RolledMove> _untoldResults;
    /// For a new level, after results that have been told.
    int _duePopups = 0;
};

}  // namespace client
