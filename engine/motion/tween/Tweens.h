#pragma once

#include <stdexcept>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/data/Resources.h"
#include "engine/motion/tween/ValueTween.h"

namespace engine {

class CanvasGroup;
class Graphic;
class Image;
class LayoutElement;

/// Functions that create tweens. Most take the object to change, the end value and the duration in seconds.
namespace tween {

ValueTween<Vec3> WorldPosition(Node& node, Vec3 to, float seconds);
ValueTween<Vec3> LocalPosition(Node& node, Vec3 to, float seconds);
ValueTween<float> LocalX(Node& node, float to, float seconds);
ValueTween<float> LocalY(Node& node, float to, float seconds);
ValueTween<Vec2> AnchoredPosition(Node& node, Vec2 to, float seconds);
ValueTween<float> AnchoredX(Node& node, float to, float seconds);
ValueTween<float> AnchoredY(Node& node, float to, float seconds);
/// Moves the node from its current position along a smooth curve through all points. The speed is constant if
/// the ease is linear. All positions are local.
Tween LocalPath(Node& node, std::vector<Vec3> points, float seconds);

ValueTween<Vec3> Scale(Node& node, Vec3 to, float seconds);
ValueTween<Vec3> Scale(Node& node, float to, float seconds);
/// In degrees. A change of more than 360 makes more than one turn.
ValueTween<float> Rotation(Node& node, float to, float seconds);
/// Changes `SizeDelta`, which is the size minus the distance between the anchors.
ValueTween<Vec2> Size(Node& node, Vec2 to, float seconds);
ValueTween<Vec2> PreferredSize(LayoutElement& element, Vec2 to, float seconds);

ValueTween<engine::Color> Color(Graphic& graphic, const engine::Color& to, float seconds);
ValueTween<float> Alpha(Graphic& graphic, float to, float seconds);
ValueTween<float> Alpha(CanvasGroup& group, float to, float seconds);
ValueTween<float> Fill(Image& image, float to, float seconds);

/// Changes any value that belongs to the target: `tween::Value(*this, [this] { return _shown; }, [this](float
/// v) { Show(v); }, total, 1)`.
template <class T>
ValueTween<T> Value(Object& target, std::type_identity_t<std::function<T()>> get,
                    std::type_identity_t<std::function<void(const T&)>> set, const T& to, float seconds) {
    return {target, std::move(get), std::move(set), to, seconds};
}

/// Changes a field that the component's `Describe` function lists. `name` is the field's name in data. Throws
/// if there is no such field of type `T`.
template <class T>
ValueTween<T> Field(Component& component, std::string_view name, const T& to, float seconds) {
    const ComponentType* const type = component.GetEngine().Get<Resources>().Types().Of(component);
    const auto* const field = type ? dynamic_cast<const FieldOf<T>*>(type->info.FindField(name)) : nullptr;
    if (!field)
        throw std::logic_error(TypeName(typeid(component)) + " has no field \"" + std::string(name) +
                               "\" of " + TypeName(typeid(T)));
    return {component, [field, &component] { return field->Get(&component); },
            [field, &component](const T& value) { field->Set(&component, value); }, to, seconds};
}

/// Kills the playing tweens and sequences of exactly this object, not those of its components or children.
/// Tweens inside another object's sequence continue.
void KillAll(const Object& target);

}  // namespace tween
}  // namespace engine
