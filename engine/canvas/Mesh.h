#pragma once

#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// The triangles of one graphic, in the order in which they are drawn.
struct Mesh {
    /// A run of indices with the same texture, up to the first index of the next run. Without a texture, the
    /// triangles have just their colour.
    struct Run {
        TexturePtr texture;
        int firstIndex = 0;

        bool operator==(const Run&) const = default;
    };

    std::vector<Vertex> vertices;
    std::vector<int> indices;
    std::vector<Run> runs;
    /// The texture pointers of further pictures on the same atlas pages. A run holds only one pointer, and a
    /// picture stays on its page only while its own pointer is held.
    std::vector<TexturePtr> kept;

    void Clear() {
        vertices.clear();
        indices.clear();
        runs.clear();
        kept.clear();
    }

    /// Sets the texture for the indices that are added next.
    void Use(const TexturePtr& texture);
    void Add(const Mesh& mesh);
    /// Adds two triangles for the last four vertices, which must go around a rectangle.
    void AddQuad();
    /// Adds two triangles for every four vertices from `firstVertex` on.
    void AddQuads(std::size_t firstVertex);
    /// Sets the texture coordinates of untextured areas to a white pixel, which leaves their colour
    /// unchanged.
    void SetPlainTexel(Vec2 uv);
    /// Returns the rectangle around all vertices, in pixels.
    Rect Bounds() const;
};

}  // namespace engine
