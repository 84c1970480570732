/*
 * Plays the states of a controller on nodes found from the animator's own. Each layer runs one
 * state, whose tracks write into slots; a slot stands for a property of a node, keeps its value
 * without animation and fades between states. `Advance` cuts the given time into steps that end at
 * loop ends, exits and events, switches states between them, and finally lets `Show` compute and
 * write the slots. Events and property setters can release or rebuild all this data, so `_playId`
 * changes with each build and release, and running loops stop when it differs.
 */
#include "engine/motion/animator/Animator.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/motion/Mix.h"

namespace engine {

namespace {

/// Times that differ by less than this count as equal. In seconds.
constexpr float TIME_TOLERANCE = 1e-4f;

/// The limit for state changes in a row without any time in between. It prevents endless loops.
constexpr int MAX_SWITCHES = 16;

bool Compare(double a, AnimatorController::Comparison comparison, double b) {
    using enum AnimatorController::Comparison;
    switch (comparison) {
        case Equal:
            return a == b;
        case NotEqual:
            return a != b;
        case Less:
            return a < b;
        case LessOrEqual:
            return a <= b;
        case Greater:
            return a > b;
        case GreaterOrEqual:
            return a >= b;
    }
    // Reached only with a value outside the enum, which counts as a condition that doesn't hold.
    return false;
}

}  // namespace

void Animator::Describe(Descriptor<Animator>& d) {
    d.Property("controller", &Animator::Controller, &Animator::SetController);
    d.Field("realTime", &Animator::_isRealTime);
    d.Methods<&Animator::SetTrigger>();
}

void Animator::SetController(AnimatorControllerPtr controller) {
    if (_controller == controller) return;
    // Must come before the assignment, because `Release` needs the old controller's slots to put
    // the rest values back.
    Release();
    _controller = std::move(controller);
    Prepare();
}

bool Animator::IsInitialized() const {
    return _controller && !IsDestroyed() && Owner().IsActive();
}

// An empty hash means that the animator can't play now or has no such layer. Asking can start the
// playback, because `Prepare` builds it when needed.
NameHash Animator::CurrentState(std::string_view layer) {
    if (!Prepare()) return {};
    const auto& layers = _controller->Layers();
    const auto found = std::ranges::find(layers, layer, &AnimatorController::Layer::name);
    return found == layers.end() ? NameHash() : StateOf(static_cast<std::size_t>(found - layers.begin())).id;
}

// Starts over: parameters return to the controller's values, layers to their initial state, and
// nodes are searched for again.
void Animator::Rebind() {
    Release();
    Prepare();
}

void Animator::Advance(float seconds) {
    if (!Prepare()) return;
    // Kept alive here, because an event may replace `_controller`.
    const AnimatorControllerPtr controller = _controller;
    int switches = 0;
    // With a looping state of 1 s at time 0.9 and 0.25 s to go, the first step is 0.1 and ends at
    // the loop's end. The next pass checks the transitions there, restarts the loop and steps the
    // remaining 0.15. The loop goes on after a switch even without time left, so that several
    // switches can follow each other in one call.
    for (float left = std::max(seconds, 0.0f);;) {
        const bool hasSwitched = switches < MAX_SWITCHES && SwitchStates();
        float step = 0;
        if (hasSwitched) {
            ++switches;
        } else if (left > 0) {
            RestartFinishedLoops();
            step = TimeToNextStop(left);
            if (step > 0) switches = 0;
        }
        left -= step;
        for (Layer& layer : _layers) layer.time += step;
        for (Slot& slot : _slots) slot.fadeLeft -= step;
        // Also runs after a switch, with a step of 0, so that events at the start of the entered
        // state are called. On false, the layers and slots used here may be gone.
        if (!CallEvents()) return;
        if (left <= 0 && !hasSwitched) break;
    }
    Show();
}

void Animator::OnEnable() {
    MotionPart::OnEnable();
    Prepare();
}

void Animator::OnDisable() {
    // Disabling only the component keeps its state and the pose on the nodes. If the node is
    // inactive, the rest values return and the next `Prepare` starts anew.
    if (!Owner().IsActive()) Release();
}

bool Animator::Prepare() {
    if (!IsInitialized()) return false;
    if (_isReady) return true;
    // Set before the work, so that a setter reached through `Show` can use the animator without
    // building it a second time.
    _isReady = true;
    ++_playId;
    for (const auto& parameter : _controller->Parameters()) _parameters.push_back(parameter.value);
    for (const auto& slot : _controller->Slots()) {
        Node* const node = Owner().Find(slot.node);
        // Added even without a target, because the indices must match those of the controller's
        // slots.
        _slots.push_back({node ? slot.property.FindObject(*node) : nullptr});
        // Not an error: the missing part may be added later. `Rebind` then finds it.
        if (!_slots.back().target)
            log::Info("an animation can't find " + (node ? slot.property.Type()->name + " on " : "") + '"' +
                          slot.node + '"',
                      this);
    }
    _layers.resize(_controller->Layers().size());
    // All rest values are read before `Show` writes anything, or an animated value could be taken
    // for a rest value.
    for (std::size_t i = 0; i < _layers.size(); ++i)
        for (const std::size_t slot : StateOf(i).slots) Hold(slot);
    Show();
    return true;
}

void Animator::Release() {
    if (!_isReady) return;
    _isReady = false;
    ++_playId;
    _parameters.clear();
    _layers.clear();
    // Both are taken out of the animator first, because a setter below may replace the controller
    // or prepare the animator again.
    const AnimatorControllerPtr controller = _controller;
    const std::vector<Slot> slots = std::exchange(_slots, {});
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const auto& [node, property, mask] = controller->Slots()[i];
        if (Object* const target = slots[i].target.Get(); target && slots[i].isHeld)
            property.Set(*target, slots[i].rest, mask);
    }
}

