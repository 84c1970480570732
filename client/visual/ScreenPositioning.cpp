/*
 * Converts distances given in screens to canvas units, then writes them to a tween's end value or
 * a node's anchored position. The screen's size is read on each call, so a result isn't adjusted
 * when the screen changes later.
 */
#include "client/visual/ScreenPositioning.h"

#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace client {
namespace {

/// In canvas units.
engine::Vec2 ScreenSize() {
    // The horizontal scale is used for both axes. At a scale of 2, 1920 pixels are 960 units.
    return engine::Engine::Current().Get<engine::Display>().ScreenSize() / engine::View::Main().toScreen.x.x;
}

/// Whether the animation changes a position.
bool IsMovement(engine::TweenKind kind) {
    using enum engine::TweenKind;
    return kind == WorldPosition || kind == LocalPosition || kind == AnchoredPosition;
}

}  // namespace

void TweenScreenPositioner::Describe(engine::Descriptor<TweenScreenPositioner>& d) {
    d.Fields<&TweenScreenPositioner::_animation>();
    d.Methods<&TweenScreenPositioner::SetEndValueOnTop, &TweenScreenPositioner::SetEndValueOnBottom,
              &TweenScreenPositioner::SetEndValueOnLeft, &TweenScreenPositioner::SetEndValueOnRight>();
}

void TweenScreenPositioner::SetEndValue(engine::Vec2 screens) {
    // Other kinds of animation keep their end value, because a distance has no meaning for a
    // colour or a scale, for example. On a screen of 960 by 540 units, {0, -1} gives (0, -540).
    if (_animation && IsMovement(_animation->Kind())) _animation->SetEndValue(ScreenSize() * screens);
}

void RectTransformPositioner::Describe(engine::Descriptor<RectTransformPositioner>& d) {
    d.Fields<&RectTransformPositioner::_rectTransform>();
    d.Methods<&RectTransformPositioner::SetOutsideOfRightScreenBorder,
              &RectTransformPositioner::SetOutsideOfLeftScreenBorder,
              &RectTransformPositioner::SetOutsideOfTopScreenBorder,
              &RectTransformPositioner::SetOutsideOfBottomScreenBorder,
              &RectTransformPositioner::SetScaleToZero>();
}

void RectTransformPositioner::SetScaleToZero() {
    if (_rectTransform) _rectTransform->SetLocalScale(0);
}

// `axis` is 0 for x and 1 for y. The other coordinate is kept: on a screen 960 units wide, a node
// at (30, 20) moves to (-960, 20) for axis 0 and -1 screens.
void RectTransformPositioner::SetPlace(int axis, float screens) {
    if (!_rectTransform) return;
    engine::Vec2 place = _rectTransform->AnchoredPosition();
    place[axis] = ScreenSize()[axis] * screens;
    _rectTransform->SetAnchoredPosition(place);
}

}  // namespace client
