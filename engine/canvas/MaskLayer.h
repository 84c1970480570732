#pragma once

#include <vector>

#include "engine/canvas/DrawList.h"

namespace engine {

class Node;

/// A run of graphics that a mask clips. They are drawn to a separate picture, which is cut along the mask's
/// shape and shown in their place. While the picture is visible, it is drawn again only if its content may
/// have changed.
class MaskLayer {
public:
    /// `shape` holds the graphics of the mask's own node.
    void Reset(const Node& mask, const std::vector<Graphic*>& shape, bool isOutside);

    bool IsOutside() const { return _isOutside; }
    DrawList& Content() { return _content; }

    /// Returns whether the picture was drawn again.
    bool Update(const DrawFrame& frame, const Rect& visible);
    /// The triangles that show the picture. Empty if nothing is visible.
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
    /// The content and the shape from which the picture was last drawn.
    MergedMesh _drawnContent;
    MergedMesh _drawnShape;
    Mesh _mesh;
};

}  // namespace engine
