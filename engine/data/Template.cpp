/*
 * Builds a template's node tree from JSON. `Create` makes a node, or copies another template's,
 * and `Shape` applies the members, calling `Create` again for children and itself for parts.
 * Components are made at once, but their fields wait in `_fields` until the tree is complete. A
 * member that is a widget's parameter is translated into ordinary changes, which go through
 * `Shape` like those in the file. Most mistakes are reported to the reader, and the rest of the
 * file is still read.
 */
#include "engine/data/Template.h"

#include <array>
#include <cctype>
#include <deque>
#include <exception>
#include <optional>
#include <span>
#include <vector>

#include "engine/data/Instantiate.h"

namespace engine {

namespace {

struct Anchors {
    Vec2 min;
    Vec2 max;
    /// The pivot that a named anchor sets.
    std::optional<Vec2> pivot;
};

/// A named anchor. It also sets the pivot to the same point or, if the anchors differ, to the middle between
/// them.
struct AnchorPreset {
    std::string_view name;
    Vec2 min;
    Vec2 max;
};
// Points are fractions of the parent, with y growing upwards, so the top has y = 1.
constexpr AnchorPreset ANCHOR_PRESETS[] = {
    {"topLeft", {0, 1}, {0, 1}},
    {"top", {0.5f, 1}, {0.5f, 1}},
    {"topRight", {1, 1}, {1, 1}},
    {"left", {0, 0.5f}, {0, 0.5f}},
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}},
    {"bottomLeft", {0, 0}, {0, 0}},
    {"bottom", {0.5f, 0}, {0.5f, 0}},
    {"bottomRight", {1, 0}, {1, 0}},
    {"stretch", {0, 0}, {1, 1}},
    {"stretchTop", {0, 1}, {1, 1}},
    {"stretchMiddle", {0, 0.5f}, {1, 0.5f}},
    {"stretchBottom", {0, 0}, {1, 0}},
    {"stretchLeft", {0, 0}, {0, 1}},
    {"stretchCenter", {0.5f, 0}, {0.5f, 1}},
    {"stretchRight", {1, 0}, {1, 1}},
};

}  // namespace

/// The name of a preset, a point [x, y] or the sides [left, bottom, right, top], each from 0 to 1.
template <>
struct Codec<Anchors> {
    static void Read(Anchors& value, const Json& json, DataReader& reader) {
        if (const std::string* const text = json.AsText()) {
            for (const AnchorPreset& preset : ANCHOR_PRESETS)
                if (preset.name == *text) {
                    // For "stretchTop", the middle between (0, 1) and (1, 1) gives the pivot (0.5,
                    // 1).
                    value = {preset.min, preset.max, (preset.min + preset.max) * 0.5f};
                    return;
                }
            reader.Error(json, "unknown anchor \"" + *text + '"');
        } else if (json.Items().size() == 2) {
            // Unlike a preset, a point leaves the pivot alone: [0.5, 1] sets the same anchors as
            // "top" but not its pivot.
            Codec<Vec2>::Read(value.min, json, reader);
            value.max = value.min;
        } else {
            std::array<float, 4> n;
            // Reached by everything that is neither a name nor a pair, so `ReadNumbers` also deals
            // with lists of a wrong length.
            if (reader.ReadNumbers(json, n)) value = {{n[0], n[1]}, {n[2], n[3]}, std::nullopt};
        }
    }
};

namespace {

/// The members of a node's "rect".
struct Place {
    // An empty member means that the file doesn't set it. `Apply` then keeps the transform's
    // value, except in a stretched direction, where a new anchor or margins determine size and
    // position.
    std::optional<Anchors> anchor;
    std::optional<Vec2> pivot;
    std::optional<Vec2> size;
    std::optional<float> width;
    std::optional<float> height;
    std::optional<float> maxWidth;
    std::optional<Vec2> position;
    std::optional<float> z;
    std::optional<Border> margins;

