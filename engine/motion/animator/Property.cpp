/*
 * Lets clips read and write fields of nodes and components without knowing their types. `Find`
 * looks up a field by name, and the constructor picks the conversion functions for its type. After
 * that, values travel as up to four floats, or behind an untyped pointer if the type isn't
 * numeric. A `Property` isn't tied to one object: `FindObject` finds the object on a given node,
 * and `Get` and `Set` then work on that object.
 */
#include "engine/motion/animator/Property.h"

namespace engine {

namespace {

/// The properties of nodes that clips can change, with the same names as in templates.
const TypeInfo& NodeType() {
    // It is built once, on first use, and then stays in place. Each `Property` keeps a pointer to
    // a field in it, and comparing properties compares these pointers.
    static const TypeInfo TYPE = [] {
        TypeInfo type(typeid(Node));
        Descriptor<Node> d(type);
        d.Property("position", &Node::AnchoredPosition, &Node::SetAnchoredPosition);
        d.Property("rotation", &Node::LocalRotation, &Node::SetLocalRotation);
        d.Property(
            "scale", [](const Node& n) { return n.LocalScale().XY(); },
            [](Node& n, Vec2 scale) {
                // Clips change only x and y, so z is carried over from the present scale.
                n.SetLocalScale({scale, n.LocalScale().z});
            });
        d.Property("size", &Node::SizeDelta, &Node::SetSizeDelta);
        d.Property("active", &Node::IsActiveSelf, &Node::SetActive);
        return type;
    }();
    return TYPE;
}

/// The properties that all components have.
const TypeInfo& AnyComponentType() {
    static const TypeInfo TYPE = [] {
        TypeInfo type(typeid(Component));
        Descriptor<Component> d(type);
        d.Property("enabled", &Component::IsEnabled, &Component::SetEnabled);
        return type;
    }();
    return TYPE;
}

// The numbers that a type doesn't use are 0.
std::array<float, 4> ToNumbers(float v) {
    return {v};
}
std::array<float, 4> ToNumbers(int v) {
    return {static_cast<float>(v)};
}
std::array<float, 4> ToNumbers(Vec2 v) {
    return {v.x, v.y};
}
std::array<float, 4> ToNumbers(Vec3 v) {
    return {v.x, v.y, v.z};
}
std::array<float, 4> ToNumbers(const Color& v) {
    return {v.r, v.g, v.b, v.a};
}

void FromNumbers(const std::array<float, 4>& n, float& v) {
    v = n[0];
}
void FromNumbers(const std::array<float, 4>& n, int& v) {
    // Interpolation gives fractions, so the value is rounded: 2.6 becomes 3, whereas a cast alone
    // would give 2.
    v = static_cast<int>(std::lround(n[0]));
}
void FromNumbers(const std::array<float, 4>& n, Vec2& v) {
    v = {n[0], n[1]};
}
void FromNumbers(const std::array<float, 4>& n, Vec3& v) {
    v = {n[0], n[1], n[2]};
}
void FromNumbers(const std::array<float, 4>& n, Color& v) {
    v = {n[0], n[1], n[2], n[3]};
}

// This relies on the other types consisting of nothing but floats: a `Color` with four floats
// gives 16 / 4 = 4.
template <class T>
constexpr int NUMBER_COUNT = std::is_arithmetic_v<T> ? 1 : static_cast<int>(sizeof(T) / sizeof(float));

}  // namespace

/// Converts between numbers and the value of a field of a certain type.
struct Property::NumberAccess {
    int count;
    // `of` converts a separate value, such as one just read from data, while `get` and `set` go
    // through the field of an object.
    std::array<float, 4> (*of)(const void* value);
    std::array<float, 4> (*get)(const FieldInfo& field, const void* object);
    void (*set)(const FieldInfo& field, void* object, const std::array<float, 4>& numbers);
};

// The cast at the end tests whether the field holds a `T`. The functions in the table cast without
// a test, so they may be used only with a field that has passed it.
template <class T>
const Property::NumberAccess* Property::AccessAs(const FieldInfo& field) {
    static constexpr NumberAccess ACCESS{
        NUMBER_COUNT<T>, [](const void* value) { return ToNumbers(*static_cast<const T*>(value)); },
        [](const FieldInfo& f, const void* object) {
            return ToNumbers(static_cast<const FieldOf<T>&>(f).Get(object));
        },
        [](const FieldInfo& f, void* object, const std::array<float, 4>& numbers) {
            T value;
            FromNumbers(numbers, value);
            static_cast<const FieldOf<T>&>(f).Set(object, value);
        }};
    return dynamic_cast<const FieldOf<T>*>(&field) ? &ACCESS : nullptr;
}

std::optional<Property> Property::Find(const ComponentType* type, std::string_view name) {
    // The component's own fields come first. Only if none has the name are the common ones
    // searched, such as "enabled".
    const FieldInfo* field = (type ? type->info : NodeType()).FindField(name);
    if (!field && type) field = AnyComponentType().FindField(name);
    if (!field) return std::nullopt;
    return Property(type, *field);
}

Property::Property(const ComponentType* type, const FieldInfo& field)
    : _type(type), _field(&field), _numbers(nullptr) {
    // The first type that fits wins. If none does, as for a bool, the pointer stays null and the
    // value is treated as a whole.
    for (const auto access :
         {&AccessAs<float>, &AccessAs<int>, &AccessAs<Vec2>, &AccessAs<Vec3>, &AccessAs<Color>})
        if (!_numbers) _numbers = access(field);
}

int Property::NumberCount() const {
    return _numbers ? _numbers->count : 0;
}

Property::Value Property::Read(const Json& json, DataReader& reader) const {
    auto value = _field->ReadValue(json, reader);
    if (_numbers) return {_numbers->of(value.get()), nullptr};
    return {{}, std::move(value)};
}

Object* Property::FindObject(Node& node) const {
    if (!_type) return &node;
    // If several components match, the first one that isn't destroyed is used.
    for (const auto& component : node.Components())
        if (!component->IsDestroyed() && _type->matches(*component)) return component.get();
    return nullptr;
}

Property::Value Property::Get(const Object& object) const {
    if (_numbers) return {_numbers->get(*_field, Address(object)), nullptr};
    return {{}, _field->GetValue(Address(object))};
}

void Property::Set(Object& object, const Value& value, unsigned mask) const {
    void* const address = const_cast<void*>(Address(object));
    if (!_numbers) return _field->SetValue(address, value.other.get());
    std::array<float, 4> numbers = value.numbers;
    // With two numbers, the full mask is (1 << 2) - 1 = 3, and nothing needs to be read first.
    // With mask 1, only x is new, and y is taken from the object, because the setter accepts only
    // complete values.
    if (mask != (1u << _numbers->count) - 1) {
        const std::array<float, 4> present = _numbers->get(*_field, address);
        for (unsigned i = 0; i < numbers.size(); ++i)
            if (!(mask >> i & 1)) numbers[i] = present[i];
    }
    _numbers->set(*_field, address, numbers);
}

// The fields expect the address of the `Component` or `Node` part, which can differ from that of
// the `Object` part. The casts aren't checked, so the object must be of the kind that `FindObject`
// returns for this property.
const void* Property::Address(const Object& object) const {
    if (_type) return static_cast<const Component*>(&object);
    return static_cast<const Node*>(&object);
}

}  // namespace engine
