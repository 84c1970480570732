#pragma once

#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/data/Descriptor.h"

namespace framework {

/// Keeps parts that lie elsewhere in the hierarchy, such as above everything else, on markers that scroll
/// with a content. Parts whose marker is far from the screen are hidden.
///
/// The three lists belong together: a part, its marker and its group.
class ReParentClip : public engine::Component {
public:
    static void Describe(engine::Descriptor<ReParentClip>& d);

    void ForceReposition() { Reposition(true); }

    /// The screen and about half a screen to each side of it, in pixels. The ends don't belong to it.
    engine::Vec2 GetScreenWidthBounds() const;
    static engine::Vec2 GetScreenWidthBounds(int screenWidth);
    bool IsInScreenRange(engine::Vec3 worldPosition) const;
    static bool IsInScreenRange(engine::Vec3 worldPosition, engine::Vec2 screenBounds);

private:
    void OnEnable() override { Reposition(true); }
    void OnDisable() override { _frames = 0; }
    void LateUpdate() override;
    /// Without force only what has come or gone is shown or hidden.
    void Reposition(bool force);

    std::vector<engine::Ref<engine::Node>> _movableTransforms;
    std::vector<engine::Ref<engine::Node>> _markers;
    std::vector<engine::Ref<engine::CanvasGroup>> _canvasGroups;
    /// So long after the activation everything is written anew: layouts and animations settle meanwhile.
    int _framesToUpdate = 3;
    int _frames = 0;
    std::vector<bool> _enabledElements;
};

}  // namespace framework
