/*
 * Fits a frame and a hand to the element that a tutorial points at. Both leave the placing to the
 * base class, add only the size and the hand's side, and change nothing while there is no element.
 */
#include "client/tutorial/TutorialMarker.h"

#include "client/tutorial/TutorialTag.h"

namespace client {

namespace {

/// The space between the element and the frame on each side, in canvas units.
constexpr float DISTANCE = 10;
/// The space that the hand needs below the element.
constexpr float HAND_HEIGHT = 120;

}  // namespace

void TutorialMarker::Describe(engine::Descriptor<TutorialMarker>& d) {
    d.Base<framework::TutorialMarker>();
    d.Fields<&TutorialMarker::_marker>();
}

void TutorialMarker::UpdatePosition() {
    const engine::Node* const rect = Rect();
    if (!rect) return;
    engine::Node& marker = _marker ? *_marker : Owner();
    const engine::Vec2 size = rect->Size();
    // An element of 200 by 80 units gets a frame of 220 by 100.
    marker.SetSizeDelta({size.x + 2 * DISTANCE, size.y + 2 * DISTANCE});
    marker.SetLocalScale(rect->LocalScale());
    framework::TutorialMarker::UpdatePosition();
}

void TutorialHand::Describe(engine::Descriptor<TutorialHand>& d) {
    d.Base<framework::TutorialMarker>();
    d.Fields<&TutorialHand::_sideSwitch>();
}

engine::Node* TutorialHand::Rect() const {
    // Tags of this game can name a separate node for the hand. For others, the base class decides.
    const auto* const tag = dynamic_cast<const TutorialTag*>(CurrentTag());
    return tag ? &tag->HandRect() : framework::TutorialMarker::Rect();
}

void TutorialHand::UpdatePosition() {
    const engine::Node* const rect = Rect();
    if (!rect) return;
    framework::TutorialMarker::UpdatePosition();
    Owner().SetSizeDelta(rect->Size());
    const engine::Node* const screen = Owner().Parent();
    if (!_sideSwitch || !screen) return;
    // With 100 units below the element, 100 < 120 yields 1. From 120 units on, the hand fits
    // below.
    _sideSwitch->SetState(rect->BoundsIn(*screen).Min().y - screen->Rect().Min().y < HAND_HEIGHT);
}

}  // namespace client
