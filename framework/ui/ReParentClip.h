#pragma once

#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/data/Descriptor.h"

namespace framework {

/// Keeps nodes from elsewhere in the hierarchy, for example from a layer in front of everything else, at the
/// positions of markers in scrolling content. Nodes whose marker is far outside the screen are hidden.
///
/// The three lists run in parallel: a node, its marker and its CanvasGroup have the same index.
class ReParentClip : public engine::Component {
public:
    static void Describe(engine::Descriptor<ReParentClip>& d);

    void ForceReposition() { Reposition(true); }

    /// The horizontal range in which nodes are shown, in pixels: the screen and about half a screen on each
    /// side. Both limits are exclusive.
    engine::Vec2 GetScreenWidthBounds() const;
    static engine::Vec2 GetScreenWidthBounds(int screenWidth);
    bool IsInScreenRange(engine::Vec3 worldPosition) const;
    static bool IsInScreenRange(engine::Vec3 worldPosition, engine::Vec2 screenBounds);

private:
    void OnEnable() override { Reposition(true); }
    void OnDisable() override { _frames = 0; }
    void LateUpdate() override;
    /// Moves the nodes to their markers. Without `force`, shows or hides only the nodes whose markers have
    /// entered or left the range of `GetScreenWidthBounds`.
    void Reposition(bool force);

    std::vector<engine::Ref<engine::Node>> _movableTransforms;
    std::vector<engine::Ref<engine::Node>> _markers;
    std::vector<engine::Ref<engine::CanvasGroup>> _canvasGroups;
    /// All nodes are updated with `force` in the first frame after activation and in this many further
    /// frames, because layouts and animations are still settling.
    int _framesToUpdate = 3;
    int _frames = 0;
    std::vector<bool> _enabledElements;
};

}  // namespace framework
