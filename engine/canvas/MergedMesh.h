#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/Mesh.h"
#include "engine/render/AtlasPages.h"

namespace engine {

/// Many meshes joined into as few draws as their textures and clips allow, in their order.
class MergedMesh {
public:
    void Clear();
    /// Answers the place of its first vertex, for Replace.
    std::size_t Append(const Mesh& mesh, const std::optional<Rect>& clip, const AtlasPages& pages);
    /// Puts other vertices in the place of as many.
    void Replace(std::size_t firstVertex, const std::vector<Vertex>& vertices);

    void Draw(Renderer& renderer, const AtlasPages& pages) const;

    bool IsEmpty() const { return _batches.empty(); }
    bool operator==(const MergedMesh&) const = default;

private:
    struct Batch {
        /// None as long as there are only plain areas, which any page can draw.
        TexturePtr texture;
        /// Whole pixels from the target's upper-left corner.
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
