#include "framework/ui/TutorialMarker.h"

#include "framework/core/Bind.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"

namespace framework {

void TutorialMarker::Activate(TutorialTag& tag, float delay) {
    _currentTag = &tag;
    CancelShowing();
    UpdatePosition();
    Owner().SetActive(delay <= 0);
    auto* const runner = FindService<ICoroutineRunner>();
    if (delay <= 0 || !runner) return;
    const auto show = Bind(this, [this] { Owner().SetActive(true); });
    _showing = runner->ScheduleWithSecondsRealtime(show, delay);
}

void TutorialMarker::Deactivate() {
    CancelShowing();
    _currentTag = nullptr;
    Owner().SetActive(false);
}

engine::Node* TutorialMarker::Rect() const {
    return _currentTag ? &_currentTag->Rect() : nullptr;
}

void TutorialMarker::UpdatePosition() {
    const engine::Node* const rect = Rect();
    if (!rect) return;
    // An element's own place may be its edge.
    Owner().SetWorldPosition(rect->ToWorld().Point(rect->Rect().Center()));
    Owner().SetWorldRotation(rect->WorldRotation());
}

void TutorialMarker::LateUpdate() {
    if (_currentTag && _currentTag->UpdatesMarker()) UpdatePosition();
}

void TutorialMarker::CancelShowing() {
    if (auto* const runner = FindService<ICoroutineRunner>()) runner->Stop(_showing);
}

}  // namespace framework
