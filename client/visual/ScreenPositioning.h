#pragma once

#include "engine/motion/tween/TweenAnimation.h"

/// What waits outside of the screen before it slides in. Distances are the whole screen's, so that nothing of
/// it peeps in.
namespace client {

/// Sends the tween animation beside it out of the screen.
class TweenScreenPositioner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TweenScreenPositioner>& d);

    void SetEndValueOnTop() { SetEndValue({0, 1}); }
    void SetEndValueOnBottom() { SetEndValue({0, -1}); }
    void SetEndValueOnLeft() { SetEndValue({-1, 0}); }
    void SetEndValueOnRight() { SetEndValue({1, 0}); }

private:
    void SetEndValue(engine::Vec2 screens);

    engine::Ref<engine::TweenAnimation> _animation;
};

/// Puts a rectangle there at once.
class RectTransformPositioner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RectTransformPositioner>& d);

    void SetOutsideOfRightScreenBorder() { SetPlace(0, 1); }
    void SetOutsideOfLeftScreenBorder() { SetPlace(0, -1); }
    void SetOutsideOfTopScreenBorder() { SetPlace(1, 1); }
    void SetOutsideOfBottomScreenBorder() { SetPlace(1, -1); }
    void SetScaleToZero();

private:
    /// Along one axis; the other coordinate stays.
    void SetPlace(int axis, float screens);

    engine::Ref<engine::Node> _rectTransform;
};

}  // namespace client
