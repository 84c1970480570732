/*
 * Resolves what data refers to (theme constants, nodes, components and assets) and fills an
 * object's described fields from JSON. ReadFields hands this reader to each field that is present,
 * so that reading a value can use the lookups here. References start from `_node`, which
 * ReadFields swaps for a field whose value is in `_starts`, so SetNode and StartPathsAt must come
 * before the reading that depends on them. A failure is logged and counted and doesn't end the
 * reading; callers notice it by comparing ErrorCount before and after a step.
 */
#include "engine/data/DataReader.h"

#include <algorithm>
#include <charconv>
#include <exception>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/data/WidgetParameters.h"

namespace engine {

namespace {

std::string Quote(std::string_view text) {
    return '"' + std::string(text) + '"';
}

// A float may be given as any number, while the other kinds must match exactly.
bool Fits(const Json& value, Json::Kind kind) {
    return value.Is(kind) || (kind == Json::Kind::Float && value.IsNumber());
}

/// Returns the theme's constant with this name, from the first section in which it is of the given kind or
/// refers to another constant. "section/name" searches only that section.
const Json* FindConstant(const Json& theme, std::string_view name, Json::Kind kind) {
    // Without a slash this is npos, and npos + 1 wraps to 0, so the substr below takes the whole
    // name. For "sizes/gap" it is 5, which gives the section "sizes" and the name "gap".
    const std::size_t slash = name.find('/');
    for (const Json::Member& section : theme.Members()) {
        if (slash != std::string_view::npos && section.name != name.substr(0, slash)) continue;
        const Json* const value = section.value.Find(name.substr(slash + 1));
        // Sections may share a name for values of different kinds, so one that doesn't fit is
        // passed over. A reference is accepted unseen, because its kind shows only when Constant
        // follows it.
        if (value && (Fits(*value, kind) || (value->AsText() && value->AsText()->starts_with('@'))))
            return value;
    }
    return nullptr;
}

/// Removes an index such as "[2]" from the end of a type's name and returns it.
std::optional<std::size_t> TakeIndex(std::string_view& type) {
    const std::size_t bracket = type.find('[');
    if (bracket == std::string_view::npos) return std::nullopt;
    std::size_t index = 0;
    // This must come before `type` is cut, since the range ends at its full size. Parsing stops at
    // the closing bracket: "Label[2]" gives 2 and leaves "Label".
    std::from_chars(type.data() + bracket + 1, type.data() + type.size(), index);
    type = type.substr(0, bracket);
    return index;
}

/// Removes a widget parameter such as ".text" from the end of a path and returns its name.
std::string_view TakeParameter(std::string_view& path) {
    const std::size_t dot = path.rfind('.');
    const std::string_view parameter = dot == std::string_view::npos ? "" : path.substr(dot + 1);
    // Dots also occur in "." and "..", which leave nothing after the last dot, and in "../Other",
    // which leaves "/Other". Neither is a parameter, so the path stays whole. "Panel/Buy.text" is
    // split into "Panel/Buy" and "text".
    if (parameter.empty() || parameter.find('/') != std::string_view::npos) return {};
    path = path.substr(0, dot);
    return parameter;
}

}  // namespace

void DataReader::StartPathsAt(Node& node, const Json& value, const Json& original) {
    const auto start = _starts.find(&original);
    // The key is the address of `value`, so it must not move before ReadFields looks it up. The
    // right side is evaluated first, so `start` is used before the insertion can invalidate it.
    _starts[&value] = start == _starts.end() ? &node : start->second;
}

void DataReader::Error(const Json& at, std::string_view what) {
    // Counts repeated errors too, although they aren't logged again, because callers rely on the
    // count to see that a step failed.
    ++_errorCount;
    std::string message = at.Place() + ": " + std::string(what);
    // A widget parameter may put the same value in several places, which would repeat the error.
    if (message == _lastError) return;
    log::Error(message);
    _lastError = std::move(message);
}

const Json* DataReader::Constant(const Json& json, Json::Kind kind) {
    // Ends a circle such as "@a" to "@b" to "@a". The result of the eighth lookup is no longer
    // examined, so a value must be reached within seven.
    constexpr int MAX_STEPS = 8;
    const Json* value = &json;
    for (int step = 0; step < MAX_STEPS; ++step) {
        const std::string* const text = value->AsText();
        // A value that isn't a reference is returned without a check of its kind, which is left to
        // the caller.
        if (!text || !text->starts_with('@')) return value;
        value = FindConstant(_resources.Theme(), std::string_view(*text).substr(1), kind);
        if (!value) break;
    }
    // Both a missing name and too many steps lead here. `json` must be a string, or the first step
    // would have returned it.
    Error(json, "the theme has no value " + Quote(*json.AsText()) + " of this kind");
    return nullptr;
}

bool DataReader::ReadNumbers(const Json& json, std::span<float> numbers) {
    // Comparing with the count at the start keeps earlier errors from making this call fail.
    const int errors = _errorCount;
    if (json.Items().size() == numbers.size()) {
        for (std::size_t i = 0; i < numbers.size(); ++i)
            Codec<float>::Read(numbers[i], json.Items()[i], *this);
    } else if (json.Is(Json::Kind::List)) {
        Error(json, "expected " + std::to_string(numbers.size()) + " numbers");
    } else {
        // Reads the value once and spreads it, so that a bad one is reported once and not for each
        // number.
        Codec<float>::Read(numbers[0], json, *this);
        std::ranges::fill(numbers, numbers[0]);
    }
    return _errorCount == errors;
}

void DataReader::ReadFields(const Json& json, void* object, const TypeInfo& type, std::string_view reserved) {
    if (!json.Is(Json::Kind::Object))
        return Error(json, "expected the fields of " + type.Name() + " in braces");
    for (const auto& [name, value] : json.Members()) {
        // This pass only reports mistakes in the names; the values are read below, in another
        // order.
        if (name != reserved && !type.FindField(name)) {
            Error(value, "unknown field " + Quote(name) + " of " + type.Name());
        } else if (json.Find(name) != &value) {
            // Find returns one member for each name, so another member with that name has a
            // different address and ends up here. Its value isn't read.
            Error(value, "field " + Quote(name) + " is set twice");
        }
    }
    // Reads in the order of the description, because a setter may need what an earlier one has set.
    for (const auto& field : type.Fields()) {
        const Json* const value = json.Find(field->Name());
        // Lets the check for required fields tell whether this field already had an error, so that
        // one mistake isn't reported twice.
        const int errors = _errorCount;
        if (value) {
            const auto start = _starts.find(value);
            Node* const node = start == _starts.end() ? _node : start->second;
            // The node applies to this field only. It is put back afterwards, because the next
            // field may have no start of its own, and nested calls rely on their caller's node.
            Node* const former = std::exchange(_node, node);
            field->Read(object, *value, *this);
            _node = former;
        }
        // Asks the object and not the JSON, so a required field that already has a value may be
        // left out.
        if (field->IsRequired() && errors == _errorCount && field->IsMissing(object))
            Error(value ? *value : json,
                  "field " + Quote(field->Name()) + " of " + type.Name() + " must be set");
    }
}

Node* DataReader::FindNode(const Json& path) {
    if (path.IsNull()) return nullptr;
    if (const std::string* const text = path.AsText()) return FindNode(path, *text);
    Error(path, "expected the path of a node");
    return nullptr;
}

Component* DataReader::FindComponent(const Json& path, const ComponentKind& kind) {
    if (path.IsNull()) return nullptr;
    if (const std::string* const text = path.AsText()) return FindComponent(path, *text, kind);
    Error(path, "expected the path of a node with " + ShortName(kind.type));
    return nullptr;
}

Component* DataReader::FindComponent(const Json& at, std::string_view path, const ComponentKind& kind) {
    const std::size_t colon = path.rfind(':');
    // Without a colon, substr takes the whole path. FindNode has logged the reason if it returns
    // null, so nothing is added here.
    const Node* const node = FindNode(at, path.substr(0, colon));
    if (!node) return nullptr;

    const ComponentType* type = nullptr;
    std::optional<std::size_t> index;
    if (colon != std::string_view::npos) {
        std::string_view name = path.substr(colon + 1);
        // The index must be removed before the lookup, which expects the bare name of the type.
        index = TakeIndex(name);
        type = FindType(at, name);
        if (!type) return nullptr;
    }
    // Keeps the order of the node's components, and the index counts only those that fit. With a
    // Label, an Image and a Label, "Title:Label[1]" means the third component.
    std::vector<Component*> fitting;
    for (const auto& component : node->Components())
        if (kind.matches(*component) && (!type || type->matches(*component)))
            fitting.push_back(component.get());

    // An index is checked even if just one component fits, so "[1]" is then an error and doesn't
    // fall back to that one.
    if (fitting.size() == 1 && !index) return fitting.front();
    if (index && *index < fitting.size()) return fitting[*index];
    // After this, at least two components fit and no index was given, so the reference is
    // ambiguous.
    if (fitting.empty() || index) {
        Error(at, Quote(path) + " has no " + ShortName(kind.type));
        return nullptr;
    }
    Error(at, std::to_string(fitting.size()) + " components of " + Quote(path) +
                  " fit: name one as \"path:Type\" or \"path:Type[0]\"");
    return nullptr;
}

std::shared_ptr<const void> DataReader::LoadAsset(const Json& path, const AssetKind& kind) {
    if (path.IsNull()) return nullptr;
    const std::string* const text = path.AsText();
    if (!text) {
        Error(path, "expected the path of an asset");
        return nullptr;
    }
    // An exception from loading becomes an ordinary error at the path, so one broken asset doesn't
    // stop the rest from being read.
    try {
        if (auto asset = _resources.Find(*text, kind)) return asset;
        Error(path, "there is no " + ShortName(kind.type) + " " + Quote(*text));
    } catch (const std::exception& failure) {
        Error(path, failure.what());
    }
    return nullptr;
}

const TypeRegistry& DataReader::Types() const {
    return _resources.Types();
}

const ComponentType* DataReader::FindType(const Json& at, std::string_view name) {
    const ComponentType* const type = _resources.Types().Find(name);
    if (!type) Error(at, "unknown component " + Quote(name));
    return type;
}

Node* DataReader::FindNode(const Json& at, std::string_view path) {
    // The parameter must be taken off first, as it isn't part of the node's path: "Panel/Buy.text"
    // looks up "Panel/Buy", then its part "text".
    const std::string_view parameter = TakeParameter(path);
    // Without a node to start from, every path fails with the error below.
    const Node* const start = _node && path.starts_with('/') ? &_node->Root() : _node;
    Node* const node = start ? start->Find(path) : nullptr;
    if (!node) {
        Error(at, "there is no node " + Quote(path));
        return nullptr;
    }
    // Returns before the check for direct access, because this reference already goes through a
    // parameter.
    if (!parameter.empty()) return FindPart(at, *node, parameter);
    // The node is returned even if this logs an error; only the error count shows it.
    if (_parameters) CheckDirectAccess(at, *node);
    return node;
}

Node* DataReader::FindPart(const Json& at, const Node& widget, std::string_view parameter) {
    Node* const part = _parameters ? _parameters->FindPart(widget, parameter) : nullptr;
    if (!part) Error(at, Quote(widget.Name()) + " has no parameter " + Quote(parameter));
    return part;
}

/// Logs an error if a reference names a part of a widget by its path, although one of the widget's parameters
/// leads to it, as in "Buy.text". References from the widget itself or from below it are allowed, because
/// they may belong to the widget's own template.
void DataReader::CheckDirectAccess(const Json& at, const Node& node) {
    // `_node` can't be null, since FindNode has just started from it. The walk ends at the first
    // ancestor that is `_node` or contains it, as all those further up contain it too.
    for (const Node* widget = node.Parent(); widget && widget != _node && !_node->IsBelow(*widget);
         widget = widget->Parent()) {
        const std::string_view parameter = _parameters->FindParameter(*widget, node);
        if (parameter.empty()) continue;
        // Stops at the nearest widget with such a parameter, so a reference gets at most one of
        // these errors.
        return Error(at, "this refers to a part of " + Quote(widget->Name()) + " directly: use \"" +
                             widget->Name() + '.' + std::string(parameter) + "\" instead");
    }
}

}  // namespace engine
