#pragma once

#include <memory>
#include <vector>

#include "engine/core/Ref.h"

namespace engine {

class Clock;
class Engine;
class MotionPart;
class TweenRun;

/// Advances animators and tweens once per frame: first the `MotionPart` components, then the tweens.
class MotionStage {
public:
    explicit MotionStage(Engine& engine);
    ~MotionStage();
    MotionStage(const MotionStage&) = delete;
    MotionStage& operator=(const MotionStage&) = delete;

    void Add(MotionPart& part);
    void Add(std::shared_ptr<TweenRun> tween);
    /// Kills the playing tweens and sequences of `target`. Tweens inside another object's sequence continue.
    void KillTweens(const Object& target);

private:
    void MoveParts(const Clock& clock);
    void StepTweens(const Clock& clock);

    Engine& _engine;
    std::vector<Ref<MotionPart>> _parts;
    std::vector<std::shared_ptr<TweenRun>> _tweens;
};

}  // namespace engine