    static void Describe(Descriptor<Place>& d) {
        d.Field("anchor", &Place::anchor);
        d.Field("pivot", &Place::pivot);
        d.Field("size", &Place::size);
        d.Field("width", &Place::width);
        d.Field("height", &Place::height);
        d.Field("maxWidth", &Place::maxWidth);
        d.Field("position", &Place::position);
        d.Field("z", &Place::z);
        d.Field("margins", &Place::margins);
    }

    void Apply(Transform& transform) const;
    /// Returns the name of a member whose value has no effect with these anchors; empty if there is none.
    std::string_view FindIdleMember(const Transform& transform) const;
};

void Place::Apply(Transform& transform) const {
    if (anchor) {
        // Anchors come first, because the loop below reads them back from the transform.
        transform.SetAnchors(anchor->min, anchor->max);
        if (anchor->pivot) transform.SetPivot(*anchor->pivot);
    }
    // Set after the anchor's own pivot, so that an explicit pivot wins.
    if (pivot) transform.SetPivot(*pivot);
    if (maxWidth) transform.SetMaxWidth(*maxWidth);
    if (z) transform.SetLocalPosition({transform.LocalPosition().XY(), *z});

    Vec2 newSize = size.value_or(transform.SizeDelta());
    // A single side overrides "size": [100, 40] with a width of 120 gives 120 by 40.
    newSize = {width.value_or(newSize.x), height.value_or(newSize.y)};
    Vec2 newPosition = position.value_or(transform.AnchoredPosition());
    const Border around = margins.value_or(Border());
    const Vec2 low{around.left, around.bottom};
    const Vec2 high{around.right, around.top};
    for (const int axis : {0, 1}) {
        const bool isStretched = transform.AnchorMin()[axis] != transform.AnchorMax()[axis];
        // Without a new anchor or margins, size and position apply as given, so changing something
        // else, such as "z", keeps the margins a node already has.
        if (!isStretched || !(anchor || margins)) continue;
        // The size is relative to the distance between the anchors. Margins of 10 on the left and
        // 30 on the right give -40 and, with a pivot of 0.5, the position 10 - 20 = -10. Missing
        // margins count as 0.
        newSize[axis] = -(low[axis] + high[axis]);
        newPosition[axis] = low[axis] + newSize[axis] * transform.Pivot()[axis];
    }
    transform.SetSizeDelta(newSize);
    transform.SetAnchoredPosition(newPosition);
}

// Must be called after `Apply`, because it judges by the anchors that the transform has by then.
std::string_view Place::FindIdleMember(const Transform& transform) const {
    const Vec2 stretch = transform.AnchorMax() - transform.AnchorMin();
    if (maxWidth && stretch.x == 0) return "maxWidth";
    // In this case `Apply` used size and position even in stretched directions, so they aren't
    // idle.
    if (!anchor && !margins) return {};
    if (margins && stretch == Vec2()) return "margins";
    const Border around = margins.value_or(Border());
    const Vec2 sides[] = {{around.left, around.right}, {around.bottom, around.top}};
    for (const int axis : {0, 1}) {
        // In a list such as "size", a 0 for an ignored direction isn't reported, because the list needs a
        // number for each direction.
        if (stretch[axis] == 0) {
            // With "stretchTop", only x is stretched, so a top margin of 5 would do nothing and is
            // reported.
            if (sides[axis] != Vec2()) return "margins";
            continue;
        }
        // In a stretched direction, `Apply` has replaced these values with those from the margins.
        if (axis == 0 ? width : height) return axis == 0 ? "width" : "height";
        if (size && (*size)[axis] != 0) return "size";
        if (position && (*position)[axis] != 0) return "position";
    }
    return {};
}

/// The largest allowed `Template::Size`. Templates made of templates grow fast, by mistake or in a malicious
/// download.
constexpr int MAX_SIZE = 50'000;

/// Builds the nodes of one file. The components' fields are read last, when all nodes that they may refer to
/// exist.
class TemplateReader {
public:
    explicit TemplateReader(Resources& resources) : _types(resources.Types()), _reader(resources) {
        _reader.SetParameters(_parameters);
    }

