/*
 * Sample types for the tests of templates and assets. Each describes itself to a Descriptor under
 * the names used in JSON, which need not match the C++ members. Panel gathers fields of many
 * kinds, events and methods that events can call; these methods only append to one text, so a test
 * can read which calls arrived and in what order.
 */
#pragma once

#include "engine/data/Curve.h"
#include "engine/data/Descriptor.h"
#include "engine/data/Gradient.h"
#include "engine/data/Template.h"

namespace engine {

// The gap in the values means that names must be matched through the table below and not by
// position.
enum class Side { Left, Right = 4 };
template <>
struct EnumNames<Side> {
    static constexpr std::pair<std::string_view, Side> VALUES[] = {{"left", Side::Left},
                                                                   {"right", Side::Right}};
};

struct Settings {
    int price = 5;
    std::vector<Color> colors;

    static void Describe(Descriptor<Settings>& d) {
        d.Field("price", &Settings::price);
        d.Field("colors", &Settings::colors);
    }
};

// Not a component itself. A reference to it is fulfilled by a component that also derives from it,
// such as Text.
struct IBadge {
    virtual ~IBadge() = default;
};

class Text : public Component, public IBadge {
public:
    static void Describe(Descriptor<Text>& d) {
        // Registered through its accessors, so a text set by way of the description passes through
        // Set and is counted.
        d.Property("text", &Text::Get, &Text::Set);
        d.Field("size", &Text::size);
    }

    const std::string& Get() const { return _text; }
    void Set(const std::string& text) {
        _text = text;
        // Counts each call, even if the text stays the same.
        ++changes;
    }

    float size = 10;
    int changes = 0;

private:
    std::string _text;
};

/// A component with fields of many kinds.
class Panel : public Component {
public:
    // Used as a list element, so it needs a description of its own. Events inside such elements
    // can have targets as well.
    struct Row {
        Ref<Text> label;
        std::optional<int> limit;
        Event<int> tapped;

        static void Describe(Descriptor<Row>& d) {
            d.Field("label", &Row::label);
            d.Field("limit", &Row::limit);
            d.Event("tapped", &Row::tapped);
        }
    };

    static void Describe(Descriptor<Panel>& d) {
        // The strings are the names in the JSON of the tests; changing one means changing that
        // JSON too.
        d.Field("_title", &Panel::title).Required();
        d.Field("_rows", &Panel::rows);
        d.Field("_badge", &Panel::badge);
        d.Field("_icons", &Panel::icons);
        d.Field("_side", &Panel::side);
        d.Field("_count", &Panel::count);
        d.Field("_color", &Panel::color);
        d.Field("_offset", &Panel::offset);
        d.Field("_curve", &Panel::curve);
        d.Field("_gradient", &Panel::gradient);
        d.Field("_settings", &Panel::settings);
        d.Field("_slot", &Panel::slot);
        d.Event("_opened", &Panel::opened);
        d.Event("_moved", &Panel::moved);
        // No names are given here, yet the JSON refers to methods as in "Panel.ShowTab", so
        // renaming a method affects it. The parameters cover none, an integer, a reference, a
        // vector and an enum.
        d.Methods<&Panel::Open, &Panel::ShowTab, &Panel::Mark, &Panel::Move, &Panel::Choose>();
    }

    void Open() { calls += "open "; }
    void ShowTab(int tab) { calls += "tab" + std::to_string(tab) + " "; }
    // The reference must lead to a text, since its path is read without a check.
    void Mark(Ref<Text> text) { calls += "mark:" + text->Path() + " "; }
    // Records only x, cut to a whole number: {4, 0} gives "move4 ".
    void Move(const Vec2& by) { calls += "move" + std::to_string(static_cast<int>(by.x)) + " "; }
    void Choose(Side chosen) { calls += chosen == Side::Right ? "right " : "left "; }

    Ref<Text> title;
    std::vector<Row> rows;
    Ref<IBadge> badge;
    std::vector<Ref<Node>> icons;
    Side side = Side::Left;
    std::uint8_t count = 3;
    Color color;
    Vec2 offset;
    Curve curve;
    Gradient gradient;
    std::shared_ptr<const Settings> settings;
    TemplatePtr slot;
    Event<> opened;
    Event<Vec2> moved;
    std::string calls;
};

}  // namespace engine
