#pragma once

#include <cstdint>
#include <limits>

#include "engine/core/Math.h"

namespace engine {

/// The position and size of a node: a rectangle anchored to its parent's. A node outside user interfaces
/// usually has an empty rectangle, and its anchored position is simply its position relative to its parent.
///
/// The anchors are points of the parent's rectangle, from (0, 0) at the lower left to (1, 1) at the upper
/// right. If the two differ, the rectangle stretches with its parent. The pivot is a point of the node's own
/// rectangle, on the same scale: positions refer to it, and the node rotates and scales around it.
class Transform {
public:
    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    Vec2 Pivot() const { return _pivot; }
    /// The size minus the distance between the anchors.
    Vec2 SizeDelta() const { return _sizeDelta; }
    /// The pivot's position relative to the anchors.
    Vec2 AnchoredPosition() const { return _anchoredPosition; }
    /// The positions of the lower-left and upper-right corners relative to their anchors.
    Vec2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
    Vec2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vec2{1, 1} - _pivot); }
    /// The largest width of a node that stretches horizontally. Where there is more space, the pivot stays in
    /// place, so a node with its pivot in the middle is centred. The offsets don't change.
    float MaxWidth() const { return _maxWidth; }

    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);
    void SetSizeDelta(Vec2 size);
    void SetAnchoredPosition(Vec2 position);
    /// Each moves one corner and leaves the other where it is.
    void SetOffsetMin(Vec2 offset);
    void SetOffsetMax(Vec2 offset);
    void SetMaxWidth(float width);
    /// Sets the actual size, regardless of the anchors. Axis 0 is the width, 1 the height.
    void SetSize(int axis, float size);
    void SetSize(Vec2 size);
    /// Copies the other's anchors, pivot, size delta, largest width, anchored position, z, rotation and
    /// scale.
    void CopyTransform(const Transform& other);

    /// The rectangle in local coordinates, in which the pivot is the origin.
    engine::Rect Rect() const;
    Vec2 Size() const;

    Vec3 LocalPosition() const;
    /// In degrees, counter-clockwise.
    float LocalRotation() const { return _rotation; }
    Vec3 LocalScale() const { return _scale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(float degrees);
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3(scale, scale, scale)); }

    Vec3 WorldPosition() const;
    float WorldRotation() const;
    Vec3 WorldScale() const;
    void SetWorldPosition(Vec3 position);
    void SetWorldRotation(float degrees);
    void SetWorldScale(Vec3 scale);

    /// The matrix that converts local coordinates to scene coordinates.
    const Matrix& ToWorld() const;
    /// The bounding box in scene coordinates, even if the node is rotated.
    engine::Rect WorldBounds() const;
    /// The bounding box in the local coordinates of another node.
    engine::Rect BoundsIn(const Transform& other) const;

    /// If this number is the same as at the last call to `ToWorld`, the node hasn't moved or changed its size
    /// in the scene since.
    std::uint32_t PlacementVersion() const { return _placementVersion; }
    /// While this number stays the same, no node has moved or changed its size. Changes of z alone don't
    /// count.
    static std::uint64_t Moves() { return _moves; }

protected:
    Transform() = default;
    ~Transform() = default;

    void AttachTo(const Transform* parent) {
        _parentTransform = parent;
        Moved();
    }

    /// Set by `Node::Watch`. Moves are then reported through `NoteMove`, and the node also records changes of
    /// its children.
    bool _isWatched = false;

private:
    virtual void ForEachChildTransform(void (*visit)(Transform&)) = 0;
    /// Called for a watched node at its first move or change of size since `Size` or `ToWorld` was last
    /// called.
    virtual void NoteMove(Vec2 formerSize) = 0;

    void Moved();
    void Refresh() const;
    /// The point in the parent's local coordinates to which the anchored position is relative.
    Vec2 AnchorPoint() const;

    static std::uint64_t _moves;

    const Transform* _parentTransform = nullptr;

    Vec2 _anchorMin{0.5f, 0.5f};
    Vec2 _anchorMax{0.5f, 0.5f};
    Vec2 _pivot{0.5f, 0.5f};
    Vec2 _sizeDelta;
    float _maxWidth = std::numeric_limits<float>::infinity();
    Vec2 _anchoredPosition;
    float _z = 0;
    float _rotation = 0;
    Vec3 _scale{1, 1, 1};

    /// Whether `_size` and `_toWorld` are up to date. If so, those of all ancestors are, too.
    mutable bool _isClean = false;
    mutable Vec2 _size;
    mutable Matrix _toWorld;
    std::uint32_t _placementVersion = 0;
};

}  // namespace engine
