/*
 * Records which parameters each widget takes and works out where in the widget a parameter's value
 * ends up. Each widget's parameters are one JSON object that is replaced rather than edited, so
 * copies of a tree can share it. FindValue follows a meaning down into parts and on through
 * parameters that refer to other parameters, while Overlap compares a meaning with given changes
 * member by member. Widgets are identified by their address, so an entry is of use only while its
 * node exists.
 */
#include "engine/data/WidgetParameters.h"

#include <algorithm>

namespace engine {

namespace {

// Climbs to the root of the tree, then takes the same child indexes down the copy: child 2 of
// child 0 becomes copy.Child(0).Child(2). The node must lie in the tree, and both trees must still
// have the same children in the same order.
const Node& FindCopy(const Node& original, const Node& tree, const Node& copy) {
    if (&original == &tree) return copy;
    return FindCopy(*original.Parent(), tree, copy).Child(original.SiblingIndex());
}

bool HasValue(const Json& json) {
    return WidgetParameters::IsValue(json) || std::ranges::any_of(json.Items(), HasValue) ||
           std::ranges::any_of(json.Members(), [](const Json::Member& m) { return HasValue(m.value); });
}

/// Whether `changes` also sets a member to which `meaning` gives the parameter's value, "$". Constants and a
/// "$" inside a list don't count.
bool Overlap(const Json& meaning, const Json& changes) {
    // With the meaning {"Label": {"text": "$", "size": 12}}, changes to the Label's text overlap,
    // but changes to its size don't.
    return std::ranges::any_of(meaning.Members(), [&](const Json::Member& member) {
        const Json* const other = changes.Find(member.name);
        return other && (WidgetParameters::IsValue(member.value) || Overlap(member.value, *other));
    });
}

bool Overlap(const Json& meaning, const Node& node, const Node& part, const Json& changes) {
    // The changes are relative to the part, so the meaning is followed through its paths until it
    // describes that same node.
    if (&node == &part) return Overlap(meaning, changes);
    const Json* const parts = meaning.Find("parts");
    return parts && std::ranges::any_of(parts->Members(), [&](const Json::Member& member) {
               const Node* const inner = node.Find(member.name);
               return inner && Overlap(member.value, *inner, part, changes);
           });
}

}  // namespace

void WidgetParameters::Add(const Node& widget, const Json& parameters) {
    std::shared_ptr<const Json>& all = _parameters[&widget];
    // Works on a copy because trees copied earlier may share the stored object.
    Json joined = all ? *all : Json::Object();
    // A skipped parameter keeps the meaning it already had. Only a direct reference to itself is
    // caught here; longer circles are left to CheckDepth.
    for (const auto& [parameter, meaning] : parameters.Members())
        if (!meaning.Find(parameter)) joined.Set(parameter, meaning);
    all = std::make_shared<const Json>(std::move(joined));
}

void WidgetParameters::Add(const WidgetParameters& others, const Node& tree, const Node& copy) {
    // Shares the JSON object and replaces, rather than joins, what the copied widget had before.
    for (const auto& [widget, parameters] : others._parameters)
        _parameters[&FindCopy(*widget, tree, copy)] = parameters;
}

const Json* WidgetParameters::Find(const Node& widget, std::string_view parameter) const {
    const auto parameters = _parameters.find(&widget);
    return parameters == _parameters.end() ? nullptr : parameters->second->Find(parameter);
}

std::string WidgetParameters::List(const Node& widget) const {
    std::string list;
    if (const auto parameters = _parameters.find(&widget); parameters != _parameters.end())
        for (const auto& [parameter, meaning] : parameters->second->Members())
            list.append(list.empty() ? "" : ", ").append(parameter);
    return list;
}

Node* WidgetParameters::FindPart(const Node& widget, std::string_view parameter) const {
    const Json* const meaning = Find(widget, parameter);
    return meaning ? FindValue(widget, *meaning) : nullptr;
}

Node* WidgetParameters::FindValue(const Node& widget, const Json& meaning, int depth) const {
    CheckDepth(depth, meaning);
    for (const auto& [name, value] : meaning.Members()) {
        if (name == "parts") {
            // The search goes on with the part as the widget, so names in its changes are looked
            // up among the part's own parameters. The depth stays the same, since only references
            // between parameters can form a circle.
            for (const auto& [path, changes] : value.Members())
                if (const Node* const part = widget.Find(path))
                    if (Node* const found = FindValue(*part, changes, depth)) return found;
        } else if (HasValue(value)) {
            // The first member that contains "$" decides. If its name is another parameter of this
            // widget, the value goes wherever that one sends it; otherwise the widget itself gets
            // it.
            const Json* const inner = Find(widget, name);
            return inner ? FindValue(widget, *inner, depth + 1) : widget.Find(".");
        }
    }
    return nullptr;
}

std::string_view WidgetParameters::FindParameter(const Node& widget, const Node& part) const {
    const auto parameters = _parameters.find(&widget);
    if (parameters == _parameters.end()) return {};
    for (const auto& [parameter, meaning] : parameters->second->Members())
        if (FindValue(widget, meaning) == &part) return parameter;
    return {};
}

std::string_view WidgetParameters::FindParameter(const Node& widget, const Node& part,
                                                 const Json& changes) const {
    const auto parameters = _parameters.find(&widget);
    if (parameters == _parameters.end()) return {};
    for (const auto& [parameter, meaning] : parameters->second->Members())
        if (Overlap(meaning, widget, part, changes)) return parameter;
    return {};
}

bool WidgetParameters::IsValue(const Json& json) {
    // Only the whole text counts: "$5" is ordinary text.
    return json.AsText() && *json.AsText() == "$";
}

Json WidgetParameters::Substitute(const Json& meaning, const Json& value) {
    if (IsValue(meaning)) return value;
    if (meaning.Is(Json::Kind::List)) {
        std::vector<Json> items;
        for (const Json& item : meaning.Items()) items.push_back(Substitute(item, value));
        return Json::List(std::move(items));
    }
    Json changes = meaning;
    // Starts from a copy, so constants stay and a scalar comes back unchanged. The inserted value
    // isn't searched, so a "$" within it remains.
    for (const auto& [name, part] : meaning.Members()) changes.Set(name, Substitute(part, value));
    return changes;
}

void WidgetParameters::CheckDepth(int depth, const Json& meaning) {
    constexpr int MAX_DEPTH = 16;
    // FindValue starts at 0 and adds 1 for each reference, so a chain of 16 references passes and
    // the 17th throws.
    if (depth > MAX_DEPTH) throw DataError(meaning.Place() + ": these parameters refer to each other");
}

}  // namespace engine