void Animator::SetParameter(NameHash parameter, double value) {
    if (!Prepare()) return;
    const auto& parameters = _controller->Parameters();
    const auto found = std::ranges::find(parameters, parameter, &AnimatorController::Parameter::id);
    if (found == parameters.end()) return log::Warning("the animator has no such parameter", this);
    // Only stores the value. Transitions react to it when `SwitchStates` runs next.
    _parameters[static_cast<std::size_t>(found - parameters.begin())] = value;
}

const Animator::State& Animator::StateOf(std::size_t layer) const {
    return _controller->Layers()[layer].states[_layers[layer].state];
}

bool Animator::SwitchStates() {
    std::vector<std::size_t> used;
    bool hasSwitched = false;
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const Transition* const transition = FindTransition(i);
        if (!transition) continue;
        hasSwitched = true;
        for (const auto& condition : transition->conditions)
            if (_controller->Parameters()[condition.parameter].kind ==
                AnimatorController::ParameterKind::Trigger)
                used.push_back(condition.parameter);
        // A layer makes at most one switch per call. `Advance` calls again, so a chain of states
        // can pass within one frame.
        Enter(i, transition->state, transition->fade);
    }
    // Triggers are reset only now, so that each of them can act on all layers.
    for (const std::size_t trigger : used) _parameters[trigger] = 0;
    return hasSwitched;
}

// The first due transition wins, and those from any state go before those of the current one.
const Animator::Transition* Animator::FindTransition(std::size_t layer) const {
    for (const Transition& transition : _controller->Layers()[layer].any) {
        // A condition that stays true must not restart the same state again and again.
        const bool isNew = transition.isTriggered || transition.state != _layers[layer].state;
        if (isNew && IsDue(transition, layer)) return &transition;
    }
    for (const Transition& transition : StateOf(layer).transitions)
        if (IsDue(transition, layer)) return &transition;
    return nullptr;
}

bool Animator::IsDue(const Transition& transition, std::size_t layer) const {
    if (transition.exit) {
        const State& state = StateOf(layer);
        // An exit of 0.75 in a state of 2 s lies at 1.5 s. At 1.8 s this is 0.3 late: still due in
        // a clip that plays once, but a looping one waits for its next round.
        const float late = _layers[layer].time - *transition.exit * state.length;
        // A looping clip can only be left exactly at the exit time of each loop, other clips at any time from
        // then on.
        if (late < -TIME_TOLERANCE || (state.loops && late > TIME_TOLERANCE)) return false;
    }
    return DoConditionsHold(transition);
}

bool Animator::DoConditionsHold(const Transition& transition) const {
    // Without conditions this is true, so such a transition is due at once or at its exit time.
    return std::ranges::all_of(transition.conditions, [this](const AnimatorController::Condition& condition) {
        return Compare(_parameters[condition.parameter], condition.comparison, condition.value);
    });
}

void Animator::Enter(std::size_t layer, std::size_t state, float fade) {
    // Taken before the layer changes, because `StateOf` goes by the layer's current state. The
    // list itself belongs to the controller and stays valid.
    const std::vector<std::size_t>& left = StateOf(layer).slots;
    _layers[layer] = {state};
    const std::vector<std::size_t>& entered = StateOf(layer).slots;
    for (const std::size_t slot : entered) Hold(slot);
    for (const std::size_t slot : left) --_slots[slot].users;
    for (const auto* const slots : {&left, &entered}) {
        for (const std::size_t i : *slots) {
            Slot& slot = _slots[i];
            // `value` is what was shown last, even in the middle of another fade, so the new fade
            // starts without a jump. Slots that only the old state used fade to their rest value.
            slot.from = slot.value;
            slot.fade = slot.fadeLeft = fade;
        }
    }
}

