#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Node.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

/// Something that a clip can change: a property of a node (such as "position"), a field that a component's
/// `Describe` function lists, or whether a component is enabled. Numbers, points and colours are
/// interpolated. All other values change abruptly at each key.
class Property {
public:
    struct Value {
        std::array<float, 4> numbers{};
        /// The value if it isn't made of numbers.
        std::shared_ptr<const void> other;
    };

    /// Returns a property of a component type, or of nodes if `type` is null. Nothing if there is no such
    /// property.
    static std::optional<Property> Find(const ComponentType* type, std::string_view name);

    /// The component type that has the property; null for a property of the node itself.
    const ComponentType* Type() const { return _type; }
    /// 0 if the value isn't made of numbers.
    int NumberCount() const;

    Value Read(const Json& json, DataReader& reader) const;

    /// Returns the object that has the property: `node` or one of its components. Null if it has no such
    /// component.
    Object* FindObject(Node& node) const;
    Value Get(const Object& object) const;
    /// Sets only those numbers whose bit is set in `mask`. A value that isn't made of numbers is set
    /// completely.
    void Set(Object& object, const Value& value, unsigned mask) const;

    bool operator==(const Property&) const = default;

private:
    struct NumberAccess;

    Property(const ComponentType* type, const FieldInfo& field);

    template <class T>
    static const NumberAccess* AccessAs(const FieldInfo& field);
    const void* Address(const Object& object) const;

    const ComponentType* _type;
    const FieldInfo* _field;
    /// Null if the value isn't made of numbers.
    const NumberAccess* _numbers;
};

}  // namespace engine
