#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/motion/tween/Ease.h"
#include "engine/motion/tween/Tween.h"

namespace engine {

/// The property that a `TweenAnimation` changes.
enum class TweenKind {
    WorldPosition,
    LocalPosition,
    AnchoredPosition,
    Scale,
    Rotation,
    Size,
    PreferredSize,
    Color,
    Alpha,
    Fill
};

template <>
struct EnumNames<TweenKind> {
    static constexpr std::pair<std::string_view, TweenKind> VALUES[] = {
        {"worldPosition", TweenKind::WorldPosition},
        {"localPosition", TweenKind::LocalPosition},
        {"position", TweenKind::AnchoredPosition},
        {"scale", TweenKind::Scale},
        {"rotation", TweenKind::Rotation},
        {"size", TweenKind::Size},
        {"preferredSize", TweenKind::PreferredSize},
        {"color", TweenKind::Color},
        {"alpha", TweenKind::Alpha},
        {"fill", TweenKind::Fill}};
};

/// A tween defined in data, such as the animation that shows or hides a panel. It plays only when `Play` is
/// called.
class TweenAnimation : public Component {
public:
    static void Describe(Descriptor<TweenAnimation>& d);

    TweenKind Kind() const { return _kind; }
    /// Returns the object that has the animated property: the target node or one of its components. Null if
    /// there is no such object.
    Object* Target() const;

    const Vec3& EndValue() const { return _to; }
    /// Affects only later calls to `Play`.
    void SetEndValue(const Vec3& value) { _to = value; }

    /// Kills the previous tween, then creates a new one and plays it from the beginning.
    Tween Play();
    /// The tween that `Play` created last.
    Tween GetTween() const { return _tween; }

private:
    Tween Make(Object& target) const;

    /// The component's own node if data doesn't set a target.
    std::optional<Ref<Node>> _target;
    TweenKind _kind = TweenKind::AnchoredPosition;
    std::optional<Vec3> _from;
    Vec3 _to;
    Color _color;
    float _duration = 0.3f;
    float _delay = 0;
    Easing _ease;
    bool _isRealTime = false;
    Tween _tween;
};

}  // namespace engine
