/*
 * Checks how templates written as JSON turn into trees of nodes and components, and what is logged
 * when the data is wrong. The fixture registers component types and writes a theme and a small
 * widget; a test then writes more files, loads one through `resources`, and compares the resulting
 * objects and the text from TakeMessages. Expected errors have the form file:line:column, so the
 * exact layout of the JSON strings, with line breaks and indentation, is part of the tests. A
 * second fixture adds widgets with parameters, whose values take the place of "$" in the data.
 */
#include "tests/engine/data/DataFixture.h"
#include "tests/engine/data/Panel.h"

namespace engine {
namespace {

class Templates : public DataFixture {
protected:
    Templates() {
        types.Add<Text, Panel>();
        types.AddAssets<Settings>();
        // The same names appear in several groups to show which one a reference reads: "@gap"
        // gives 16 from spacing, "@radii/gap" gives 4, and for a colour "@line" leads through
        // "@ink" to red with alpha 128 / 255. "@loop" refers to itself and so has no value.
        Write("theme.json", R"({
            "colors": {"ink": "#FF000080", "line": "@ink", "loop": "@loop"},
            "spacing": {"gap": 16, "ink": 3}, "radii": {"gap": 4}})");
        Write("widgets/title.json", R"({"rect": {"size": [100, 20]}, "Text": {"text": "?", "size": 12}})");
    }

