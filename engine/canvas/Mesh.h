#pragma once

#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// The triangles of one graphic, in the order in which they are drawn.
struct Mesh {
    /// Indices from here on use this texture, up to the next run's first. Without a texture they are plain
    /// areas.
    struct Run {
        TexturePtr texture;
        int firstIndex = 0;

        bool operator==(const Run&) const = default;
    };

    std::vector<Vertex> vertices;
    std::vector<int> indices;
    std::vector<Run> runs;
    /// More textures whose holders are drawn here: a picture stays only while its own one is held.
    std::vector<TexturePtr> kept;

    void Clear() {
        vertices.clear();
        indices.clear();
        runs.clear();
        kept.clear();
    }

    /// What follows uses this texture.
    void Use(const TexturePtr& texture);
    /// Appends another one.
    void Add(const Mesh& mesh);
    /// Two triangles over the last four vertices, which go around a rectangle.
    void AddQuad();
    /// The same for all vertices from here on.
    void AddQuads(std::size_t firstVertex);
    /// Gives plain areas the coordinates of a texel that leaves their colour as it is.
    void SetPlainTexel(Vec2 uv);
    /// Around all vertices, in pixels.
    Rect Bounds() const;
};

}  // namespace engine
