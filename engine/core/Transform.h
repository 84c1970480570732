#pragma once

#include <cstdint>

#include "engine/core/Math.h"

namespace engine {

/// Where a node is and how large: a rectangle anchored to its parent's. A node that is no part of a user
/// interface has an empty rectangle, and its anchored position is simply its place under its parent.
///
/// The anchors are points of the parent's rectangle, from (0, 0) lower left to (1, 1) upper right. Where they
/// are apart the rectangle stretches with its parent. The pivot is the point of the own rectangle that
/// positions mean and that rotation and scale leave in place.
class Transform {
public:
    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    Vec2 Pivot() const { return _pivot; }
    /// The size, less what the anchors stretch.
    Vec2 SizeDelta() const { return _sizeDelta; }
    /// The pivot's place, seen from the anchors.
    Vec2 AnchoredPosition() const { return _anchoredPosition; }
    /// Distances of the lower-left and upper-right corners from their anchors.
    Vec2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
    Vec2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vec2{1, 1} - _pivot); }

    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);
    void SetSizeDelta(Vec2 size);
    void SetAnchoredPosition(Vec2 position);
    /// Each moves its corner and leaves the other where it is.
    void SetOffsetMin(Vec2 offset);
    void SetOffsetMax(Vec2 offset);
    /// Gives the rectangle this size whatever the anchors; axis 0 is the width, 1 the height.
    void SetSize(int axis, float size);
    void SetSize(Vec2 size);
    /// Takes over everything that places the other under its parent.
    void CopyPlace(const Transform& other);

    /// The rectangle in its own space, where the pivot is the origin.
    engine::Rect Rect() const;
    Vec2 Size() const;

    Vec3 LocalPosition() const;
    /// Degrees, counter-clockwise.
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

    /// From the own space to the scene's.
    const Matrix& ToWorld() const;
    /// Around the rectangle in the scene, also when it is turned.
    engine::Rect WorldBounds() const;
    /// The same in another object's own space.
    engine::Rect BoundsIn(const Transform& other) const;

    /// Differs once the place or size in the scene may have changed since ToWorld was last asked for.
    std::uint32_t PlacementVersion() const { return _placementVersion; }
    /// Counts placement changes of all nodes: while it stands still, nothing has moved anywhere.
    static std::uint64_t Moves() { return _moves; }

protected:
    Transform() = default;
    ~Transform() = default;

    void AttachTo(const Transform* parent) {
        _parentTransform = parent;
        Moved();
    }

    /// Whether each move is told through NoteMove.
    bool _isWatched = false;

private:
    virtual void ForEachChildTransform(void (*visit)(Transform&)) = 0;
    /// Called at the first move after the place or size was last asked for.
    virtual void NoteMove(Vec2 formerSize) = 0;

    void Moved();
    void Refresh() const;
    /// The point of the parent's space from which the anchored position counts.
    Vec2 AnchorPoint() const;

    static std::uint64_t _moves;

    const Transform* _parentTransform = nullptr;

    Vec2 _anchorMin{0.5f, 0.5f};
    Vec2 _anchorMax{0.5f, 0.5f};
    Vec2 _pivot{0.5f, 0.5f};
    Vec2 _sizeDelta;
    Vec2 _anchoredPosition;
    float _z = 0;
    float _rotation = 0;
    Vec3 _scale{1, 1, 1};

    /// While clean, all ancestors are clean too.
    mutable bool _isClean = false;
    mutable Vec2 _size;
    mutable Matrix _toWorld;
    std::uint32_t _placementVersion = 0;
};

}  // namespace engine