    /// Loads a template with a title and a panel with these fields, and returns the panel.
    Panel* Load(const std::string& fields) {
        Write("panel.json", "{\"children\": [{\"name\": \"Title\", \"Text\": {}}],\n\"Panel\": {" + fields +
                                ",\n\"_title\": \"Title\"}}");
        _panel = resources->TryLoad<Template>("panel");
        return _panel ? _panel->Root().Get<Panel>() : nullptr;
    }

private:
    // Holds the loaded template while a test uses the plain pointer that Load took out of it. The
    // next Load replaces it.
    TemplatePtr _panel;
};

TEST_F(Templates, FieldsOfManyKindsAreRead) {
    Write("prices.json", R"({"asset": "Settings", "price": 9, "colors": ["@line"]})");
    // In these paths "." is the node that holds the panel, ".." steps up to the parent, and
    // "Title:Text[0]" picks a component by type and index.
    const Panel* panel = Load(R"(
        "_rows": [{"label": "/Title", "limit": 5}, {"label": null}],
        "_badge": "Title:Text[0]",
        "_icons": [".", "Title/..", "Title"],
        "_side": "right", "_count": 255, "_color": "#0000FF", "_offset": ["@gap", "@radii/gap"],
        "_curve": [[0, 0], [1, 2]], "_gradient": ["#000000", "#FFFFFF00"],
        "_settings": "prices", "_slot": "widgets/title")");
    // Compared before the ASSERT, which would leave the test, so that load errors are shown even
    // if there is no panel.
    EXPECT_EQ(TakeMessages(), "");
    ASSERT_TRUE(panel);
    Node& node = panel->Owner();
    Text* const title = node.Child(0).Get<Text>();
    EXPECT_EQ(panel->title, title);
    ASSERT_EQ(panel->rows.size(), 2u);
    EXPECT_EQ(panel->rows[0].label, title);
    EXPECT_EQ(panel->rows[0].limit, 5);
    EXPECT_FALSE(panel->rows[1].label);
    EXPECT_EQ(panel->badge, static_cast<IBadge*>(title));
    EXPECT_EQ(panel->icons, (std::vector<Ref<Node>>{&node, &node, &node.Child(0)}));
    EXPECT_EQ(panel->side, Side::Right);
    // 255 is the largest number this field takes; the error cases below show that 256 is refused.
    EXPECT_EQ(panel->count, 255);
    EXPECT_EQ(panel->color, (Color{0, 0, 1, 1}));
    EXPECT_EQ(panel->offset, (Vec2{16, 4}));
    // The curve runs straight from (0, 0) to (1, 2), so 0.25 gives 0.5. Half way from opaque black
    // to transparent white, the gradient has 0.5 in each channel, alpha too.
    EXPECT_FLOAT_EQ(panel->curve.At(0.25f), 0.5f);
    EXPECT_EQ(panel->gradient.At(0.5f), (Color{0.5f, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(panel->settings->price, 9);
    EXPECT_EQ(panel->settings->colors, (std::vector<Color>{{1, 0, 0, 128 / 255.0f}}));
    EXPECT_EQ(panel->slot->Root().Get<Text>()->size, 12);
}

TEST_F(Templates, EachErrorIsLoggedOnceAndLoadingContinues) {
    Write("broken.json", "{\n  \"children\": [\n}");
    Write("loop.json", R"({"children": [{"template": "loop2"}]})");
    Write("loop2.json", R"({"template": "loop"})");
    // Parameter a sets b, and b sets a. The error points at the value of b, column 34, where the
    // circle closes.
    Write("taken.json", R"({"takes": {"a": {"b": "$"}, "b": {"a": "$"}}})");
    // A circle of one: a sets the parameter a of the part ".", which is the widget itself.
    Write("set.json", R"({"takes": {"a": {"parts": {".": {"a": 1}}}}, "a": 1})");
    // The number before a message is a column, and it points at the value, not at the field name:
    // "_titel" with its quotes takes columns 11 to 18, a colon and a space follow, so the value is
    // at 21. When `_count` is set twice, the second value is reported, at 34.
    const struct {
        std::string fields;
        std::string error;
    } CASES[] = {
        {R"("_titel": 1)", R"(21: unknown field "_titel" of Panel)"},
        {R"("_count": 256)", "21: the number must be from 0 to 255"},
        {R"("_count": 1.5)", "21: expected a whole number"},
        {R"("_count": 4, "_count": 5)", R"(34: field "_count" is set twice)"},
        {R"("_side": "up")", "20: expected one of left, right"},
        {R"("_side": 1)", "20: expected one of left, right"},
        {R"("_color": "red")", R"(21: expected a colour such as "#RRGGBB", "#RRGGBBAA" or "@ink")"},
        {R"("_color": "@rust")", R"(21: the theme has no value "@rust" of this kind)"},
        {R"("_color": "@loop")", R"(21: the theme has no value "@loop" of this kind)"},
        {R"("_offset": [1, 2, 3])", "22: expected 2 numbers"},
        {R"("_rows": {})", "20: expected a list"},
        {R"("_rows": [{"label": "Title", "limit": "x"}])", "49: expected a whole number"},
        {R"("_badge": "Nowhere")", R"(21: there is no node "Nowhere")"},
        {R"("_badge": ".")", R"(21: "." has no IBadge)"},
        {R"("_badge": "Title:Label")", R"(21: unknown component "Label")"},
        {R"("_badge": "Title:Text[1]")", R"(21: "Title:Text[1]" has no IBadge)"},
        {R"("_slot": "nothing")", R"(20: there is no Template "nothing")"},
        {R"("_slot": "../secret")", R"(20: there is no Template "../secret")"},
        {R"("_slot": "broken")", "20: broken.json:3:1: expected a value"},
        {R"("_slot": "panel")", R"(20: Template "panel" contains itself)"},
        {R"("_slot": "taken")", "20: taken.json:1:34: these parameters refer to each other"},
        {R"("_slot": "set")", "20: set.json:1:17: these parameters refer to each other"},
        {R"("_opened": "Panel.Close")", "22: Panel has no method Close"},
        {R"("_opened": "Shop.Open")", R"(22: unknown component "Shop")"},
        {R"("_opened": "Text.Open")", "22: there is no Text on this node or above it"},
        {R"("_opened": "Panel.ShowTab")", "22: Panel.ShowTab doesn't take the arguments of this event"},
        {R"("_opened": {"call": "Panel.ShowTab", "with": "one"})", "56: expected a whole number"},
        {R"("_opened": {"call": "Panel.Open", "with": 1})", "53: Open takes no argument from data"},
        {R"("_opened": 5)", R"(22: expected a call such as "ShopPanel.Close" or "path:ShopPanel.Close")"},
    };
    for (const auto& c : CASES) {
        // The files written above must stay readable after this, since the cases with "broken",
        // "taken" and "set" load them.
        Restart();
        const Panel* panel = Load(c.fields);
        ASSERT_TRUE(panel) << c.fields;
        // The whole log has to equal this one line, so a repeated message or a follow-up error
        // fails the case.
        EXPECT_EQ(TakeMessages(), "panel.json:2:" + c.error) << c.fields;
        // `_title` stands after the faulty field in the data, so it is set only if reading goes on
        // past the error.
        EXPECT_TRUE(panel->title) << c.fields;
    }
}

TEST_F(Templates, RectValuesWithoutEffectAreErrors) {
    // A member is reported if it asks for something on an axis where the anchor makes no use of
    // it. Margins are left, right, top, bottom: stretchTop ignores the 24 at the top, but accepts
    // [8, 8, 0, 0] because the zeros ask for nothing there. An anchor that stretches neither way
    // reports even margins of 0. maxWidth needs a width that stretches, so stretchLeft ignores it.
    const struct {
        const char* rect;
        /// Empty if every member has an effect.
        const char* ignored;
    } CASES[] = {
        {R"("anchor": "stretchTop", "width": 30)", "width"},
        {R"("anchor": "stretchTop", "size": [30, 40])", "size"},
        {R"("anchor": "stretchTop", "position": [5, -10])", "position"},
        {R"("anchor": "stretchTop", "margins": [8, 8, 24, 0])", "margins"},
        {R"("anchor": "stretch", "height": 40)", "height"},
        {R"("anchor": "top", "margins": 0)", "margins"},
        {R"("margins": 16)", "margins"},
        {R"("anchor": "stretchLeft", "width": 30, "maxWidth": 20)", "maxWidth"},
        {R"("anchor": "stretchTop", "maxWidth": 20)", ""},
        {R"("anchor": "stretchTop", "margins": [8, 8, 0, 0], "size": [0, 40], "position": [0, -10])", ""},
        {R"("anchor": "stretch", "margins": 8)", ""},
        {R"("width": 30, "position": [5, 5])", ""},
    };
    for (const auto& c : CASES) {
        Restart();
        Write("card.json", "{\"rect\": {" + std::string(c.rect) + "}}");
        ASSERT_TRUE(resources->Load<Template>("card"));
        // Column 10 is the brace that opens the rect, not the member itself, so the message has to
        // name the member.
        const std::string error =
            "card.json:1:10: \"" + std::string(c.ignored) + "\" has a value that this anchor ignores";
        EXPECT_EQ(TakeMessages(), *c.ignored ? error : "") << c.rect;
    }
}

TEST_F(Templates, MissingRequiredFieldIsAnError) {
    // A field that is absent is reported at the brace that opens the component, column 11; a field
    // set to null is reported at the null, column 22. Both templates still load.
    Write("a.json", R"({"Panel": {}})");
    Write("b.json", R"({"Panel": {"_title": null}})");
    EXPECT_TRUE(resources->Load<Template>("a"));
    EXPECT_EQ(TakeMessages(), R"(a.json:1:11: field "_title" of Panel must be set)");
    EXPECT_TRUE(resources->Load<Template>("b"));
    EXPECT_EQ(TakeMessages(), R"(b.json:1:22: field "_title" of Panel must be set)");
}

TEST_F(Templates, TemplateCanExtendAndChangeAnother) {
    Write("widgets/card.json", R"({
        "name": "Card", "active": false, "rect": {"anchor": "top", "size": [300, 80], "position": [0, -10]},
        "Panel": {"_title": "Box/Title", "_count": 7},
        "children": [{"name": "Box", "rect": {"anchor": "stretch", "margins": [1, 2, 3, 4], "maxWidth": 250},
                      "children": [{"template": "widgets/title", "name": "Title"}]}]})");
    Write("card.json", R"({
        "template": "widgets/card", "rect": {"height": 90}, "rotation": 5, "scale": 2,
        "Panel": {"_side": "right"}, "Text": [{"size": 1}, {"size": 2, "enabled": false}],
        "parts": {"Box/Title": {"Text": {"text": "Shop"}, "children": [{"name": "New"}]},
                  "Title": {"active": false}},
        "children": [{"template": "nothing", "parts": {"Title": {}}}, {"wings": 2}, 5], "scale": 3})");
    const TemplatePtr card = resources->Load<Template>("card");
    // One line per mistake, in the order of the file. The part "Title" isn't found because the
    // node lies below Box and needs the path "Box/Title". The child whose template is missing logs
    // nothing more about its "parts".
    EXPECT_EQ(TakeMessages(),
              "card.json:5:28: there is no part \"Title\"\n"
              "card.json:6:35: there is no Template \"nothing\"\n"
              "card.json:6:81: a node has no \"wings\"\n"
              "card.json:6:85: expected a node in braces\n"
              "card.json:6:98: \"scale\" is set twice");
    const Node& root = card->Root();
    EXPECT_EQ(root.Name(), "Card");
    EXPECT_FALSE(root.IsActiveSelf());
    // The anchor "top" puts the pivot in the middle of the top edge. The new height 90 replaces
    // 80, while the width 300 and the position stay as in the base.
    EXPECT_EQ(root.Pivot(), (Vec2{0.5f, 1}));
    EXPECT_EQ(root.SizeDelta(), (Vec2{300, 90}));
    EXPECT_EQ(root.AnchoredPosition(), (Vec2{0, -10}));
    EXPECT_EQ(root.LocalRotation(), 5);
    // The first of the two scales is kept. A single number sets x and y and leaves z at 1.
    EXPECT_EQ(root.LocalScale(), (Vec3{2, 2, 1}));
    // From the margins [1, 2, 3, 4], OffsetMin takes left and bottom as they are, and OffsetMax
    // takes right and top negated.
    EXPECT_EQ(root.Child(0).OffsetMin(), (Vec2{1, 4}));
    EXPECT_EQ(root.Child(0).OffsetMax(), (Vec2{-2, -3}));
    EXPECT_EQ(root.Child(0).MaxWidth(), 250);

    const Panel* panel = root.Get<Panel>();
    EXPECT_EQ(panel->count, 7);
    EXPECT_EQ(panel->side, Side::Right);
    const Text* title = root.Find("Box/Title")->Get<Text>();
    // The reference comes from the base, but has to lead to the title in the new tree.
    EXPECT_EQ(panel->title, title);
    EXPECT_EQ(title->Get(), "Shop");
    EXPECT_EQ(title->size, 12);
    EXPECT_TRUE(root.Find("Box/Title/New"));
    // The Panel of the base comes first, then the two Texts in the order of their list, so index 2
    // is the disabled one.
    ASSERT_EQ(root.Components().size(), 3u);
    EXPECT_FALSE(root.Components()[2]->IsEnabled());

    // Changing the part for card.json must leave the base template as it was.
    const TemplatePtr base = resources->Load<Template>("widgets/card");
    EXPECT_EQ(base->Root().Find("Box/Title")->Get<Text>()->Get(), "?");
}

/// A button with a text inside a box, and a window with such a button.
class TemplateParameters : public Templates {
protected:
    TemplateParameters() {
        // An entry of "takes" is a piece of template data in which "$" stands for the value that
        // the user of the widget gives. One value can reach several fields: "size" sets both the
        // text size and `_offset`.
        Write("widgets/button.json", R"({
            "name": "Button", "Panel": {"_title": "Box/Title"},
            "takes": {"text": {"parts": {"Box/Title": {"Text": {"text": "$"}}}},
                      "size": {"parts": {"Box/Title": {"Text": {"size": "$"}}}, "Panel": {"_offset": "$"}},
                      "count": {"Panel": {"_count": "$"}},
                      "onClick": {"Panel": {"_opened": "$"}}},
            "children": [{"name": "Box", "children": [{"template": "widgets/title", "name": "Title"}]}]})");
        // These parameters hand their value on to the button inside the window: "yes" becomes the
        // button's "text" and replaces "OK".
        Write("widgets/window.json", R"({
            "name": "Window",
            "takes": {"yes": {"parts": {"Yes": {"text": "$"}}},
                      "onYes": {"parts": {"Yes": {"onClick": "$"}}},
                      "content": {"parts": {"Content": {"children": "$"}}}},
            "children": [{"name": "Content"}, {"template": "widgets/button", "name": "Yes", "text": "OK"}]})");
    }
};

TEST_F(TemplateParameters, ParametersChangeTheirPartOfTheWidget) {
    Write("widgets/dialog.json", R"({
        "template": "widgets/window", "takes": {"count": {"parts": {"Yes": {"count": "$"}}}}, "yes": "Fine"})");
    // A path is followed from where it is written: "Content/Shop" starts at the root of this file,
    // although the value ends up on the Yes button. A path that ends in ".text" leads to the node
    // which that parameter sets, here Box/Title inside the button, while "Buy" alone is the
    // button's own node.
    Write("shop.json", R"({
        "template": "widgets/dialog", "count": 3, "onYes": "Content/Shop:Panel.Open",
        "content": [{"name": "Shop", "Panel": {"_title": "../../Yes.text", "_icons": ["Buy.text", "Buy"]},
                     "children": [{"template": "widgets/button", "name": "Buy", "text": "Buy", "size": 8}]}]})");
    const TemplatePtr shop = resources->Load<Template>("shop");
    EXPECT_EQ(TakeMessages(), "");
    const Node& root = shop->Root();
    Panel& yes = *root.Find("Yes")->Get<Panel>();
    EXPECT_EQ(yes.title->Get(), "Fine") << "a widget also takes the parameters of the widget it is based on";
    EXPECT_EQ(yes.count, 3);
    const Panel& panel = *root.Find("Content/Shop")->Get<Panel>();
    EXPECT_EQ(panel.title, yes.title);
    Node& buy = *root.Find("Content/Shop/Buy");
    EXPECT_EQ(panel.icons, (std::vector<Ref<Node>>{buy.Find("Box/Title"), &buy}));
    EXPECT_EQ(buy.Find("Box/Title")->Get<Text>()->Get(), "Buy");
    EXPECT_EQ(buy.Find("Box/Title")->Get<Text>()->size, 8);
}

