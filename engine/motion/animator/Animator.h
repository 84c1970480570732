#pragma once

#include <string_view>
#include <vector>

#include "engine/motion/MotionPart.h"
#include "engine/motion/animator/AnimatorController.h"
#include "engine/motion/animator/NameHash.h"

namespace engine {

/// Plays the clips of a controller on its node and what is below it, as its parameters say.
///
/// A property belongs to the animator from the moment at which a clip that changes it begins, and goes back
/// to the value found then once no playing clip changes it. Each event of a clip is called once when its time
/// is reached, with everything shown as it is at that time, however long the frame.
///
/// When its node is deactivated it forgets its state and its parameters, and begins anew at the next
/// activation. Disabling only the component freezes it.
class Animator : public MotionPart {
public:
    static void Describe(Descriptor<Animator>& d);

    const AnimatorControllerPtr& Controller() const { return _controller; }
    /// Begins anew with another one, without its former parameters.
    void SetController(AnimatorControllerPtr controller);

    /// Whether it has a controller and an active node. While it isn't, all calls below have no effect.
    bool IsInitialized() const;

    void SetBool(NameHash parameter, bool value) { SetParameter(parameter, value ? 1 : 0); }
    void SetInt(NameHash parameter, int value) { SetParameter(parameter, value); }
    /// Stays set until a transition uses it.
    void SetTrigger(NameHash parameter) { SetParameter(parameter, 1); }
    void ResetTrigger(NameHash parameter) { SetParameter(parameter, 0); }

    /// No name when there is no such layer.
    NameHash CurrentState(std::string_view layer = "Base Layer");

    /// Puts everything back, looks for the nodes and components again and begins anew.
    void Rebind();
    /// Goes on by this time at once, besides what each frame adds.
    void Advance(float seconds);

private:
    using State = AnimatorController::State;
    using Transition = AnimatorController::Transition;

    /// A layer's present state.
    struct Layer {
        std::size_t state = 0;
        float time = 0;
        std::size_t nextEvent = 0;
    };

    /// A property as far as this animator has it.
    struct Slot {
        Ref<Object> target;
        /// Playing tracks that change it.
        int users = 0;
        bool isHeld = false;
        Property::Value rest;
        Property::Value value;
        /// While one clip fades into the next.
        Property::Value from;
        float fade = 0;
        float fadeLeft = 0;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { Release(); }
    void Move(float seconds) override { Advance(seconds); }

    /// Begins where that hasn't happened yet; other components may ask before this one is enabled.
    bool Prepare();
    /// Gives everything back as it was found.
    void Release();
    void SetParameter(NameHash parameter, double value);

    const State& StateOf(std::size_t layer) const;
    /// False when no layer had a reason.
    bool SwitchStates();
    const Transition* FindTransition(std::size_t layer) const;
    bool IsDue(const Transition& transition, std::size_t layer) const;
    bool DoConditionsHold(const Transition& transition) const;
    void Enter(std::size_t layer, std::size_t state, float fade);
    void Hold(std::size_t slot);

    void BeginRounds();
    /// The time until the next thing that must happen at its exact moment, up to a limit.
    float NextMoment(float limit) const;
    /// False when this play was ended by one of them.
    bool CallEvents();
    /// The same for what the changed properties cause.
    bool Show();
    void ShowSlot(std::size_t slot);

    AnimatorControllerPtr _controller;
    /// Counts beginnings and ends.
    int _play = 0;
    bool _isReady = false;
    std::vector<double> _parameters;
    std::vector<Layer> _layers;
    std::vector<Slot> _slots;
};

}  // namespace engine
