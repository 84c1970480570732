#pragma once

#include <functional>
#include <memory>
#include <optional>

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
    bool IsRolling() const;
    /// Clears the last roll's result, as a new roll does. Does nothing while a roll is in progress.
    void ClearResult();
    RollMultiplier& Multiplier() const { return *_multiplier; }

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;

    void OnEvent(const game::model::BattleMove& move) override;
    void OnEvent(const game::model::Player& player) override;
    void OnEvent(const ShowRollResultEventData& event) override;
    void OnEvent(const DiceAnimationFinishedEventData& event) override;

protected:
    PlayButton();

    void OnEnable() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;

    virtual bool CanPlay() = 0;
    /// Starts a roll if possible. Returns whether one has started.
    virtual bool Run() = 0;

    /// Calls `send` to send the request, and returns false if that wasn't possible. `onResponse` is called
    /// when the result has arrived or the roll has failed, even if the player has left by then.
    bool SendRoll(const std::function<bool(game::ResultCallback onFinish)>& send,
                  game::ResultCallback onResponse = {});
    /// Throws the dice for the roll that has just been sent. Otherwise, they rest until the result arrives.
    void ThrowDice();
    void SetAutoMode(bool isAuto);

    /// Whether the latest roll brings a new level that its result doesn't mention.
    virtual bool BringsLevelUp() const { return false; }
    /// Returns how many seconds the player sees the result before the popup for a new level opens.
    virtual float LevelUpDelay() const { return 0; }

    framework::VorlithButton& Button() const { return *_button; }
    bool CanRun() const { return _canRun; }
    const std::optional<std::int64_t>& BattleId() const { return _battleId; }
    const std::optional<std::int32_t>& LineNo() const { return _lineNo; }

private:
    struct PendingRoll;

    /// Allows the next roll when the panels that this one has opened are closed.
    static engine::Routine WaitForPanels(engine::Ref<PlayButton> button, bool wasAutoMode);

    void OnResponse(const std::shared_ptr<PendingRoll>& roll, bool success);
    void OnRollError();
    /// Whether `move` is the result of this button's latest roll. When a screen replaces another one, the new
    /// screen's button is also notified that the old screen's dice have finished.
    bool IsLatest(const RolledMove& move) const;
    /// Rolls, or ends automatic rolling if another panel completely covers the screen: the player wouldn't
    /// see what the energy is spent on.
    void RunAutomatically();

    /// Announces the roll's result, unless this has already been done as often as necessary.
    void Announce(PendingRoll& roll);
    /// Makes all remaining announcements of the latest roll at once.
    void AnnounceRest();
    /// Announces a result that the dice can't show any more, but only if it has brought a gift or a new
    /// level.
    void AnnounceUnseen(PendingRoll& roll) const;

    engine::Ref<RollMultiplier> _multiplier;
    engine::Ref<framework::VorlithButton> _button;
    engine::Ref<framework::MultiSwitch> _autoModeSwitch;
    /// How long the button has to be held to start automatic rolling. 0 turns this off.
    float _holdDelaySec = 0.5f;
    /// The pause before the next automatic roll, in which the player sees the result. Left out after three
    /// equal dice, which celebrate first.
    float _autoRunDelaySec = 0.7f;
    /// Raised with the result of a roll, and with null to clear the last result.
    engine::Event<const RollResultEventData*> _rollResultEvent;

    std::optional<std::int64_t> _battleId;
    std::optional<std::int32_t> _lineNo;
    /// The roll whose result these dice show, or will show when it arrives.
    std::shared_ptr<PendingRoll> _roll;
    bool _canRun = true;
    bool _isAutoMode = false;
    engine::RoutineHandle _autoModeRoutine;
    engine::RoutineHandle _delayedRun;
};

}  // namespace client
