#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Node.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

/// What a clip can change: something of a node, such as "position", or a described field of a component.
/// Numbers, points and colours can be mixed; everything else changes in steps.
class Property {
public:
    struct Value {
        std::array<float, 4> numbers{};
        /// Instead of numbers.
        std::shared_ptr<const void> other;
    };

    /// Of the nodes when there is no type. Nothing when there is no such property.
    static std::optional<Property> Find(const ComponentType* type, std::string_view name);

    /// Null for something of the node itself.
    const ComponentType* Type() const { return _type; }
    /// 0 for what isn't numbers.
    int NumberCount() const;

    Value Read(const Json& json, DataReader& reader) const;

    /// The object that has the property: this node or its component. Null when there is none.
    Object* In(Node& node) const;
    Value Get(const Object& object) const;
    /// Of numbers only those whose bit is in the mask.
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
    /// Null for what isn't numbers.
    const NumberAccess* _numbers;
};

}  // namespace engine
