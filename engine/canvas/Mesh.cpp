/*
 * Builds a list of indices that is divided into runs by texture. Use must be called before the
 * indices it applies to, since Add and SetPlainTexel skip indices ahead of the first run. A run
 * stores only its start, so its end is the start of the next run or, for the last one, the number
 * of indices.
 */
#include "engine/canvas/Mesh.h"

namespace engine {

void Mesh::Use(const TexturePtr& texture) {
    const int next = static_cast<int>(indices.size());
    if (!runs.empty() && runs.back().texture == texture) {
        // The texture pointers of all pictures on an atlas page are equal. Keep this one as well, so that its
        // picture stays on the page.
        if (texture) kept.push_back(texture);
        return;
    }
    // Replaces a run that got no indices. After a first run with 6 indices, Use(b) and Use(c) in a
    // row leave runs at 0 and 6, the second with c.
    if (!runs.empty() && runs.back().firstIndex == next) runs.pop_back();
    runs.push_back({texture, next});
}

void Mesh::Add(const Mesh& mesh) {
    const int offset = static_cast<int>(vertices.size());
    kept.insert(kept.end(), mesh.kept.begin(), mesh.kept.end());
    vertices.insert(vertices.end(), mesh.vertices.begin(), mesh.vertices.end());
    for (std::size_t i = 0; i < mesh.runs.size(); ++i) {
        Use(mesh.runs[i].texture);
        const std::size_t end = i + 1 < mesh.runs.size()
                                    ? static_cast<std::size_t>(mesh.runs[i + 1].firstIndex)
                                    : mesh.indices.size();
        for (auto index = static_cast<std::size_t>(mesh.runs[i].firstIndex); index < end; ++index)
            indices.push_back(mesh.indices[index] + offset);
    }
}

void Mesh::AddQuad() {
    // Needs at least four vertices, because the unsigned difference would wrap around.
    AddQuads(vertices.size() - 4);
}

void Mesh::AddQuads(std::size_t firstVertex) {
    const int end = static_cast<int>(vertices.size());
    // With 8 vertices and a start of 4, this adds 4, 5, 6, 4, 6, 7.
    for (int first = static_cast<int>(firstVertex); first < end; first += 4)
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
}

void Mesh::SetPlainTexel(Vec2 uv) {
    for (std::size_t i = 0; i < runs.size(); ++i) {
        if (runs[i].texture) continue;
        const std::size_t end =
            i + 1 < runs.size() ? static_cast<std::size_t>(runs[i + 1].firstIndex) : indices.size();
        // Writes through the indices, so an untextured run must not share vertices with a textured
        // one.
        for (auto index = static_cast<std::size_t>(runs[i].firstIndex); index < end; ++index)
            vertices[static_cast<std::size_t>(indices[index])].uv = uv;
    }
}

Rect Mesh::Bounds() const {
    if (vertices.empty()) return {};
    Vec2 min = vertices.front().position;
    Vec2 max = min;
    for (const Vertex& vertex : vertices) {
        min = {std::min(min.x, vertex.position.x), std::min(min.y, vertex.position.y)};
        max = {std::max(max.x, vertex.position.x), std::max(max.y, vertex.position.y)};
    }
    return Rect::FromMinMax(min, max);
}

}  // namespace engine
