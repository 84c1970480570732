#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/Mesh.h"
#include "engine/render/AtlasPages.h"

namespace engine {

/// Many meshes merged into as few draw calls as their order, textures and clips allow.
class MergedMesh {
public:
    void Clear();
    void Append(const Mesh& mesh, const std::optional<Rect>& clip, const AtlasPages& pages);

    void Draw(Renderer& renderer, const AtlasPages& pages) const;

    bool IsEmpty() const { return _batches.empty(); }
    bool operator==(const MergedMesh&) const = default;

private:
    struct Batch {
        /// Null as long as there are only untextured areas, which can be drawn with any atlas page.
        TexturePtr texture;
        /// In whole pixels from the target's upper-left corner.
        std::optional<Rect> clip;
        std::size_t firstVertex = 0;
        std::size_t endVertex = 0;
        std::size_t firstIndex = 0;
        std::size_t endIndex = 0;

        bool operator==(const Batch&) const = default;
    };

    Batch& BatchFor(const TexturePtr& texture, const std::optional<Rect>& clip, std::size_t firstVertex,
                    const AtlasPages& pages);

    std::vector<Vertex> _vertices;
    std::vector<int> _indices;
    std::vector<Batch> _batches;
};

}  // namespace engine
