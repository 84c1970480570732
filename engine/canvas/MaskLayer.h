#pragma once

#include <vector>

#include "engine/canvas/DrawList.h"

namespace engine {

class Node;

/// A run of graphics below a mask. They are drawn into a picture of their own, which is cut to the mask's
/// shape and then takes their place. That picture is drawn again only when it would differ.
class MaskLayer {
public:
    /// `shape` is what the mask's own node draws.
    void Reset(const Node& mask, const std::vector<Graphic*>& shape, bool isOutside);

    bool IsOutside() const { return _isOutside; }
    DrawList& Content() { return _content; }

    /// Answers whether the picture was drawn again.
    bool Update(const DrawFrame& frame, const Rect& visible);
    /// The picture at its place; empty when nothing shows.
    const Mesh& GetMesh() const { return _mesh; }

private:
    void BuildShape(const DrawFrame& frame);
    void DrawPicture(const DrawFrame& frame);
    void PlacePicture(const Rect& area);
    void DropPicture();

    const Node* _mask = nullptr;
    std::vector<Graphic*> _shapeGraphics;
    bool _isOutside = false;
    DrawList _content;
    MergedMesh _shape;

    TexturePtr _picture;
    /// What the picture was drawn from.
    MergedMesh _drawnContent;
    MergedMesh _drawnShape;
    Mesh _mesh;
};

}  // namespace engine
