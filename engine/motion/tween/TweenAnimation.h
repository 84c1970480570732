#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/motion/tween/Ease.h"
#include "engine/motion/tween/Tween.h"

namespace engine {

/// What a TweenAnimation changes.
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

/// A tween that data describes, such as the way in which a panel comes or goes. It plays when it is told to.
class TweenAnimation : public Component {
public:
    static void Describe(Descriptor<TweenAnimation>& d);

    TweenKind Kind() const { return _kind; }
    /// What the tween is for: the node, or its component that has the value. Null when it has none.
    Object* Target() const;

    const Vec3& EndValue() const { return _to; }
    /// For the tweens made from now on.
    void SetEndValue(const Vec3& value) { _to = value; }

    /// Makes the tween anew and plays it from the beginning; the last one is killed.
    Tween Play();
    /// The last one made.
    Tween GetTween() const { return _tween; }

private:
    Tween Make(Object& target) const;

    /// The own node when it isn't stated.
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
