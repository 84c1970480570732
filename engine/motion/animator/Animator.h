#pragma once

#include <string_view>
#include <vector>

#include "engine/motion/MotionPart.h"
#include "engine/motion/animator/AnimatorController.h"
#include "engine/motion/animator/NameHash.h"

namespace engine {

/// Plays the clips of an `AnimatorController` on its node and the nodes below. By setting parameters, the
/// game controls which clips play.
///
/// The animator controls a property while it is in a state whose clip changes the property, even after the
/// end of the clip. Afterwards, it restores the value that the property had before. Each event of a clip is
/// called once per loop, when its time is reached. Even in a long frame, all animated properties then have
/// their values for exactly that time.
///
/// When its node is deactivated, the animator loses its state and parameters, and it starts from the
/// beginning when the node is active again. Disabling only the component freezes the animation. A frozen
/// animator keeps its state even if its node is deactivated.
class Animator : public MotionPart {
public:
    static void Describe(Descriptor<Animator>& d);

    const AnimatorControllerPtr& Controller() const { return _controller; }
    /// Switches to another controller and starts it from the beginning, with its own initial parameters.
    void SetController(AnimatorControllerPtr controller);

    /// Whether the animator has a controller and its node is active. Otherwise parameters can't be set, and
    /// the animation doesn't advance.
    bool IsInitialized() const;

    void SetBool(NameHash parameter, bool value) { SetParameter(parameter, value ? 1 : 0); }
    void SetInt(NameHash parameter, int value) { SetParameter(parameter, value); }
    /// The trigger stays set until a transition uses it or it is reset.
    void SetTrigger(NameHash parameter) { SetParameter(parameter, 1); }
    void ResetTrigger(NameHash parameter) { SetParameter(parameter, 0); }

    /// Returns `NameHash()` if there is no such layer or the animator isn't initialised.
    NameHash CurrentState(std::string_view layer = "Base Layer");

    /// Restores all changed properties, looks up the nodes and components again and starts from the
    /// beginning.
    void Rebind();
    /// Advances the animation immediately, in addition to the time that passes in each frame.
    void Advance(float seconds);

private:
    using State = AnimatorController::State;
    using Transition = AnimatorController::Transition;

    /// The state that a layer is in, and how far it has played.
    struct Layer {
        std::size_t state = 0;
        float time = 0;
        std::size_t nextEvent = 0;
    };

    /// A property that clips change. It belongs to the controller's slot with the same index.
    struct Slot {
        Ref<Object> target;
        /// How many of the playing tracks change the property.
        int users = 0;
        bool isHeld = false;
        Property::Value rest;
        Property::Value value;
        /// The value at the start of the fade from one clip to the next.
        Property::Value from;
        float fade = 0;
        float fadeLeft = 0;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { Release(); }
    void Move(float seconds) override { Advance(seconds); }

    /// Starts the animation if it hasn't started yet. Most public functions call this first, because other
    /// components may use the animator before it is enabled. Returns whether the animator is initialised.
    bool Prepare();
    /// Stops the animation and restores all changed properties.
    void Release();
    void SetParameter(NameHash parameter, double value);

    const State& StateOf(std::size_t layer) const;
    /// Makes the transitions that are due. Returns whether there were any.
    bool SwitchStates();
    const Transition* FindTransition(std::size_t layer) const;
    bool IsDue(const Transition& transition, std::size_t layer) const;
    bool DoConditionsHold(const Transition& transition) const;
    void Enter(std::size_t layer, std::size_t state, float fade);
    void Hold(std::size_t slot);

    void RestartFinishedLoops();
    /// Returns the time until the next event, transition or end of a loop, but at most `limit`.
    float TimeToNextStop(float limit) const;
    /// Calls the events that are due. Returns false if this has stopped or restarted the animation.
    bool CallEvents();
    /// Sets the animated properties. Returns false if this has stopped or restarted the animation.
    bool Show();
    void ShowSlot(std::size_t slot);

    AnimatorControllerPtr _controller;
    /// Incremented whenever the animation starts or stops. `CallEvents` and `Show` compare it to notice that
    /// an event or a setter has caused this.
    int _playId = 0;
    bool _isReady = false;
    std::vector<double> _parameters;
    std::vector<Layer> _layers;
    std::vector<Slot> _slots;
};

}  // namespace engine
