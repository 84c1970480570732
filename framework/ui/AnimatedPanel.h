#pragma once

#include <functional>

#include "engine/canvas/CanvasGroup.h"
#include "engine/core/Component.h"
#include "engine/motion/tween/Tween.h"

namespace framework {

/// The base class of all panels. Shows and hides them, with or without an animation, and can make them
/// invisible without deactivating them.
class AnimatedPanel : public engine::Component {
public:
    /// Whether the node is active and not faded out completely.
    bool IsVisible() const;
    /// Whether the panel is fully opaque. False while it fades in or out.
    bool IsOpaque() const;
    /// Makes the panel visible or invisible at once, if it has a CanvasGroup.
    virtual void ChangeVisibility(bool visible);

    /// These functions first finish the running animation. If the panel has no animation to show or hide it,
    /// they return false without calling `onFinish`. An `instant` animation has ended when
    /// `StartShowAnimation` returns. A panel ignores taps while it is being hidden. If it is shown again
    /// during that time, it fades in from its current opacity.
    bool StartShowAnimation(std::function<void()> onFinish, bool instant);
    bool StartHideAnimation(std::function<void()> onFinish);
    /// Jumps to the end of the running animation and calls its callbacks.
    void FinishAnimation();
    /// Call this before setting up a panel that may still be closing. The end of its hide animation would
    /// hide the panel again and could clear its new contents, so this function finishes the animation first.
    void PrepareToShow();

protected:
    /// Returns an empty tween if the panel has no animation.
    virtual engine::Tween GenerateShowTween() { return {}; }
    virtual engine::Tween GenerateHideTween() { return {}; }

    /// Whether the last press of the back key was certainly meant for this panel, and not for what was on
    /// screen before. For panels in which the back key claims a reward or makes a decision.
    bool IsBackKeyMeant() const;

    /// Does nothing if the services aren't available.
    static void LogInfo(std::string_view format, std::string_view argument);

private:
    bool StartAnimation(engine::Tween (AnimatedPanel::*generate)(), std::function<void()> onFinish,
                        bool instant);

    engine::CanvasGroup* Group();

    engine::Tween _currentTween;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    /// The opacity at which the next show animation begins, if the panel was still visible.
    float _alphaBefore = 0;
    /// When the panel was last shown, in seconds of real time.
    double _shownSince = 0;
};

}  // namespace framework
