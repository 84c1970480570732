/*
 * Checks how TextSetter turns a translation tag, a format and values into the text of a label.
 * Each test writes its own small template to the fixture's folder, opens it and sets values.
 * Results are read in two ways: as the raw string of the label, or as the text that the driver
 * sees, in which tags that took effect are gone.
 */
#include "engine/core/Files.h"
#include "engine/render/text/RichText.h"
#include "framework/ui/TextSetter.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

class TextSetterTest : public UiFixture {
protected:
    // The arguments are pasted into the JSON without escaping, so they must not contain quotes or
    // backslashes.
    TextSetter& Make(const std::string& tag, const std::string& format,
                     const std::string& formatting = "none") {
        const std::string data = R"({"Label": {"text": "as drawn"}, "TextSetter": {"_translationTag": ")" +
                                 tag + R"(", "_textFormat": ")" + format + R"(", "_formatting": ")" +
                                 formatting + R"("}})";
        return Add(data);
    }
    // The counter gives each template its own file name, so one test can have several setters open
    // at the same time.
    TextSetter& Add(const std::string& data) {
        const std::string name = "text" + std::to_string(++_count);
        engine::WriteFile(folder.path / (name + ".json"), data);
        return *Open(name).Get<TextSetter>();
    }
    static std::string Shown(const TextSetter& setter) { return setter.Owner().Get<engine::Label>()->Text(); }

private:
    int _count = 0;
};

// A value that is text ignores the number formatting, and braces inside it aren't treated as
// placeholders. Zero gets no plus sign. With an empty format the values are joined by spaces, and
// a missing one still takes its place, hence the two spaces in "a  c".
TEST_F(TextSetterTest, FormatsValues) {
    const struct {
        std::string format;
        std::string formatting;
        std::vector<FormatArgument> values;
        std::string expected;
    } cases[] = {
        {"{0} gems", "none", {1500000}, "1500000 gems"},
        {"{0} gems", "numberWithSymbols", {1500000}, "1.5M gems"},
        {"{0}", "numberWithSymbolsSigned", {25}, "+25"},
        {"{0}", "numberWithSymbolsSigned", {0}, "0"},
        {"{0}", "numberWithSymbolsSigned", {-25}, "-25"},
        {"{0}", "numberWithSymbols", {"Mira {1}"}, "Mira {1}"},
        {"{{{0}}}", "none", {7}, "{7}"},
        {"", "none", {"a", std::nullopt, "c"}, "a  c"},
    };
    for (const auto& one : cases) {
        TextSetter& setter = Make("", one.format, one.formatting);
        // The text from the template stays until the first value is set.
        EXPECT_EQ(Shown(setter), "as drawn");
        setter.SetText(std::span(one.values));
        EXPECT_EQ(Shown(setter), one.expected);
    }
    EXPECT_EQ(Problems(), "");
}

// A translation takes precedence over the format in the template. The label without values is
// translated on its own, while the other must remember its 3 and put it into the new text.
TEST_F(TextSetterTest, LanguageChangeTranslatesTheTextAndKeepsTheValues) {
    TextSetter& gems = Make("PLAYER_GEMS", "{0}");
    TextSetter& play = Make("BUTTON_PLAY", "go");
    gems.SetText(3);
    EXPECT_EQ(Shown(gems), "You have 3 gems");
    EXPECT_EQ(Shown(play), "Play");

    localization.texts["PLAYER_GEMS"] = "{0} Juwelen";
    localization.texts["BUTTON_PLAY"] = "Spielen";
    Services::Core()->EventsHub().Rise(std::make_shared<LocalizationChangedEvent>("de"));
    driver.Step(2);
    EXPECT_EQ(Shown(gems), "3 Juwelen");
    EXPECT_EQ(Shown(play), "Spielen");
}

// Only one value is given for two placeholders, so no part of the format is filled in, not even
// {0}.
TEST_F(TextSetterTest, FormatWithAMissingValueIsShownAsItIsAndReported) {
    TextSetter& setter = Make("", "{0} of {1}");
    setter.SetText(5);
    EXPECT_EQ(Shown(setter), "{0} of {1}");
    EXPECT_NE(Problems().find("Error while formatting text."), std::string::npos);
    EXPECT_NE(log.find("Parameters count: 1"), std::string::npos) << log;
}

TEST_F(TextSetterTest, TagsInValuesAreShownLiterally) {
    TextSetter& plain = Make("", "{0}!");
    plain.SetText("<b>Bob</b>");
    EXPECT_EQ(Shown(plain), "<b>Bob</b>!");

    TextSetter& rich = Add(R"({"Label": {"rich": true}, "TextSetter": {"_textFormat": "<i>{0}</i>!"}})");
    rich.SetText("<b>Bob</b>");
    // Parsing removes the tags that take effect. The italics of the format disappear, while the
    // tags around the name must survive as visible characters.
    EXPECT_EQ(engine::ParseRichText(Shown(rich), {}).text, u"<b>Bob</b>!");
}

// A value can't form a tag together with the translation either: "<{0}>" with "b" is shown as
// "<b>". Single "<" and "&" characters must come through unchanged.
TEST_F(TextSetterTest, OnlyTagsInTranslationsTakeEffect) {
    const struct {
        const char* translation;
        const char* name;
        const char* expected;
    } cases[] = {
        {"<b>{0}</b> has won", "<i>Bob</i>", "<i>Bob</i> has won"},
        {"<b>Fight</b>", "Bob", "Fight"},
        {"<{0}> & <b>you</b>", "b", "<b> & you"},
        {"2 < 3 & {0}", "a<b", "2 < 3 & a<b"},
        {"{0} & co", "<b>Bob</b>", "<b>Bob</b> & co"},
    };
    for (const auto& [translation, name, expected] : cases) {
        localization.texts["NEWS"] = translation;
        TextSetter& setter = Make("NEWS", "");
        setter.SetText(name);
        engine::Label& label = *setter.Owner().Get<engine::Label>();
        EXPECT_EQ(driver.Text(setter.Owner().Name()), expected);
        // Other code may also write to this label.
        label.SetText("<b>Bob</b>");
        // The handling of tags for a translation must not carry over to a text that is written to
        // the label directly.
        EXPECT_EQ(driver.Text(setter.Owner().Name()), "<b>Bob</b>");
    }
}

// The object starts inactive, so its text is set before it awakes and must not be replaced by an
// empty one on activation.
TEST_F(TextSetterTest, KeepsTheTextSetBeforeAwake) {
    TextSetter& setter = Add(R"({"active": false, "Label": {}, "TextSetter": {}})");
    setter.SetText("early");
    setter.Owner().SetActive(true);
    EXPECT_EQ(Shown(setter), "early");
}

}  // namespace
}  // namespace framework