    std::shared_ptr<const Template> Read(const Json& json, const std::string& path) {
        // The root is named after the last part of the path: "widgets/button" gives "button".
        // Without a slash, `npos + 1` wraps to 0 and the whole path is used.
        std::unique_ptr<Node> root = Create(json, path.substr(path.rfind('/') + 1));
        const WiredCalls::Silence silence;
        // Read in the order they were queued, so where two entries set the same field of a
        // component, the later one wins.
        for (const Fields& fields : _fields) ReadFields(fields);
        return std::make_shared<const Template>(path, std::move(root), std::move(_parameters), _size);
    }

private:
    // Holds only references: the nodes own the components, and the JSON belongs to the caller of
    // `Read` or to `_parameterChanges`. All of them must last until `Read` has gone through
    // `_fields`.
    struct Fields {
        Component& component;
        const ComponentType& type;
        const Json& json;
    };

    /// Whether a part of a widget is changed by the template that uses the widget, or by one of the widget's
    /// own parameters. A template must not change directly what a parameter can change.
    enum class By { User, Parameter };

    std::unique_ptr<Node> Create(const Json& json, std::string_view defaultName);
    void Shape(Node& node, const Json& json, By by = By::User);
    void ShapeParts(Node& node, const Json& json, By by);
    void ShapeChildren(Node& node, const Json& json);
    void ShapeComponents(Node& node, const std::string& name, const Json& json);
    void CheckParameters(const Node& node, const Json& json);
    void ApplyParameter(Node& widget, const Json& meaning, const Json& value);
    void StartPathsAt(Node& widget, const Json& meaning, const Json& changes, const Json& value);
    void CheckDirectAccess(const Node& node, const Node& part, const Json& json);
    void ReadFields(const Fields& fields);

    /// Reads a value. Parts that can't be read keep the given default.
    template <class T>
    T ReadValue(const Json& json, T value) {
        Codec<T>::Read(value, json, _reader);
        return value;
    }

    void Count(int nodes, const Json& json) {
        _size += nodes;
        // Throws instead of reporting, which ends the whole load before the tree can grow further.
        if (_size > MAX_SIZE) throw DataError(json.Place() + ": a template can't have so many nodes");
    }

