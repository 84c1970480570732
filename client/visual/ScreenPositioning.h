#pragma once

#include "engine/motion/tween/TweenAnimation.h"

/// Components that move things out of the screen, for example before they slide in. The distance is the whole
/// size of the screen, so that no part stays visible.
namespace client {

/// Sets the end of a tween animation to a point outside the screen.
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

/// Moves a node out of the screen at once, or scales it to zero.
class RectTransformPositioner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RectTransformPositioner>& d);

    void SetOutsideOfRightScreenBorder() { SetPlace(0, 1); }
    void SetOutsideOfLeftScreenBorder() { SetPlace(0, -1); }
    void SetOutsideOfTopScreenBorder() { SetPlace(1, 1); }
    void SetOutsideOfBottomScreenBorder() { SetPlace(1, -1); }
    void SetScaleToZero();

private:
    /// Changes the position along one axis. `screens` is the distance in widths or heights of the screen.
    void SetPlace(int axis, float screens);

    engine::Ref<engine::Node> _rectTransform;
};

}  // namespace client