void Animator::Hold(std::size_t slot) {
    Slot& held = _slots[slot];
    ++held.users;
    // The rest value is read only when the slot isn't held yet. During a fade the property has an
    // animated value, which would otherwise become the new rest value.
    if (held.isHeld || !held.target) return;
    held.isHeld = true;
    held.rest = held.value = _controller->Slots()[slot].property.Get(*held.target);
}

void Animator::RestartFinishedLoops() {
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const State& state = StateOf(i);
        // Runs only when no transition was due, so an exit at the loop's end is checked first.
        // Resetting the whole layer also lets its events be called again.
        if (state.loops && _layers[i].time >= state.length - TIME_TOLERANCE) _layers[i] = {_layers[i].state};
    }
}

float Animator::TimeToNextStop(float limit) const {
    float next = limit;
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const State& state = StateOf(i);
        const Layer& layer = _layers[i];
        if (state.loops) next = std::min(next, state.length - layer.time);
        if (state.clip && layer.nextEvent < state.clip->Events().size())
            next = std::min(next, std::max(state.clip->Events()[layer.nextEvent].time - layer.time, 0.0f));
        for (const auto* const transitions : {&_controller->Layers()[i].any, &state.transitions}) {
            for (const Transition& transition : *transitions) {
                if (!transition.exit) continue;
                const float time = *transition.exit * state.length - layer.time;
                // Exits at the current time were just checked by `SwitchStates`. Conditions can be
                // judged in advance, because an event that changes a parameter is a stop itself,
                // after which this is computed again.
                if (time > TIME_TOLERANCE && time < next && DoConditionsHold(transition)) next = time;
            }
        }
    }
    return next;
}

bool Animator::CallEvents() {
    const int playId = _playId;
    bool isShown = false;
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        for (;;) {
            Layer& layer = _layers[i];
            const State& state = StateOf(i);
            if (!state.clip || layer.nextEvent >= state.clip->Events().size()) break;
            const AnimationEvent& event = state.clip->Events()[layer.nextEvent];
            if (event.time > layer.time + TIME_TOLERANCE) break;
            // Counted before the call, because `layer` may no longer exist after it.
            ++layer.nextEvent;
            // The event may be up to the tolerance ahead. Moving the time there shows the pose
            // that belongs to it.
            layer.time = std::max(layer.time, event.time);
            // The nodes take their pose before the first event, so that the called method finds
            // them as they are at that time.
            if (!isShown && !Show()) return false;
            isShown = true;
            event.Call(Owner());
            if (playId != _playId) return false;
        }
    }
    return true;
}

bool Animator::Show() {
    const int playId = _playId;
    // Each frame starts from the rest values. Layers then write in order, so the last one wins
    // where two change the same number, and offsets add to the rest value, not to a lower layer's
    // result.
    for (Slot& slot : _slots)
        if (slot.isHeld) slot.value = slot.rest;
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const State& state = StateOf(i);
        for (std::size_t track = 0; track < state.slots.size(); ++track) {
            Slot& slot = _slots[state.slots[track]];
            // `state.slots` runs parallel to the clip's tracks, so a state without a clip must
            // have no slots.
            state.clip->GetTracks()[track].Apply(_layers[i].time, slot.rest, slot.value);
        }
    }
    for (std::size_t i = 0; i < _slots.size(); ++i) {
        if (_slots[i].isHeld) ShowSlot(i);
        if (playId != _playId) return false;
    }
    return true;
}

void Animator::ShowSlot(std::size_t index) {
    Slot& slot = _slots[index];
    if (slot.fadeLeft > 0) {
        // With a fade of 0.4 s and 0.1 s left, the share is 0.75, so a change from 0 to 8 shows 6.
        // A fade of 0 never gets here, which avoids a division by 0.
        const float share = 1 - slot.fadeLeft / slot.fade;
        for (std::size_t i = 0; i < slot.value.numbers.size(); ++i)
            slot.value.numbers[i] = Mix(slot.from.numbers[i], slot.value.numbers[i], share);
    }
    // A slot without users is let go when its fade ends. It is still written once more below, with
    // its rest value.
    slot.isHeld = slot.users > 0 || slot.fadeLeft > 0;
    Object* const target = slot.target.Get();
    if (!target) return;
    const auto& [node, property, mask] = _controller->Slots()[index];
    // `Set` must be the last call here and needs a copy of the value: it may stop the animator, which deletes
    // `slot`.
    const Property::Value value = slot.value;
    property.Set(*target, value, mask);
}

}  // namespace engine
