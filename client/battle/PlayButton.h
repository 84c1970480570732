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

/// The button that rolls the dice: a tap rolls once, and holding the button starts automatic rolling, except
/// in trainings. Each subclass sends its own request.
///
/// The top bar and the battle screen hold back what a roll has brought until the dice have shown it; the
/// button then announces the result. If a roll opens panels, such as that for gifts, the next roll has to
/// wait until nothing covers the screen any more.
class PlayButton : public engine::Component,
                   public engine::IPointerDown,
                   public engine::IPointerUp,
                   public framework::Listens<game::model::BattleMove, game::model::Player,
                                             ShowRollResultEventData, DiceAnimationFinishedEventData> {
public:
    static void Describe(engine::Descriptor<PlayButton>& d);

    /// Sets the battle and the line to which the next rolls add points.
    void Setup(std::optional<std::int64_t> battleId, std::optional<std::int32_t> lineNo);
    bool IsAutoMode() const { return _isAutoMode; }
    /// Whether a roll is in progress. It ends when it fails, or when its whole result has been announced.
    /// Screens may only hold back what a roll has changed while this is true: otherwise, the changes might
    /// never be released.
    bool IsRolling() const { return _progress != Progress::None || _held || HasMoreToAnnounce(); }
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
    /// Starts a roll if possible. Returns whether one has started.
    virtual bool Run() = 0;

    /// Call this when the request has been sent.
    void BeginRoll();
    void OnRollSuccess();
    /// Returns the callback for the request. It calls `onSuccess`, or `OnRollError` if the roll is refused or
    /// lost, or lacks the expected result.
    game::ResultCallback AwaitRoll(std::function<void()> onSuccess);
    virtual void OnRollError();
    void SetAutoMode(bool isAuto);

    /// Called for an accepted roll whose result never reaches this screen's dice, usually because the screen
    /// has closed.
    virtual void OnRollMissed() { AnnounceUnseenResult(); }

    /// Returns whether the roll also brings a new level.
    virtual bool BringsLevelUp(const RollResultEventData& result) const {
        return result.wasLevelUp || result.updateNumber == _updateWithLevel;
    }
    /// Returns how many seconds the player sees the result before the popup for a new level opens.
    virtual float LevelUpDelay() const { return 0; }

    bool CanRun() const { return _canRun; }
    const std::optional<std::int64_t>& BattleId() const { return _battleId; }
    const std::optional<std::int32_t>& LineNo() const { return _lineNo; }

private:
    /// The progress of the player's roll. `Accepted` means that the result is in the state tree. The button
    /// is notified of the result in the next frame at the latest.
    enum class Progress { None, Requested, Accepted, HasResult };

    static engine::Routine WatchHolding(engine::Ref<PlayButton> button);
    static engine::Routine RunLater(engine::Ref<PlayButton> button);

    /// Returns whether `move` is a different roll from this button's latest. When a screen replaces another
    /// one, the new screen's button is also notified that the old screen's dice have finished.
    bool IsOtherRoll(const RolledMove& move) const;
    /// Whether another panel completely covers this button's screen.
    bool IsHidden() const;
    bool OpensPanel(const RollResultEventData& result) const;
    bool HasMoreToAnnounce() const { return !_unannouncedResults.empty() || _duePopups > 0; }
    /// Announces the result, unless this has already been done.
    void Announce(RolledMove result);
    void RiseRollResultEvent(const RolledMove& result);
    void AnnounceUnseenResult();

    void Resume();

    engine::Ref<RollMultiplier> _multiplier;
    engine::Ref<framework::VorlithButton> _button;
    engine::Ref<framework::MultiSwitch> _autoModeSwitch;
    /// How long the button has to be held to start automatic rolling. 0 turns this off.
    float _holdDelaySec = 0.5f;
    /// The pause before the next automatic roll, in which the player sees the result. Left out after three
    /// equal dice, which celebrate first.
    float _autoRunDelaySec = 0.7f;
    /// Raised with the result of a roll, and with null when a roll begins.
    engine::Event<const RollResultEventData*> _rollResultEvent;

    std::optional<std::int64_t> _battleId;
    std::optional<std::int32_t> _lineNo;
    Progress _progress = Progress::None;
    /// The update number of the latest roll whose result this button has received.
    std::int32_t _updateNumber = 0;
    /// The update number of the last roll whose new level arrived in a different update.
    std::int32_t _updateWithLevel = 0;
    bool _canRun = true;
    bool _holdsBackStats = false;
    /// The update number that the player's data had when the roll began. The next update of this data may
    /// reveal what the roll brings, so it is held back. Empty once that update has arrived.
    std::optional<std::int32_t> _playerUpdate;
    /// Changes that wait until the dice have shown the result.
    HeldValues _held;

    bool _isHolding = false;
    bool _isAutoMode = false;
    engine::RoutineHandle _autoModeRoutine;
    engine::RoutineHandle _delayedRun;

    /// Whether the last roll opens panels, so that the next one has to wait until this button's screen has
    /// been on top for a few frames.
    bool _isWaitingForPanels = false;
    int _framesOnTop = 0;
    bool _wasAutoModeActive = false;
    /// Results that the dice have shown but that haven't been announced yet. The next roll announces them at
    /// once.
    std::vector<RolledMove> _unannouncedResults;
    /// How often the latest result will still be announced: critical attacks are announced twice, and only
    /// the second time opens their panel.
    int _announcementsLeft = 0;
    /// How many popups for new levels will still open after results that have been announced.
    int _duePopups = 0;
};

}  // namespace client
