#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/MergedMesh.h"
#include "engine/stage/DyedSprites.h"
#include "engine/stage/WorldList.h"

namespace engine {

class Camera;
class Engine;

/// Has all cameras of the scene draw what is outside of canvases, in each frame. To be made after the display
/// and its pages and pictures have been provided, and before the CanvasStage, whose canvases lie above the
/// world.
class WorldStage {
public:
    explicit WorldStage(Engine& engine);
    ~WorldStage();
    WorldStage(const WorldStage&) = delete;
    WorldStage& operator=(const WorldStage&) = delete;

    void Draw(const Camera& camera);

    /// The sprite as it shows with a dye; itself where there is none or nothing that draws.
    static SpritePtr Dyed(const SpritePtr& sprite, const std::optional<Dye>& dye);

private:
    void DrawAll();

    Engine& _engine;
    DyedSprites _dyedSprites;
    WorldList _list;
    std::vector<Camera*> _cameras;
    /// For which they were looked up.
    std::uint64_t _camerasStructure = 0;
    /// Kept for their memory.
    Mesh _mesh;
    MergedMesh _merged;
};

}  // namespace engine
