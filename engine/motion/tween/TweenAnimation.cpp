/*
 * Builds a tween from fields that data fills in and plays it on request. `Target` picks the object
 * that has the animated property, `Make` casts it back to its type and creates the tween, and
 * `Play` joins the two and applies ease, delay and time mode. The choices in `Target` and `Make`
 * must match, since all casts but the one to `CanvasGroup` are unchecked.
 */
#include "engine/motion/tween/TweenAnimation.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/core/Log.h"
#include "engine/motion/tween/Tweens.h"

namespace engine {

namespace {

/// Sets the start value, if there is one. A tween of fewer than three numbers uses only the first ones.
Tween StartFrom(ValueTween<Vec3> tween, const std::optional<Vec3>& from) {
    return from ? tween.From(*from) : tween;
}
Tween StartFrom(ValueTween<Vec2> tween, const std::optional<Vec3>& from) {
    return from ? tween.From(from->XY()) : tween;
}
Tween StartFrom(ValueTween<float> tween, const std::optional<Vec3>& from) {
    // A `from` of {0.5, 2, 3} starts the tween at 0.5.
    return from ? tween.From(from->x) : tween;
}

}  // namespace

void TweenAnimation::Describe(Descriptor<TweenAnimation>& d) {
    d.Field("target", &TweenAnimation::_target);
    d.Field("kind", &TweenAnimation::_kind);
    d.Field("from", &TweenAnimation::_from);
    d.Field("to", &TweenAnimation::_to);
    d.Field("color", &TweenAnimation::_color);
    d.Field("duration", &TweenAnimation::_duration);
    d.Field("delay", &TweenAnimation::_delay);
    d.Field("ease", &TweenAnimation::_ease);
    d.Field("realTime", &TweenAnimation::_isRealTime);
    d.Methods<&TweenAnimation::Play>();
}

Object* TweenAnimation::Target() const {
    // If data sets a target but the reference yields no node, the result is null, not the
    // component's own node.
    Node* const node = _target ? _target->Get() : &Owner();
    if (!node) return nullptr;
    switch (_kind) {
        case TweenKind::PreferredSize:
            return node->Get<LayoutElement>();
        case TweenKind::Fill:
            return node->Get<Image>();
        case TweenKind::Color:
            return node->Get<Graphic>();
        case TweenKind::Alpha:
            // The group wins if a node has both. `Make` finds out by a `dynamic_cast` which of the
            // two it was given.
            if (CanvasGroup* const group = node->Get<CanvasGroup>()) return group;
            return node->Get<Graphic>();
        default:
            return node;
    }
}

Tween TweenAnimation::Play() {
    // Otherwise the old and the new tween would both keep setting the same property.
    _tween.Kill();
    if (Object* const target = Target()) {
        _tween = Make(*target);
        _tween.SetEase(_ease).SetDelay(_delay).SetRealTime(_isRealTime);
    } else {
        // The handle returned below is then still the one from the previous call, or empty if
        // there was none.
        log::Error("the node or component to animate is missing", this);
    }
    return _tween;
}

Tween TweenAnimation::Make(Object& target) const {
    switch (_kind) {
        case TweenKind::PreferredSize:
            return StartFrom(tween::PreferredSize(static_cast<LayoutElement&>(target), _to.XY(), _duration),
                             _from);
        case TweenKind::Fill:
            return StartFrom(tween::Fill(static_cast<Image&>(target), _to.x, _duration), _from);
        case TweenKind::Color:
            // Takes its end value from `_color`. `_from` has no effect here.
            return tween::Color(static_cast<Graphic&>(target), _color, _duration);
        case TweenKind::Alpha:
            if (auto* const group = dynamic_cast<CanvasGroup*>(&target))
                return StartFrom(tween::Alpha(*group, _to.x, _duration), _from);
            return StartFrom(tween::Alpha(static_cast<Graphic&>(target), _to.x, _duration), _from);
        default:
            break;
    }
    // For the remaining kinds, `Target` returned the node itself, so this cast holds. A new kind
    // that animates a component needs a case in `Target` and in the switch above.
    Node& node = static_cast<Node&>(target);
    switch (_kind) {
        case TweenKind::WorldPosition:
            return StartFrom(tween::WorldPosition(node, _to, _duration), _from);
        case TweenKind::LocalPosition:
            return StartFrom(tween::LocalPosition(node, _to, _duration), _from);
        case TweenKind::Scale:
            return StartFrom(tween::Scale(node, _to, _duration), _from);
        case TweenKind::Rotation:
            return StartFrom(tween::Rotation(node, _to.x, _duration), _from);
        case TweenKind::Size:
            return StartFrom(tween::Size(node, _to.XY(), _duration), _from);
        default:
            // Only `AnchoredPosition` gets here, as all other kinds have their own case.
            return StartFrom(tween::AnchoredPosition(node, _to.XY(), _duration), _from);
    }
}

}  // namespace engine
