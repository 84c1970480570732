#include "framework/ui/AnimatedPanel.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/motion/animator/Animator.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {
namespace {

/// Darkens the screen behind a popup at once. Otherwise the popup's blocker fades in each time it appears.
void FinishDimming(const engine::Node& popup) {
    const auto* const blocker = popup.Find("Blocker");
    auto* const animator = blocker ? blocker->Get<engine::Animator>() : nullptr;
    if (animator) animator->Advance(1);
}

}  // namespace

bool AnimatedPanel::IsVisible() const {
    return Owner().IsActiveSelf() && (!_canvasGroup || _canvasGroup->Alpha() > 0);
}

bool AnimatedPanel::IsOpaque() const {
    return !_canvasGroup || _canvasGroup->Alpha() >= 1;
}

void AnimatedPanel::ChangeVisibility(bool visible) {
    if (auto* const group = Group()) group->SetAlpha(visible ? 1 : 0);
}

bool AnimatedPanel::StartShowAnimation(std::function<void()> onFinish, bool instant) {
    // The end of a running hide animation would hide the panel again, so finish it before activating the
    // panel.
    PrepareToShow();
    const float alpha = std::exchange(_alphaBefore, 0.f);
    Owner().SetActive(true);
    ChangeVisibility(true);
    if (alpha > 0 || instant) FinishDimming(Owner());
    _shownSince = GetEngine().GetClock().RealTime();
    // The panel may already be on screen with other content. Mark its buttons as new, so that they ignore
    // taps that were meant for the old content.
    engine::Button::MarkAsNew(Owner());
    if (_canvasGroup) _canvasGroup->SetInert(false);
    if (!StartAnimation(&AnimatedPanel::GenerateShowTween, std::move(onFinish), instant)) return false;
    if (alpha > 0) {
        const auto keep = [this, alpha] { _canvasGroup->SetAlpha(std::max(_canvasGroup->Alpha(), alpha)); };
        keep();
        _currentTween.OnUpdate(this, keep);
    }
    return true;
}

bool AnimatedPanel::StartHideAnimation(std::function<void()> onFinish) {
    if (auto* const group = Group()) group->SetInert(true);
    const auto hide = [this, onFinish = std::move(onFinish)] {
        ChangeVisibility(false);
        if (onFinish) onFinish();
    };
    return StartAnimation(&AnimatedPanel::GenerateHideTween, hide, false);
}

engine::CanvasGroup* AnimatedPanel::Group() {
    if (!_canvasGroup) _canvasGroup = Owner().Get<engine::CanvasGroup>();
    return _canvasGroup.Get();
}

bool AnimatedPanel::IsBackKeyMeant() const {
    return GetEngine().Get<engine::EventSystem>().BackKey().IsCertainlyFor(_shownSince);
}

void AnimatedPanel::LogInfo(std::string_view format, std::string_view argument) {
    if (Services::Initialized()) Services::Log()->Info(SafeFormat(format, argument));
}

bool AnimatedPanel::StartAnimation(engine::Tween (AnimatedPanel::*generate)(), std::function<void()> onFinish,
                                   bool instant) {
    FinishAnimation();
    _currentTween = (this->*generate)();
    if (!_currentTween) return false;
    if (onFinish) _currentTween.OnComplete(this, std::move(onFinish));
    if (instant) FinishAnimation();
    return true;
}

void AnimatedPanel::FinishAnimation() {
    // Callbacks of the finished animation may start the next one, so clear the member first.
    engine::Tween tween = std::exchange(_currentTween, {});
    tween.Complete();
    tween.Kill();
}

void AnimatedPanel::PrepareToShow() {
    const auto* const group = Group();
    if (group && Owner().IsActiveSelf()) _alphaBefore = group->Alpha();
    FinishAnimation();
}

}  // namespace framework
