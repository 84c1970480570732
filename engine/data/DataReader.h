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
class WidgetParameters;
struct ComponentType;

/// Identifies a component class or an interface at run time.
struct ComponentKind {
    const std::type_info& type;
    bool (*matches)(const Component& component);
};

/// Identifies a class of assets at run time. `read` creates an asset from JSON; it is null if the class needs
/// a loader.
struct AssetKind {
    const std::type_info& type;
    std::shared_ptr<const void> (*read)(const Json& json, DataReader& reader) = nullptr;
};

/// The context for reading fields from data: the theme, the nodes that references can lead to, and the
/// resources. Errors are logged with their position in the file, and reading continues.
class DataReader {
public:
    explicit DataReader(Resources& resources) : _resources(resources) {}

    /// Sets the node from which references start. Those beginning with "/" start from its topmost ancestor.
    void SetNode(Node& node) { _node = &node; }
    Node* GetNode() const { return _node; }
    /// Sets the widgets' parameters, which resolve references such as "Buy.text".
    void SetParameters(const WidgetParameters& parameters) { _parameters = &parameters; }
    /// Makes the references in a field's `value` start from `node`. If `value` was copied from an `original`
    /// whose references already start from another node, they start from there, too.
    void StartPathsAt(Node& node, const Json& value, const Json& original);

    void Error(const Json& at, std::string_view what);
    int ErrorCount() const { return _errorCount; }

    /// Looks up a string such as "@gap" in the theme, and returns any other value unchanged. Null, with an
    /// error in the log, if the theme has no such value of this kind.
    const Json* Constant(const Json& json, Json::Kind kind);

    /// Reads a list with exactly as many numbers as `numbers`, or a single number for all of them. Returns
    /// false if there were errors.
    bool ReadNumbers(const Json& json, std::span<float> numbers);
    /// Reads the members of `json` into the described fields of `object`. Unknown members are errors, except
    /// for `reserved`, which the caller reads.
    void ReadFields(const Json& json, void* object, const TypeInfo& type, std::string_view reserved = {});

    /// Finds a node by a path such as "Panel/Title", "../Other", "." or "/Panel". "Buy.text" is the part of
    /// the widget "Buy" that its parameter "text" sets. JSON null is allowed and returns null.
    Node* FindNode(const Json& path);
    /// Finds a component by the path of its node. If several components of that node fit, the path must be of
    /// the form "path:Type" or "path:Type[1]".
    Component* FindComponent(const Json& path, const ComponentKind& kind);
    Component* FindComponent(const Json& at, std::string_view path, const ComponentKind& kind);
    std::shared_ptr<const void> LoadAsset(const Json& path, const AssetKind& kind);

    const TypeRegistry& Types() const;
    const ComponentType* FindType(const Json& at, std::string_view name);

private:
    Node* FindNode(const Json& at, std::string_view path);
    Node* FindPart(const Json& at, const Node& widget, std::string_view parameter);
    void CheckDirectAccess(const Json& at, const Node& node);

    Resources& _resources;
    Node* _node = nullptr;
    const WidgetParameters* _parameters = nullptr;
    std::unordered_map<const Json*, Node*> _starts;
    int _errorCount = 0;
    std::string _lastError;
};

}  // namespace engine
