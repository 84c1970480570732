#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>

#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "engine/data/Json.h"

namespace engine {

class DataReader;
class Resources;
class TypeInfo;
class TypeRegistry;
class Words;
struct ComponentType;

/// A class of component, or an interface, for those who don't know it.
struct ComponentKind {
    const std::type_info& type;
    bool (*matches)(const Component& component);
};

/// A class of asset. `read` makes one from JSON; null where only a loader can.
struct AssetKind {
    const std::type_info& type;
    std::shared_ptr<const void> (*read)(const Json& json, DataReader& reader) = nullptr;
};

/// What the reading of fields needs to know besides the value: the theme, the nodes that references lead to,
/// the resources. Reports whatever is wrong, with its place, and lets the reading go on.
class DataReader {
public:
    explicit DataReader(Resources& resources) : _resources(resources) {}

    /// Where references start from; those beginning with "/" from the topmost node above it.
    void SetNode(Node& node) { _node = &node; }
    Node* GetNode() const { return _node; }
    /// What references such as "Buy.text" mean.
    void SetWords(const Words& words) { _words = &words; }
    /// Lets the references in a field's value start from another node, or from where those in the value that
    /// it was copied from do.
    void StartPathsAt(Node& node, const Json& value, const Json& original);

    void Error(const Json& at, std::string_view what);
    int ErrorCount() const { return _errorCount; }

    /// Follows a text such as "@gap" into the theme, to a value of this kind. Everything else stands for
    /// itself. Null when the theme has no such value, which is reported.
    const Json* Constant(const Json& json, Json::Kind kind);

    /// A list of as many numbers, or one number for all.
    bool ReadNumbers(const Json& json, std::span<float> numbers);
    /// Sets the fields that `json` names in a described object. A member `reserved` is left to the caller.
    void ReadFields(const Json& json, void* object, const TypeInfo& type, std::string_view reserved = {});

    /// By a path such as "Panel/Title", "../Other", "." or "/Panel"; "Buy.text" is the part of the widget
    /// "Buy" that its word leads to. JSON null is no reference and answers null.
    Node* FindNode(const Json& path);
    /// By its node's path, or "path:Type" and "path:Type[1]" where several components fit.
    Component* FindComponent(const Json& path, const ComponentKind& kind);
    Component* FindComponent(const Json& at, std::string_view path, const ComponentKind& kind);
    std::shared_ptr<const void> LoadAsset(const Json& path, const AssetKind& kind);

    const TypeRegistry& Types() const;
    const ComponentType* FindType(const Json& at, std::string_view name);

private:
    Node* FindNode(const Json& at, std::string_view path);
    Node* FindPart(const Json& at, const Node& widget, std::string_view word);
    void RefuseToReachInto(const Json& at, const Node& node);

    Resources& _resources;
    Node* _node = nullptr;
    const Words* _words = nullptr;
    std::unordered_map<const Json*, Node*> _starts;
    int _errorCount = 0;
    std::string _lastError;
};

}  // namespace engine
