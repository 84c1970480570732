/*
 * Decides whether a tap counts for the button and raises the click events. A press passes through
 * Takes first, which compares the tap with _newSince, the time when the button last became new to
 * the player. Enabling the button, a changed decision or a jump to another place resets that time.
 * With Commits::Once, a routine also records the position every frame, so that a jump can be
 * noticed.
 */
#include "engine/canvas/Button.h"

#include <cmath>
#include <utility>

#include "engine/core/Engine.h"

namespace engine {

void Button::Describe(Descriptor<Button>& d) {
    d.Base<Selectable>();
    d.Event("onClick", &Button::_clicked);
    d.Field("commits", &Button::_commits);
}

void Button::MarkAsNew(const Node& node) {
    for (Button* const button : node.GetAllInChildren<Button>()) button->MarkAsNew();
}

void Button::SetDecision(const Node& node, const std::vector<std::int64_t>& decision) {
    for (Button* const button : node.GetAllInChildren<Button>(true))
        if (button->_commits != Commits::No && std::exchange(button->_decision, decision) != decision)
            button->MarkAsNew();
}

void Button::SetCommits(Commits commits) {
    if (std::exchange(_commits, commits) != commits && commits == Commits::Once) StartRoutine(WatchPlace());
}

bool Button::Takes(const Tap& tap) const {
    switch (_commits) {
        case Commits::No:
            return tap.MayBeFor(Owner(), _newSince);
        case Commits::Lightly:
            return tap.Sees(_newSince);
        case Commits::Once:
            return tap.IsCertainlyFor(_newSince) && !HasJumped();
        case Commits::Often:
            return tap.runTarget == &Owner() || tap.runStart > _newSince || tap.IsCertainlyFor(_newSince);
    }
    return true;
}

void Button::OnPointerDown(PointerEvent& event) {
    if (Takes(event.tap)) Selectable::OnPointerDown(event);
}

void Button::OnPointerClick(PointerEvent& /*event*/) {
    // The button may have been switched off between the press and the click.
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    _clicked.Raise();
    _afterClicked.Raise();
}

void Button::OnEnable() {
    Selectable::OnEnable();
    MarkAsNew();
    if (_commits == Commits::Once) StartRoutine(WatchPlace());
}

void Button::MarkAsNew() {
    _newSince = GetEngine().GetClock().RealTime();
}

/// Whether the button has moved by more than half its size since the last frame, as list rows do when a row
/// above them is removed. Players can follow smaller movements.
bool Button::HasJumped() const {
    // A button 100 units wide has jumped after moving 51 units sideways, but not after 50.
    const Vec3 way = Owner().WorldPosition() - _place;
    const Vec2 size = Owner().WorldBounds().size;
    return std::abs(way.x) > size.x / 2 || std::abs(way.y) > size.y / 2;
}

Routine Button::WatchPlace() {
    while (IsEnabled() && _commits == Commits::Once) {
        _place = Owner().WorldPosition();
        co_await NextFrame();
        // This has to run before the loop stores the new position, or the distance would always be
        // zero.
        if (HasJumped()) MarkAsNew();
    }
}

}  // namespace engine
