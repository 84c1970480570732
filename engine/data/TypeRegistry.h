#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// A component class and its name in data.
struct ComponentType {
    std::string name;
    const TypeInfo& info;
    std::unique_ptr<Component> (*create)();
    /// Also true for derived classes.
    bool (*matches)(const Component& component);
};

/// Returns the nearest component of the type, on this node or above it. Null if there is none.
Component* FindAbove(Node* node, const ComponentType& type);

/// All component classes that data can use, and all asset classes that a JSON file can name as its type. Each
/// part of the program has a function that registers its classes:
///
///     types.Add<ShopPanel, ShopSlot, PriceTag>();
class TypeRegistry {
public:
    /// Registers classes under their names in the code.
    template <std::derived_from<Component>... T>
    void Add() {
        (Add<T>(ShortName(typeid(T))), ...);
    }
    template <std::derived_from<Component> T>
    void Add(std::string name) {
        CheckFirstBase<T, Component>();
        Add(typeid(T),
            {std::move(name), TypeOf<T>(),
             []() -> std::unique_ptr<Component> { return std::unique_ptr<Component>(new T); },
             [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }});
    }

    /// Registers asset classes whose JSON files name them in a member `"asset": "Name"`. Classes that aren't
    /// described also need a loader.
    template <class... T>
    void AddAssets() {
        (_assets.emplace(ShortName(typeid(T)), AssetKindOf<T>()), ...);
    }

    /// Null if there is none.
    const ComponentType* Find(std::string_view name) const;
    const ComponentType* Of(const Component& component) const;
    const AssetKind* FindAsset(std::string_view name) const;

private:
    void Add(const std::type_info& type, ComponentType description);

    std::unordered_map<std::type_index, ComponentType> _types;
    std::unordered_map<std::string_view, const ComponentType*> _byName;
    std::map<std::string, AssetKind, std::less<>> _assets;
};

}  // namespace engine
