/*
 * Turns the system's safe area from pixels into anchors and tells listeners when it changes.
 * Refresh runs at start and on each screen change: it applies the pixel offsets, divides by the
 * screen size, drops ignored margins, and stores both areas before raising the event.
 */
#include "framework/ui/SafeAreaManager.h"

#include "engine/canvas/CanvasStage.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "framework/core/FloatExtensions.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {

engine::Ref<SafeAreaManager> SafeAreaManager::_instance;

void SafeAreaManager::Describe(engine::Descriptor<SafeAreaManager>& d) {
    d.Fields<&SafeAreaManager::_ignoreTopMargin, &SafeAreaManager::_ignoreBottomMargin,
             &SafeAreaManager::_ignoreLeftMargin, &SafeAreaManager::_ignoreRightMargin,
             &SafeAreaManager::_topMarginOffset, &SafeAreaManager::_bottomMarginOffset,
             &SafeAreaManager::_leftMarginOffset, &SafeAreaManager::_rightMarginOffset>();
}

void SafeAreaManager::Refresh() {
    const engine::Rect raw = GetSafeArea();
    const engine::Vec2 screen = GetEngine().Get<engine::Display>().ScreenSize();
    if (raw == _lastRawSafeArea && screen == _lastScreen) return;
    // Stored before the event is raised, so a listener that calls Refresh returns here at once
    // instead of recursing.
    _lastRawSafeArea = raw;
    _lastScreen = screen;

    const engine::Rect area = WithMarginOffsets(raw, screen);
    engine::Vec2 min = area.Min() / screen;
    engine::Vec2 max = area.Max() / screen;
    // Runs after the offsets, so an ignored side ends at the screen edge whatever its offset is.
    AdjustMargins(min, max);
    _currentSafeArea = {min, max};
    // Mirrors each margin outwards: 2 - max is 1 plus the margin, so a max.y of 0.9 gives 1.1.
    _currentScreenArea = {-min, engine::Vec2{2, 2} - max};
    _safeAreaChangedEvent.Raise({_currentSafeArea, _currentScreenArea});
    if (Services::Initialized())
        Services::Core()->Logger().Info(
            SafeFormat("New safe area applied. Safe Area: x1={0}, y1={1}, x2={2}, y2={3}, "
                       "original screen size: w={4}, h={5}",
                       min.x, min.y, max.x, max.y, screen.x, screen.y));
}

void SafeAreaManager::Start() {
    Refresh();
    GetEngine().Get<engine::CanvasStage>().ScreenChanged().Subscribe<&SafeAreaManager::Refresh>(this);
}

engine::Rect SafeAreaManager::GetSafeArea() const {
    return GetEngine().Get<engine::Display>().SafeArea();
}

void SafeAreaManager::AdjustMargins(engine::Vec2& anchorMin, engine::Vec2& anchorMax) const {
    if (_ignoreTopMargin) anchorMax.y = 1;
    if (_ignoreBottomMargin) anchorMin.y = 0;
    if (_ignoreLeftMargin) anchorMin.x = 0;
    if (_ignoreRightMargin) anchorMax.x = 1;
}

engine::Rect SafeAreaManager::WithMarginOffsets(engine::Rect area, engine::Vec2 screen) const {
    engine::Vec2 min = area.Min();
    engine::Vec2 max = area.Max();
    const auto inset = [](float& side, float edge, int offset) {
        // A side on the screen edge has no margin and stays there. With an offset of 10, a bottom
        // of 60 becomes 70, while a bottom of 0 remains 0. Top and right offsets are negated
        // because those sides move inwards by shrinking.
        if (!FloatExtensions::AlmostEquals(side, edge, 0.00001f)) side += static_cast<float>(offset);
    };
    inset(min.y, 0, _bottomMarginOffset);
    inset(max.y, screen.y, -_topMarginOffset);
    inset(min.x, 0, _leftMarginOffset);
    inset(max.x, screen.x, -_rightMarginOffset);
    return engine::Rect::FromMinMax(min, max);
}

}  // namespace framework