    const TypeRegistry& _types;
    DataReader _reader;
    std::vector<Fields> _fields;
    int _size = 0;
    WidgetParameters _parameters;
    /// The changes made by parameters, kept here because `_fields` refers to them.
    std::deque<Json> _parameterChanges;
    /// How many parameters are being applied inside each other.
    int _parameterDepth = 0;
};

std::unique_ptr<Node> TemplateReader::Create(const Json& json, std::string_view defaultName) {
    Count(1, json);
    auto node = std::make_unique<Node>(std::string(defaultName));
    if (const Json* const path = json.Find("template")) {
        const auto base =
            std::static_pointer_cast<const Template>(_reader.LoadAsset(*path, AssetKindOf<Template>()));
        // Without the base template, the other members would only cause more errors.
        if (!base) return node;
        // Counted before copying, so a tree that is too large is refused without being built.
        Count(base->Size(), json);
        node = CopyNode(base->Root(), _types);
        // Carries the base's parameters over to the copy. `Shape` looks them up there, so this has
        // to come first.
        _parameters.Add(base->Parameters(), base->Root(), *node);
    }
    if (const Json* const name = json.Find("name")) node->SetName(ReadValue(*name, node->Name()));
    Shape(*node, json);
    // Checked after `Shape`, when the node's children and parts are in place and its parameters
    // are registered.
    if (const Json* const parameters = json.Find("takes")) CheckParameters(*node, *parameters);
    return node;
}

void TemplateReader::Shape(Node& node, const Json& json, By by) {
    if (!json.Is(Json::Kind::Object)) return _reader.Error(json, "expected a node in braces");
    // Members take effect one after the other, so "parts" finds only nodes that exist by then,
    // whether from the base template or from "children" handled before.
    for (const auto& [name, value] : json.Members()) {
        // `Find` returns one entry per name, so an entry at another address is a repetition. It is
        // reported and not applied.
        if (json.Find(name) != &value) {
            _reader.Error(value, '"' + name + "\" is set twice");
        } else if (name == "template" || name == "name") {
            // `Create` has already used these, before the other members.
            continue;
        } else if (name == "active") {
            node.SetActive(ReadValue(value, node.IsActiveSelf()));
        } else if (name == "rect") {
            const Place place = ReadValue(value, Place());
            place.Apply(node);
            if (const std::string_view idle = place.FindIdleMember(node); !idle.empty())
                _reader.Error(value, '"' + std::string(idle) + "\" has a value that this anchor ignores");
        } else if (name == "rotation") {
            node.SetLocalRotation(ReadValue(value, node.LocalRotation()));
        } else if (name == "scale") {
            // Only x and y can be scaled from data; z is set to 1.
            node.SetLocalScale(Vec3(ReadValue(value, node.LocalScale().XY()), 1));
        } else if (name == "parts") {
            ShapeParts(node, value, by);
        } else if (name == "children") {
            ShapeChildren(node, value);
        } else if (!name.empty() && std::isupper(static_cast<unsigned char>(name.front()))) {
            // A capital first letter marks a component type. The cast in the condition is needed
            // because `isupper` is undefined for negative characters.
            ShapeComponents(node, name, value);
        } else if (name == "takes") {
            _parameters.Add(node, value);
        } else if (const Json* const meaning = _parameters.Find(node, name)) {
            // Comes after the built-in names, so a parameter called "scale", for example, could
            // never be set.
            ApplyParameter(node, *meaning, value);
        } else if (const std::string parameters = _parameters.List(node); !parameters.empty()) {
            _reader.Error(value, "this widget has no parameter \"" + name + "\", only " + parameters);
        } else {
            _reader.Error(value, "a node has no \"" + name + '"');
        }
    }
}

void TemplateReader::ShapeParts(Node& node, const Json& json, By by) {
    if (!json.Is(Json::Kind::Object)) return _reader.Error(json, "expected parts by their paths, in braces");
    for (const auto& [path, value] : json.Members()) {
        Node* const part = node.Find(path);
        if (!part) {
            _reader.Error(value, "there is no part \"" + path + '"');
        } else if (value.Find("template")) {
            _reader.Error(value, "a part can't start from another template");
        } else {
            // Changes by a parameter skip this check, because they are the intended way to such a
            // part. `by` is passed on so that this also holds for parts inside parts.
            if (by == By::User) CheckDirectAccess(node, *part, value);
            Shape(*part, value, by);
        }
    }
}

void TemplateReader::ShapeChildren(Node& node, const Json& json) {
    if (!json.Is(Json::Kind::List)) return _reader.Error(json, "expected a list of nodes");
    // Adds to the children that a base template brought. Those are changed through "parts"
    // instead.
    for (const Json& child : json.Items()) node.AddChild(Create(child, "Node"));
}

void TemplateReader::ShapeComponents(Node& node, const std::string& name, const Json& json) {
    const ComponentType* const type = _reader.FindType(json, name);
    if (!type) return;
    std::vector<Component*> present;
    // Collected before any are added, so the entries below match the components that were there at
    // the start.
    for (const auto& component : node.Components())
        if (_types.Of(*component) == type) present.push_back(component.get());

    // A single object is treated as a list of one. An empty list changes nothing.
    const std::span<const Json> all =
        json.Is(Json::Kind::List) ? std::span(json.Items()) : std::span(&json, 1);
    for (std::size_t i = 0; i < all.size(); ++i) {
        // Entries match present components by position. If the node has one of this type and the
        // list has two entries, the first changes it and the second adds another.
        Component& component = i < present.size() ? *present[i] : node.Add(type->create());
        _fields.push_back({component, *type, all[i]});
    }
}

void TemplateReader::CheckParameters(const Node& node, const Json& json) {
    if (!json.Is(Json::Kind::Object))
        return _reader.Error(json, "expected parameters with their changes, in braces");
    for (const auto& [parameter, meaning] : json.Members())
        if (meaning.Find(parameter) || !_parameters.FindPart(node, parameter))
            _reader.Error(meaning, "the value \"$\" of this parameter sets nothing");
}

void TemplateReader::ApplyParameter(Node& widget, const Json& meaning, const Json& value) {
    // Changes can set parameters of their own through `Shape`, so the depth counts how far they
    // are nested. An exception ends the whole `Read`, so the decrement below needs no guard.
    WidgetParameters::CheckDepth(++_parameterDepth, meaning);
    // Nested parameters add more changes while this reference is in use, and `_fields` keeps
    // references even longer. A deque doesn't move its elements when it grows at the end.
    const Json& changes = _parameterChanges.emplace_back(WidgetParameters::Substitute(meaning, value));
    // Must come before `Shape`, which already reads some of the values.
    StartPathsAt(widget, meaning, changes, value);
    Shape(widget, changes, By::Parameter);
    --_parameterDepth;
}

/// Makes paths in a parameter's value start from the widget, even if the value is used in another node of the
/// widget. This doesn't apply to a value that is used inside a list.
void TemplateReader::StartPathsAt(Node& widget, const Json& meaning, const Json& changes, const Json& value) {
    // Walks both trees side by side. `changes` is `meaning` with the value filled in, so each name
    // must exist in both; the results of `Find` are used without a check.
    for (const auto& [name, part] : meaning.Members()) {
        if (WidgetParameters::IsValue(part))
            _reader.StartPathsAt(widget, *changes.Find(name), value);
        else
            StartPathsAt(widget, part, *changes.Find(name), value);
    }
}

void TemplateReader::CheckDirectAccess(const Node& node, const Node& part, const Json& json) {
    // Climbs from the part up to and including `node`, asking each ancestor whether one of its
    // parameters covers this change. The innermost match is reported and ends the search. If the
    // part is `node` itself, nothing is checked.
    for (const Node* widget = &part; widget != &node && widget->Parent();) {
        widget = widget->Parent();
        const std::string_view parameter = _parameters.FindParameter(*widget, part, json);
        if (parameter.empty()) continue;
        return _reader.Error(json, "this changes a part of \"" + widget->Name() + "\" directly: set its \"" +
                                       std::string(parameter) + "\" instead");
    }
}

void TemplateReader::ReadFields(const Fields& fields) {
    // One reader serves all components, so it has to be told the current node before any value is
    // read.
    _reader.SetNode(fields.component.Owner());
    try {
        if (const Json* const enabled = fields.json.Find("enabled"))
            fields.component.SetEnabled(ReadValue(*enabled, fields.component.IsEnabled()));
        // "enabled" belongs to every component and was handled above, so it is named here as an
        // exception to the type's own fields.
        _reader.ReadFields(fields.json, &fields.component, fields.type.info, "enabled");
    } catch (const std::exception& failure) {
        // A failure is reported with the component's type, and the loop in `Read` goes on with the
        // next component.
        _reader.Error(fields.json, fields.type.name + ": " + failure.what());
    }
}

}  // namespace

// The first part only reads and parses, so it can run on any thread. The tree is built by the
// returned function, which keeps the JSON alive for the references in `TemplateReader` and needs
// `content` to exist still.
FinishLoading<Template> LoadTemplate(Resources& content, const std::string& path) {
    auto json = content.ReadJson(path);
    if (!json) return {};
    return [&content, path, json = std::make_shared<const Json>(std::move(*json))] {
        return TemplateReader(content).Read(*json, path);
    };
}

}  // namespace engine
