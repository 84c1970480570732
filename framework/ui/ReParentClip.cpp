/*
 * Copies the markers' positions to the nodes late in each frame. Showing, hiding and moving a node
 * out of sight happen only when its marker crosses the range or the update is forced, while
 * visible nodes follow their markers every time.
 */
#include "framework/ui/ReParentClip.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace framework {
namespace {

constexpr engine::Vec3 FAR_AWAY{-10000, 0, 0};

}  // namespace

void ReParentClip::Describe(engine::Descriptor<ReParentClip>& d) {
    d.Fields<&ReParentClip::_movableTransforms, &ReParentClip::_markers, &ReParentClip::_canvasGroups,
             &ReParentClip::_framesToUpdate>();
    d.Methods<&ReParentClip::ForceReposition>();
}

engine::Vec2 ReParentClip::GetScreenWidthBounds() const {
    return GetScreenWidthBounds(static_cast<int>(GetEngine().Get<engine::Display>().Size().x));
}

engine::Vec2 ReParentClip::GetScreenWidthBounds(int screenWidth) {
    // A width of 1000 gives -499 and 1499. The divisions are on integers, so odd widths are
    // rounded.
    return {static_cast<float>(1 - screenWidth / 2), static_cast<float>(screenWidth * 3 / 2 - 1)};
}

bool ReParentClip::IsInScreenRange(engine::Vec3 worldPosition) const {
    return IsInScreenRange(worldPosition, GetScreenWidthBounds());
}

bool ReParentClip::IsInScreenRange(engine::Vec3 worldPosition, engine::Vec2 screenBounds) {
    const float x = engine::View::Main().ToScreen(worldPosition).x;
    return x > screenBounds.x && x < screenBounds.y;
}

void ReParentClip::LateUpdate() {
    Reposition(_frames <= _framesToUpdate);
    // Stops counting one above the limit, so the counter can't overflow. With a limit of 3, the
    // frames counted 0 to 3 are forced and the counter then stays at 4 until OnDisable resets it.
    _frames = std::min(_frames, _framesToUpdate) + 1;
}

void ReParentClip::Reposition(bool force) {
    const engine::Vec2 bounds = GetScreenWidthBounds();
    // The shortest list sets the limit, so entries without a counterpart are ignored.
    const std::size_t count = std::min({_movableTransforms.size(), _markers.size(), _canvasGroups.size()});
    // New entries count as shown, so a node whose marker starts out of range is hidden even
    // without `force`.
    _enabledElements.resize(count, true);
    for (std::size_t i = 0; i < count; ++i) {
        if (!_movableTransforms[i] || !_markers[i] || !_canvasGroups[i]) continue;
        const engine::Vec3 place = _markers[i]->WorldPosition();
        const bool isVisible = IsInScreenRange(place, bounds);
        if (force || isVisible != _enabledElements[i]) {
            _canvasGroups[i]->SetVisible(isVisible);
            if (!isVisible) _movableTransforms[i]->SetWorldPosition(FAR_AWAY);
            _enabledElements[i] = isVisible;
        }
        // Outside the check above, because a marker can move while it stays in range.
        if (isVisible) _movableTransforms[i]->SetWorldPosition(place);
    }
}

}  // namespace framework
