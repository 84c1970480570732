/*
 * Creates tweens for properties of nodes and canvas components. The property functions pass a
 * getter, a setter and an end value to `Make`, which binds them to the target; the two axis
 * templates do this for a single coordinate of a position. `LocalPath` builds its tween directly:
 * the tweened value is a share from 0 to 1, which a `PointPath` turns into a position.
 */
#include "engine/motion/tween/Tweens.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/motion/MotionStage.h"
#include "engine/motion/tween/PointPath.h"

namespace engine::tween {

namespace {

// Getter and setter may be member functions or lambdas, as `std::invoke` accepts both. They are
// copied into the closures, but the target is held by plain reference, so the closures must not
// run after it is destroyed. `TweenRun` checks its own `Ref` to the target before it starts a
// move.
template <class T, class Target, class Getter, class Setter>
ValueTween<T> Make(Target& target, Getter get, Setter set, const T& to, float seconds) {
    return {target, [&target, get] { return std::invoke(get, target); },
            [&target, set](const T& value) { std::invoke(set, target, value); }, to, seconds};
}

template <float Vec3::*AXIS>
ValueTween<float> LocalAxis(Node& node, float to, float seconds) {
    // Reads the whole position again for each change and replaces one coordinate. This way
    // `LocalX` and `LocalY` can run on the same node at once without undoing each other's work.
    const auto set = [](Node& n, float value) {
        Vec3 position = n.LocalPosition();
        position.*AXIS = value;
        n.SetLocalPosition(position);
    };
    return Make(
        node, [](const Node& n) { return n.LocalPosition().*AXIS; }, set, to, seconds);
}

template <float Vec2::*AXIS>
ValueTween<float> AnchoredAxis(Node& node, float to, float seconds) {
    // As in `LocalAxis`, the other coordinate is read afresh, so that it keeps changes made
    // meanwhile.
    const auto set = [](Node& n, float value) {
        Vec2 position = n.AnchoredPosition();
        position.*AXIS = value;
        n.SetAnchoredPosition(position);
    };
    return Make(
        node, [](const Node& n) { return n.AnchoredPosition().*AXIS; }, set, to, seconds);
}

}  // namespace

ValueTween<Vec3> WorldPosition(Node& node, Vec3 to, float seconds) {
    return Make(node, &Node::WorldPosition, &Node::SetWorldPosition, to, seconds);
}

ValueTween<Vec3> LocalPosition(Node& node, Vec3 to, float seconds) {
    return Make(node, &Node::LocalPosition, &Node::SetLocalPosition, to, seconds);
}

ValueTween<float> LocalX(Node& node, float to, float seconds) {
    return LocalAxis<&Vec3::x>(node, to, seconds);
}

ValueTween<float> LocalY(Node& node, float to, float seconds) {
    return LocalAxis<&Vec3::y>(node, to, seconds);
}

ValueTween<Vec2> AnchoredPosition(Node& node, Vec2 to, float seconds) {
    return Make(node, &Node::AnchoredPosition, &Node::SetAnchoredPosition, to, seconds);
}

ValueTween<float> AnchoredX(Node& node, float to, float seconds) {
    return AnchoredAxis<&Vec2::x>(node, to, seconds);
}

ValueTween<float> AnchoredY(Node& node, float to, float seconds) {
    return AnchoredAxis<&Vec2::y>(node, to, seconds);
}

Tween LocalPath(Node& node, std::vector<Vec3> points, float seconds) {
    // Shared by both closures: `begin` fills in the path, and the setter reads it afterwards. It
    // is empty until then, so `begin` must come first.
    const auto path = std::make_shared<PointPath>();
    const auto begin = [&node, path, points = std::move(points)]() mutable {
        // The path starts where the node is when the tween begins, not where it was when the tween
        // was created. If `points` already starts there, `PointPath` drops the duplicate. The
        // points are moved out, so this closure can do its work only once.
        points.insert(points.begin(), node.LocalPosition());
        *path = PointPath(std::move(points));
        return 0.0f;
    };
    // An ease that leaves the range from 0 to 1 doesn't carry the node past the path, because `At`
    // returns the first or last point there.
    return ValueTween<float>(
        node, begin, [&node, path](float share) { node.SetLocalPosition(path->At(share)); }, 1, seconds);
}

ValueTween<Vec3> Scale(Node& node, Vec3 to, float seconds) {
    const auto set = [](Node& n, Vec3 scale) { n.SetLocalScale(scale); };
    return Make(node, &Node::LocalScale, set, to, seconds);
}

ValueTween<Vec3> Scale(Node& node, float to, float seconds) {
    // The braces select the `Vec3` overload, so 1.1 becomes {1.1, 1.1, 1.1}.
    return Scale(node, {to, to, to}, seconds);
}

ValueTween<float> Rotation(Node& node, float to, float seconds) {
    return Make(node, &Node::LocalRotation, &Node::SetLocalRotation, to, seconds);
}

ValueTween<Vec2> Size(Node& node, Vec2 to, float seconds) {
    return Make(node, &Node::SizeDelta, &Node::SetSizeDelta, to, seconds);
}

ValueTween<Vec2> PreferredSize(LayoutElement& element, Vec2 to, float seconds) {
    return Make(element, &LayoutElement::Preferred, &LayoutElement::SetPreferred, to, seconds);
}

// The type needs its namespace here, because this function has the same name and hides it.
ValueTween<engine::Color> Color(Graphic& graphic, const engine::Color& to, float seconds) {
    return Make(graphic, &Graphic::GetColor, &Graphic::SetColor, to, seconds);
}

ValueTween<float> Alpha(Graphic& graphic, float to, float seconds) {
    return Make(
        graphic, [](const Graphic& g) { return g.GetColor().a; }, &Graphic::SetAlpha, to, seconds);
}

ValueTween<float> Alpha(CanvasGroup& group, float to, float seconds) {
    return Make(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, to, seconds);
}

ValueTween<float> Fill(Image& image, float to, float seconds) {
    return Make(image, &Image::FillAmount, &Image::SetFillAmount, to, seconds);
}

// Works without handles: runs register with this stage in `TweenRun::Play`.
void KillAll(const Object& target) {
    Engine::Current().Get<MotionStage>().KillTweens(target);
}

}  // namespace engine::tween
