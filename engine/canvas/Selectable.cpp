/*
 * Turns pointer, selection and group events into one visible state. The event handlers only change
 * flags and call UpdateState, which derives the state from all flags and passes it to ShowState.
 * That either applies the look at once or leaves it to a single fading routine, which follows
 * _wanted until it has caught up. The node's own scale and sprite are remembered, so that a look
 * can be taken off again.
 */
#include "engine/canvas/Selectable.h"

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Image.h"
#include "engine/core/Engine.h"

namespace engine {
namespace {

constexpr int MOUSE = 0;
/// The longest fade to the pressed state. It is short, so that the player gets an immediate response.
constexpr float PRESS_SECONDS = 0.05f;

}  // namespace

void SelectableLook::Describe(Descriptor<SelectableLook>& d) {
    d.Field("tint", &SelectableLook::tint);
    d.Field("scale", &SelectableLook::scale);
    d.Field("sprite", &SelectableLook::sprite);
}

void Selectable::Describe(Descriptor<Selectable>& d) {
    d.Property("interactable", &Selectable::Interactable, &Selectable::SetInteractable);
    d.Field("graphics", &Selectable::_graphics);
    d.Field("scaled", &Selectable::_scaled);
    // The member pointer is captured by value, because it is a parameter that is gone when this
    // lambda returns.
    const auto look = [&d](const char* name, SelectableLook SelectableLooks::*state) {
        d.Property(
            name, [state](const Selectable& s) { return s._looks.*state; },
            [state](Selectable& s, const SelectableLook& value) { s._looks.*state = value; });
    };
    look("normal", &SelectableLooks::normal);
    look("highlighted", &SelectableLooks::highlighted);
    look("pressed", &SelectableLooks::pressed);
    look("selected", &SelectableLooks::selected);
    look("disabled", &SelectableLooks::disabled);
    d.Field("fadeSeconds", &Selectable::_fadeSeconds);
}

void Selectable::SetInteractable(bool isInteractable) {
    if (_interactable == isInteractable) return;
    _interactable = isInteractable;
    UpdateState();
}

bool Selectable::IsInteractable() const {
    return _interactable && CanvasGroup::IsInteractable(Owner());
}

void Selectable::Select() {
    if (EventSystem* events = GetEngine().Find<EventSystem>()) events->Select(&Owner());
}

void Selectable::OnPointerDown(PointerEvent& event) {
    // While one pointer holds the object, further ones are ignored, and their release doesn't
    // match _presser later.
    if (_presser || !IsInteractable()) return;
    _presser = event.pointer;
    _isPresserInside = true;
    // The presser is already set here, so if selecting the object leads straight to OnSelect, the
    // state is Pressed and not Selected.
    OnPressed();
    UpdateState();
}

void Selectable::OnPointerUp(PointerEvent& event) {
    if (_presser != event.pointer) return;
    _presser.reset();
    UpdateState();
}

void Selectable::OnPointerEnter(PointerEvent& event) {
    if (event.pointer == MOUSE) _isUnderMouse = true;
    if (event.pointer == _presser) _isPresserInside = true;
    UpdateState();
}

void Selectable::OnPointerExit(PointerEvent& event) {
    if (event.pointer == MOUSE) _isUnderMouse = false;
    // The press itself continues: the pressed look returns if the pointer comes back before it
    // lifts.
    if (event.pointer == _presser) _isPresserInside = false;
    UpdateState();
}

void Selectable::OnSelect() {
    _isSelected = true;
    UpdateState();
}

void Selectable::OnDeselect() {
    _isSelected = false;
    UpdateState();
}

void Selectable::OnGroupChanged() {
    UpdateState();
}

void Selectable::OnEnable() {
    // Catches up with changes made while the component was inactive, when UpdateState does
    // nothing.
    ShowState(CurrentState(), true);
}

void Selectable::OnDisable() {
    EventSystem* const events = GetEngine().Find<EventSystem>();
    if (_isSelected && events) events->Select(nullptr);
    // The flags are reset here too, since no exit, release or deselection needs to arrive for a
    // disabled object.
    _presser.reset();
    _isUnderMouse = false;
    _isSelected = false;
    ShowState(State::Normal, true);
}

Selectable::State Selectable::CurrentState() const {
    // The order is the priority. A selected object whose presser has slid off it shows Selected,
    // even under the mouse.
    if (!IsInteractable()) return State::Disabled;
    if (_presser && _isPresserInside) return State::Pressed;
    if (_isSelected) return State::Selected;
    return _isUnderMouse ? State::Highlighted : State::Normal;
}

void Selectable::ShowState(State state, bool isInstant) {
    // The wish is stored first, because a running fade reads it and moves on to the new state by
    // itself. A second routine would fight over the same tint and scale.
    const bool isNew = std::exchange(_wanted, state) != state;
    if (isInstant) {
        // Otherwise a running fade would overwrite this look in the next frame.
        StopRoutine(_animation);
        Apply({LookOf(state).tint, LookOf(state).scale});
        ApplySprite(LookOf(state).sprite);
    } else if (isNew && !GetEngine().GetRoutines().IsRunning(_animation)) {
        _animation = StartRoutine(Animate());
    }
}

void Selectable::UpdateState() {
    if (IsActiveAndEnabled()) ShowState(CurrentState(), false);
}

const SelectableLook& Selectable::LookOf(State state) const {
    switch (state) {
        case State::Highlighted:
            return _looks.highlighted;
        case State::Pressed:
            return _looks.pressed;
        case State::Selected:
            return _looks.selected;
        case State::Disabled:
            return _looks.disabled;
        default:
            return _looks.normal;
    }
}

Routine Selectable::Animate() {
    // Each pass fades to one state. If another was wanted in the meantime, the next pass starts
    // from what is visible then, so nothing jumps.
    for (State state = _wanted;; state = _wanted) {
        const bool isPress = state == State::Pressed;
        const float duration = std::min(_fadeSeconds, isPress ? PRESS_SECONDS : _fadeSeconds);
        const SelectableLook& look = LookOf(state);
        const Shown from = _shown;
        ApplySprite(look.sprite);
        float time = 0;
        do {
            // Time advances before the first Apply, so the fade is already under way in its first
            // frame.
            time += GetEngine().GetClock().RealDelta();
            const float left = duration > 0 ? std::max(0.0f, 1 - time / duration) : 0;
            // Fast at first, then slower: halfway through the time, left is 0.5 and the look has
            // come 0.75 of the way. With a duration of 0, way is 1 at once and the loop runs a
            // single time.
            const float way = 1 - left * left;
            Apply({Color::Lerp(from.tint, look.tint, way), from.scale + (look.scale - from.scale) * way});
            co_await NextFrame();
        } while (time < duration && (isPress || state == _wanted));
        // A fade to Pressed runs to its end even if the finger has lifted, while other fades break
        // off as soon as the wanted state changes. Either way, the routine ends only when it shows
        // the wanted state.
        if (state == _wanted) co_return;
    }
}

void Selectable::Apply(const Shown& looks) {
    for (const Ref<Graphic>& graphic : Graphics()) graphic->SetTint(looks.tint);
    Node& node = _scaled ? *_scaled : Owner();
    // If other code has scaled the node since, the new scale is the node's own.
    if (node.LocalScale() != _givenScale) _ownScale = node.LocalScale();
    // Always calculated from the own scale, so that effects don't multiply: an own scale of 2
    // becomes 1.9 at 0.95, and 2 again at 1.
    _givenScale = _ownScale * looks.scale;
    node.SetLocalScale(_givenScale);
    _shown = looks;
}

void Selectable::ApplySprite(const SpritePtr& sprite) {
    const std::vector<Ref<Graphic>> graphics = Graphics();
    auto* image = graphics.empty() ? nullptr : dynamic_cast<Image*>(graphics.front().Get());
    if (!image || sprite == _givenSprite) return;
    // The image's current sprite is its own if none was given, or if other code has replaced the
    // given one. Otherwise the remembered sprite stays, as the current one belongs to a look.
    if (!_givenSprite || image->GetSprite() != _givenSprite) _ownSprite = image->GetSprite();
    _givenSprite = sprite;
    image->SetSprite(sprite ? sprite : _ownSprite);
}

std::vector<Ref<Graphic>> Selectable::Graphics() const {
    std::vector<Ref<Graphic>> graphics = _graphics;
    if (graphics.empty()) graphics.emplace_back(Owner().Get<Graphic>());
    // Removes empty references last, including that of a node without a graphic. A list with
    // nothing but empty references therefore yields no graphics, rather than the node's own.
    std::erase_if(graphics, [](const Ref<Graphic>& graphic) { return !graphic; });
    return graphics;
}

}  // namespace engine
