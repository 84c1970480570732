/*
 * Works out where a node's rectangle lies from its anchors, offsets, rotation, scale and parent. A
 * setter stores its input and calls `Moved`, which marks the node and its descendants as outdated.
 * Nothing is recomputed until `Size` or `ToWorld` calls `Refresh`, which brings the ancestors up
 * to date first. Setters that take an actual size or a world value convert it with the parent's
 * state at that moment, so a later change of the parent still carries the node along.
 */
#include "engine/core/Transform.h"

namespace engine {
namespace {

/// Returns the factor by which `part` must be multiplied to get `whole`; 0 if `part` is 0.
float Ratio(float whole, float part) {
    return part == 0 ? 0 : whole / part;
}

/// Returns the bounding box of the rectangle after the transform `m`.
Rect Around(const Rect& rect, const Matrix& m) {
    const Vec2 center = m.Point(rect.Center());
    const Vec2 halfX = m.x * (rect.size.x / 2);
    const Vec2 halfY = m.y * (rect.size.y / 2);
    // The absolute parts of both half edges add up to the box's half size. A 4 by 2 rectangle
    // turned by 90 degrees has the half edges (0, 2) and (-1, 0), which gives (1, 2), a box of 2
    // by 4.
    const Vec2 half{std::abs(halfX.x) + std::abs(halfY.x), std::abs(halfX.y) + std::abs(halfY.y)};
    return Rect::FromMinMax(center - half, center + half);
}

}  // namespace

std::uint64_t Transform::_moves = 0;

void Transform::SetAnchors(Vec2 min, Vec2 max) {
    // Setting an equal value must not count as a move, or it would outdate the whole subtree for
    // nothing.
    if (_anchorMin == min && _anchorMax == max) return;
    _anchorMin = min;
    _anchorMax = max;
    Moved();
}

void Transform::SetPivot(Vec2 pivot) {
    if (_pivot == pivot) return;
    _pivot = pivot;
    Moved();
}

void Transform::SetSizeDelta(Vec2 size) {
    if (_sizeDelta == size) return;
    _sizeDelta = size;
    Moved();
}

void Transform::SetAnchoredPosition(Vec2 position) {
    if (_anchoredPosition == position) return;
    _anchoredPosition = position;
    Moved();
}

void Transform::SetOffsetMin(Vec2 offset) {
    // Must be computed before the setters run, because `OffsetMin` reads both fields that they
    // change. With size 100, pivot 0.5 and position 0, moving the corner from -50 to -30 gives
    // size 80 and position 10, so the other corner stays at 50.
    const Vec2 change = offset - OffsetMin();
    SetSizeDelta(_sizeDelta - change);
    SetAnchoredPosition(_anchoredPosition + change * (Vec2{1, 1} - _pivot));
}

void Transform::SetOffsetMax(Vec2 offset) {
    const Vec2 change = offset - OffsetMax();
    SetSizeDelta(_sizeDelta + change);
    SetAnchoredPosition(_anchoredPosition + change * _pivot);
}

void Transform::SetMaxWidth(float width) {
    if (_maxWidth == width) return;
    _maxWidth = width;
    Moved();
}

void Transform::SetSize(int axis, float size) {
    Vec2 delta = _sizeDelta;
    const float parentSize = _parentTransform ? _parentTransform->Size()[axis] : 0;
    // In a parent 200 wide, with anchors at 0 and 1, a width of 150 is stored as -50.
    delta[axis] = size - parentSize * (_anchorMax[axis] - _anchorMin[axis]);
    SetSizeDelta(delta);
}

void Transform::SetSize(Vec2 size) {
    SetSize(0, size.x);
    SetSize(1, size.y);
}

void Transform::CopyTransform(const Transform& other) {
    _anchorMin = other._anchorMin;
    _anchorMax = other._anchorMax;
    _pivot = other._pivot;
    _sizeDelta = other._sizeDelta;
    _maxWidth = other._maxWidth;
    _anchoredPosition = other._anchoredPosition;
    _z = other._z;
    _rotation = other._rotation;
    _scale = other._scale;
    Moved();
}

Rect Transform::Rect() const {
    const Vec2 size = Size();
    return {-(_pivot * size), size};
}

Vec2 Transform::Size() const {
    Refresh();
    return _size;
}

Vec3 Transform::LocalPosition() const {
    return {AnchorPoint() + _anchoredPosition, _z};
}

void Transform::SetLocalPosition(Vec3 position) {
    // z isn't part of the matrix, and `WorldPosition` adds it up on each call, so changing it
    // needs no `Moved`.
    _z = position.z;
    SetAnchoredPosition(position.XY() - AnchorPoint());
}

void Transform::SetLocalRotation(float degrees) {
    if (_rotation == degrees) return;
    _rotation = degrees;
    Moved();
}

void Transform::SetLocalScale(Vec3 scale) {
    if (_scale == scale) return;
    _scale = scale;
    Moved();
}

Vec3 Transform::WorldPosition() const {
    float z = 0;
    for (const Transform* t = this; t; t = t->_parentTransform) z += t->_z;
    return {ToWorld().origin, z};
}

float Transform::WorldRotation() const {
    return _rotation + (_parentTransform ? _parentTransform->WorldRotation() : 0);
}

Vec3 Transform::WorldScale() const {
    if (!_parentTransform) return _scale;
    const Vec3 parent = _parentTransform->WorldScale();
    return {_scale.x * parent.x, _scale.y * parent.y, _scale.z * parent.z};
}

void Transform::SetWorldPosition(Vec3 position) {
    if (!_parentTransform) return SetLocalPosition(position);
    const Vec3 parent = _parentTransform->WorldPosition();
    // `WorldPosition` only sums z, without scaling it, so subtracting the parent's sum is the
    // exact reverse.
    SetLocalPosition({_parentTransform->ToWorld().Inverse().Point(position.XY()), position.z - parent.z});
}

void Transform::SetWorldRotation(float degrees) {
    SetLocalRotation(degrees - (_parentTransform ? _parentTransform->WorldRotation() : 0));
}

void Transform::SetWorldScale(Vec3 scale) {
    const Vec3 parent = _parentTransform ? _parentTransform->WorldScale() : Vec3(1, 1, 1);
    SetLocalScale({Ratio(scale.x, parent.x), Ratio(scale.y, parent.y), Ratio(scale.z, parent.z)});
}

const Matrix& Transform::ToWorld() const {
    Refresh();
    return _toWorld;
}

Rect Transform::WorldBounds() const {
    return Around(Rect(), ToWorld());
}

Rect Transform::BoundsIn(const Transform& other) const {
    // The right-hand matrix applies first: from this node to the scene, then into the other node.
    return Around(Rect(), other.ToWorld().Inverse() * ToWorld());
}

void Transform::Moved() {
    ++_moves;
    // If this node is already marked as outdated, so is everything below it.
    if (!_isClean) return;
    _isClean = false;
    ++_placementVersion;
    // `_size` still holds the last computed size here, since only `Refresh` overwrites it.
    if (_isWatched) NoteMove(_size);
    ForEachChildTransform([](Transform& child) { child.Moved(); });
}

void Transform::Refresh() const {
    if (_isClean) return;
    _size = _sizeDelta;
    if (_parentTransform) _size += _parentTransform->Size() * (_anchorMax - _anchorMin);
    // The limit applies after stretching: in a parent 1000 wide, a size delta of -40 gives 960,
    // which a limit of 600 cuts to 600.
    if (_anchorMin.x != _anchorMax.x) _size.x = std::min(_size.x, _maxWidth);

    const Vec2 right = _rotation == 0 ? Vec2{1, 0} : DirectionAt(_rotation);
    const Matrix local{right * _scale.x, Vec2{-right.y, right.x} * _scale.y,
                       AnchorPoint() + _anchoredPosition};
    // Asking the parent for its matrix also refreshes it, so a clean node never has an outdated
    // ancestor. `Moved` relies on this when it stops at an outdated node.
    _toWorld = _parentTransform ? _parentTransform->ToWorld() * local : local;
    _isClean = true;
}

Vec2 Transform::AnchorPoint() const {
    if (!_parentTransform) return {};
    const engine::Rect parent = _parentTransform->Rect();
    // The pivot picks the point between the anchors: 0.2 and 0.6 with pivot 0.5 give 0.4. In a
    // parent 100 wide whose rectangle starts at -50, that is -10.
    const Vec2 anchor = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
    return parent.position + parent.size * anchor;
}

}  // namespace engine
