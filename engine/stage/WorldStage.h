#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/MergedMesh.h"
#include "engine/stage/DyedSprites.h"
#include "engine/stage/WorldList.h"

namespace engine {

class Camera;
class Engine;

/// In each frame, lets all enabled cameras draw the world: everything outside of canvases or below a
/// `WorldRoot`. Create it after the display, its atlas pages and its pictures have been provided, and before
/// the CanvasStage, whose canvases are drawn in front of the world.
class WorldStage {
public:
    explicit WorldStage(Engine& engine);
    ~WorldStage();
    WorldStage(const WorldStage&) = delete;
    WorldStage& operator=(const WorldStage&) = delete;

    void Draw(const Camera& camera);

    /// Returns a copy of the sprite with this dye. Returns the sprite itself if there is no dye or no
    /// WorldStage, or if its pixels exist only on the graphics device.
    static SpritePtr Dyed(const SpritePtr& sprite, const std::optional<Dye>& dye);

private:
    void DrawAll();

    Engine& _engine;
    DyedSprites _dyedSprites;
    WorldList _list;
    std::vector<Camera*> _cameras;
    /// The `Node::StructureVersion` for which `_cameras` was filled.
    std::uint64_t _camerasStructure = 0;
    /// These are members only so that their memory is reused.
    Mesh _mesh;
    MergedMesh _merged;
};

}  // namespace engine
