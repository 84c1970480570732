/*
 * Joins meshes into one list of vertices and one of indices, and draws them batch by batch. Append
 * copies a mesh's vertices once and asks BatchFor where each run that has indices belongs. Only
 * the last batch can be extended, which keeps the drawing order.
 */
#include "engine/canvas/MergedMesh.h"

namespace engine {
namespace {

PixelRect ToPixelRect(const Rect& rect) {
    return {static_cast<int>(rect.position.x), static_cast<int>(rect.position.y),
            static_cast<int>(rect.size.x), static_cast<int>(rect.size.y)};
}

}  // namespace

void MergedMesh::Clear() {
    _vertices.clear();
    _indices.clear();
    _batches.clear();
}

void MergedMesh::Append(const Mesh& mesh, const std::optional<Rect>& clip, const AtlasPages& pages) {
    const std::size_t base = _vertices.size();
    _vertices.insert(_vertices.end(), mesh.vertices.begin(), mesh.vertices.end());
    for (std::size_t i = 0; i < mesh.runs.size(); ++i) {
        const auto begin = static_cast<std::size_t>(mesh.runs[i].firstIndex);
        const std::size_t end = i + 1 < mesh.runs.size()
                                    ? static_cast<std::size_t>(mesh.runs[i + 1].firstIndex)
                                    : mesh.indices.size();
        if (begin == end) continue;
        Batch& batch = BatchFor(mesh.runs[i].texture, clip, base, pages);
        // Indices count from the batch's first vertex, since Draw passes on only the batch's own
        // vertices. If the batch starts at vertex 8 and this mesh at 12, index 2 becomes 6.
        const int offset = static_cast<int>(base - batch.firstVertex);
        const std::size_t first = _indices.size();
        _indices.resize(first + end - begin);
        std::transform(mesh.indices.data() + begin, mesh.indices.data() + end, _indices.data() + first,
                       [offset](int index) { return index + offset; });
        // Includes the vertices of the mesh's other runs, so batches from the same mesh can
        // overlap.
        batch.endVertex = _vertices.size();
        batch.endIndex = _indices.size();
    }
}

void MergedMesh::Draw(Renderer& renderer, const AtlasPages& pages) const {
    std::optional<Rect> clip;
    for (const Batch& batch : _batches) {
        // Unclipped batches at the start cause no SetClip call, so the renderer must come without
        // a clip. The last line restores that state.
        if (batch.clip != clip) {
            clip = batch.clip;
            const PixelRect rect = ToPixelRect(clip.value_or(Rect()));
            renderer.SetClip(clip ? &rect : nullptr);
        }
        const TexturePtr& texture = batch.texture ? batch.texture : pages.FirstPage();
        renderer.Draw(texture.get(),
                      std::span(_vertices).subspan(batch.firstVertex, batch.endVertex - batch.firstVertex),
                      std::span(_indices).subspan(batch.firstIndex, batch.endIndex - batch.firstIndex));
    }
    if (clip) renderer.SetClip(nullptr);
}

MergedMesh::Batch& MergedMesh::BatchFor(const TexturePtr& texture, const std::optional<Rect>& clip,
                                        std::size_t firstVertex, const AtlasPages& pages) {
    if (!_batches.empty() && _batches.back().clip == clip) {
        Batch& last = _batches.back();
        if (last.texture == texture) return last;
        // The textures differ here, so at most one is null and the one that is dereferenced
        // exists. A batch without a texture adopts the first page that joins it, and from then on
        // refuses other textures.
        if (!texture && pages.IsPage(*last.texture)) return last;
        if (!last.texture && pages.IsPage(*texture)) {
            last.texture = texture;
            return last;
        }
    }
    return _batches.emplace_back(
        Batch{texture, clip, firstVertex, firstVertex, _indices.size(), _indices.size()});
}

}  // namespace engine