TEST_F(TemplateParameters, InvalidParametersAndDirectChangesAreErrors) {
    const struct {
        std::string members;
        std::string error;
    } CASES[] = {
        {R"("txet": "Buy")", R"(9: this widget has no parameter "txet", only text, size, count, onClick)"},
        {R"("size": "large")", "9: expected a number"},
        {R"("onClick": "Nowhere:Panel.Open")", R"(12: there is no node "Nowhere")"},
        {R"("parts": {"Box/Title": {"Text": {"text": "Buy"}}})",
         R"(24: this changes a part of "Buy" directly: set its "text" instead)"},
        {R"("takes": {"icon": {"Text": {"size": 3}}})",
         R"(19: the value "$" of this parameter sets nothing)"},
        {R"("takes": {"text": {"text": "$"}})", R"(19: the value "$" of this parameter sets nothing)"},
    };
    for (const auto& c : CASES) {
        Restart();
        Write("shop.json",
              "{\"children\": [{\"template\": \"widgets/button\", \"name\": \"Buy\",\n" + c.members + "}]}");
        ASSERT_TRUE(resources->Load<Template>("shop"));
        EXPECT_EQ(TakeMessages(), "shop.json:2:" + c.error) << c.members;
    }
    // The later lines of this string begin at column 1, which the expected columns 21 and 12 rely
    // on. "Button/Box/Title" is refused because a parameter sets that node; "Button/Box" logs
    // nothing, as no parameter does. The child has no name of its own and is found under the
    // widget's name.
    Write("far.json", R"({"children": [{"template": "widgets/button"}],
"Panel": {"_title": "Button/Box/Title",
"_icons": ["Button.icon", "Button/Box"]}})");
    resources->Load<Template>("far");
    EXPECT_EQ(TakeMessages(),
              R"(far.json:2:21: this refers to a part of "Button" directly: use "Button.text" instead)"
              "\nfar.json:3:12: \"Button\" has no parameter \"icon\"");
}

}  // namespace
}  // namespace engine
