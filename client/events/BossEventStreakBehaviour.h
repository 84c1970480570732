#pragma once

#include "engine/canvas/Image.h"
#include "engine/core/Routine.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/DynamicProgressBar.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// Shows the player's streak in a boss event: how much stronger the attacks have become, and how long this
/// lasts.
class BossEventStreakBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BossEventStreakBehaviour>& d);

    void Setup(std::int64_t battleId, std::function<void()> onStreakExpired);
    /// Sets the timer's bar to the time that is left.
    void UpdateStreak(std::int64_t expiredTs, bool animate);

private:
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::TextSetter> _value;
    engine::Ref<framework::DynamicProgressBar> _progressBar;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<engine::Image> _timerBar;
    engine::Ref<engine::Animator> _animator;

    engine::RoutineHandle _updates;
};

}  // namespace client
