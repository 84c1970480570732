#pragma once

#include <functional>

#include "engine/canvas/CanvasGroup.h"
#include "engine/core/Component.h"
#include "engine/motion/tween/Tween.h"

namespace framework {

/// What all panels have in common as pictures: they come and go with an animation or at once, and can be
/// hidden without being switched off.
class AnimatedPanel : public engine::Component {
public:
    /// Whether the node is switched on and not faded out.
    bool IsVisible() const;
    /// Whether nothing shines through it, as while it comes or goes.
    bool IsOpaque() const;
    /// Fades the panel in or out at once, where it has a group for that.
    virtual void ChangeVisibility(bool visible);

    /// Both finish the animation that is running. False when the panel has none for this: the caller then
    /// does at once what `onFinish` would have done. An instant one has ended when this returns.
    /// A panel that is on its way out takes no more taps. One that comes back from there is never fainter
    /// than it was.
    bool StartShowAnimation(std::function<void()> onFinish, bool instant);
    bool StartHideAnimation(std::function<void()> onFinish);
    /// Brings the one that is running to its end at once, with all that follows from it.
    void FinishAnimation();
    /// Finishes it, too, so that what ends with the last showing doesn't end what the panel is set up for
    /// next.
    void PrepareToShow();

protected:
    /// An empty one for no animation.
    virtual engine::Tween GenerateShowTween() { return {}; }
    virtual engine::Tween GenerateHideTween() { return {}; }

    /// For panels in which the back key claims or decides: false for a press that was meant for what came
    /// before.
    bool IsBackKeyMeant() const;

    /// To the log, where there is one.
    static void LogInfo(std::string_view format, std::string_view argument);

private:
    bool StartAnimation(engine::Tween (AnimatedPanel::*generate)(), std::function<void()> onFinish,
                        bool instant);

    engine::CanvasGroup* Group();

    engine::Tween _currentTween;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    /// From which the next showing goes on.
    float _alphaBefore = 0;
    /// In real time.
    double _shownSince = 0;
};

}  // namespace framework
