#pragma once

#include <cstdint>
#include <functional>

#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace framework {

/// Such as 3d 4h, 76:00:12 or 3d 4:00:12.
enum class GenericTimerType { Formatted = 0, Stopwatch = 1, StopwatchWithDays = 2 };

/// Counts down to a moment, second by second of real time, also while it is hidden.
class GenericTimerBehaviour : public engine::Component {
public:
    static void Describe(engine::Descriptor<GenericTimerBehaviour>& d);

    /// Both times in seconds. The action is called once when the time is up, and not at all when it was up
    /// before, except by a timer that goes on below zero: that calls it at once. Ignored, with a warning,
    /// from the eleventh call in one frame on.
    virtual void SetTimer(std::function<std::int64_t()> currentTimestamp, std::int64_t endTimestamp,
                          std::function<void()> timerEndedAction);
    /// The action is dropped.
    void StopAndHideTimer();
    /// Ends it now, with its action, which may set it again.
    void OnTimerEnded();

protected:
    /// Never below 0 unless the timer goes on there.
    std::int64_t GetSecondsLeft() const;
    /// For those who react to the time that is left.
    virtual void OnTick(std::int64_t /*secondsLeft*/) {}

    void Awake() override;
    void OnEnable() override;

private:
    static constexpr int MAX_SET_FOR_SAME_FRAME = 10;

    bool IsSetTooOften();
    void RestartTicks();
    static engine::Routine RunTicks(engine::Ref<GenericTimerBehaviour> timer, int round);
    /// False when it was the last one.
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
    /// Whoever ticks for an earlier round stops.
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
