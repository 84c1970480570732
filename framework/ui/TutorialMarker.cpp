#include "framework/ui/TutorialMarker.h"

#include "framework/core/Bind.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"

namespace framework {

void TutorialMarker::Activate(TutorialTag& tag, float delay) {
    _currentTag = &tag;
    StopRoutine(_showing);
    if (delay <= 0) return Show();
    Owner().SetActive(false);
    if (auto* const runner = FindService<ICoroutineRunner>())
        _showing = runner->ScheduleWithSecondsRealtime(Bind<&TutorialMarker::Show>(this), delay);
}

void TutorialMarker::Deactivate() {
    StopRoutine(_showing);
    _currentTag = nullptr;
    Owner().SetActive(false);
}

engine::Node* TutorialMarker::Rect() const {
    return _currentTag ? &_currentTag->Rect() : nullptr;
}

void TutorialMarker::UpdatePosition() {
    const engine::Node* const rect = Rect();
    if (!rect) return;
    // Use the centre: an element's own position is that of its pivot, which may be at its edge.
    Owner().SetWorldPosition(rect->ToWorld().Point(rect->Rect().Center()));
    Owner().SetWorldRotation(rect->WorldRotation());
}

void TutorialMarker::LateUpdate() {
    if (_currentTag && _currentTag->UpdatesMarker()) UpdatePosition();
}

/// Updates the position first, because the element may have moved during the delay.
void TutorialMarker::Show() {
    UpdatePosition();
    Owner().SetActive(true);
}

}  // namespace framework
