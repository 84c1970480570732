#pragma once

#include <cstdint>
#include <functional>

#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace framework {

/// How the remaining time is written: 3d 4h, 76:00:12 or 3d 4:00:12.
enum class GenericTimerType { Formatted = 0, Stopwatch = 1, StopwatchWithDays = 2 };

/// Counts down to a point in time. Updates once a second of real time, even while it is hidden.
class GenericTimerBehaviour : public engine::Component {
public:
    static void Describe(engine::Descriptor<GenericTimerBehaviour>& d);

    /// Starts the countdown. Both times are in seconds. `timerEndedAction` is called once when the time is
    /// up. If the time is already up, only timers that continue below zero call the action. After ten calls
    /// of `SetTimer` in one frame, further ones are ignored with a warning.
    virtual void SetTimer(std::function<std::int64_t()> currentTimestamp, std::int64_t endTimestamp,
                          std::function<void()> timerEndedAction);
    /// Stops without calling `timerEndedAction`.
    void StopAndHideTimer();
    /// Ends the countdown now and calls its action, which may set the timer again.
    void OnTimerEnded();

protected:
    /// Never negative, unless the timer may continue below zero.
    std::int64_t GetSecondsLeft() const;
    /// For derived classes that react to the remaining time. Called when the countdown starts, and then once
    /// a second.
    virtual void OnTick(std::int64_t /*secondsLeft*/) {}

    void Awake() override;
    void OnEnable() override;

private:
    static constexpr int MAX_SET_FOR_SAME_FRAME = 10;

    bool IsSetTooOften();
    void RestartTicks();
    static engine::Routine RunTicks(engine::Ref<GenericTimerBehaviour> timer, int round);
    /// Returns false if this was the last tick.
    bool Tick();
    void CallTimerEndedAction();

    std::string TimeText() const;
    void ShowTime(const std::string& text);

    engine::Ref<MultiSwitch> _timerLabelMultiSwitch;
    engine::Ref<engine::Label> _timerText;
    engine::Ref<TextSetter> _timerTextSetter;
    bool _canBeNegative = false;
    GenericTimerType _timerType = GenericTimerType::Formatted;

    bool _wasSet = false;
    std::int64_t _endTimestamp = 0;
    std::function<void()> _timerEndedAction;
    std::function<std::int64_t()> _currentTimestamp;
    /// Changes with each start and stop, so that the ticks of an earlier countdown end.
    int _round = 0;
    int _timerSetFrame = -1;
    int _setOnSameFrameCounter = 0;
};

}  // namespace framework

template <>
struct engine::EnumNames<framework::GenericTimerType> {
    using Type = framework::GenericTimerType;
    static constexpr std::pair<std::string_view, Type> VALUES[] = {
        {"formatted", Type::Formatted},
        {"stopwatch", Type::Stopwatch},
        {"stopwatchWithDays", Type::StopwatchWithDays}};
};
