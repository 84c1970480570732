#include "framework/ui/SafeArea.h"

namespace framework {

void SafeArea::Describe(engine::Descriptor<SafeArea>& d) {
    d.RequiredFields<&SafeArea::_rectTransform>();
}

void SafeArea::OnSafeAreaChange(const AnchorPair& safeArea) {
    _rectTransform->SetAnchors(safeArea.min, safeArea.max);
}

void SafeArea::Start() {
    SafeAreaManager* const manager = SafeAreaManager::Get();
    if (!manager) return;
    OnSafeAreaChange(manager->CurrentSafeArea());
    manager->SafeAreaChangedEvent().Subscribe<&SafeArea::OnChanged>(this);
}

void ScreenArea::Describe(engine::Descriptor<ScreenArea>& d) {
    d.RequiredFields<&ScreenArea::_rectTransform>();
}

void ScreenArea::OnSafeAreaChange(const AnchorPair& rect) {
    // `rect` is in fractions of the screen, but the anchors are fractions of the parent, which is the safe
    // area.
    const engine::Vec2 one{1, 1};
    const engine::Vec2 safeSize = one + rect.min - (rect.max - one);
    _rectTransform->SetAnchors(rect.min / safeSize, one + (rect.max - one) / safeSize);
    // Extends a little beyond the edges, so that rounding leaves no gap.
    _rectTransform->SetOffsetMin({-1, -1});
    _rectTransform->SetOffsetMax({1, 1});
}

void ScreenArea::Start() {
    SafeAreaManager* const manager = SafeAreaManager::Get();
    if (!manager) return;
    OnSafeAreaChange(manager->CurrentScreenArea());
    manager->SafeAreaChangedEvent().Subscribe<&ScreenArea::OnChanged>(this);
}

}  // namespace framework
