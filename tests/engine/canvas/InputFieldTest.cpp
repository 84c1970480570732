/*
 * Drives a text field with simulated taps, keys and input method events, then checks its text,
 * caret, selection, events and picture. A fixture builds one field with a hint and a label, and
 * the tests reach it both directly and through the driver, so they can compare the stored text
 * with what the label shows. Caret positions count whole characters as a reader sees them, not
 * bytes. Tests that loop over cases reuse the same field, so its state carries over from one case
 * to the next. The longest tests are about input method text that arrives late.
 */
#include "engine/canvas/InputField.h"

#include <random>

#include "engine/canvas/ClipRect.h"
#include "engine/canvas/HostKeyboard.h"
#include "engine/render/View.h"
#include "engine/render/text/TextCharacters.h"
#include "tests/engine/canvas/WidgetFixture.h"

namespace engine {
namespace {

class InputFieldTest : public WidgetFixture {
protected:
    // Builds a 300 by 60 node with a clipping rectangle and two child labels, and connects both
    // labels to the new InputField. The children's names matter: tests find the shown text by its
    // path, such as "Name/Text".
    InputField& AddField(const std::string& name, Vec2 position) {
        Node& node = AddImage(canvas, name, position, {300, 60});
        node.Add<ClipRect>();
        Label& hint = AddLabel(node, "Hint", "Your name");
        Label& label = AddLabel(node, "Text", "");
        InputField& added = node.Add<InputField>();
        added.SetLabel(&label);
        added.SetPlaceholder(&hint);
        return added;
    }

    void Press(std::initializer_list<Key> keys) {
        for (const Key key : keys) driver.PressKey(key);
    }

    // Initialised after the base class, whose driver and canvas AddField needs.
    InputField& field = AddField("Name", {0, 0});
};

TEST_F(InputFieldTest, KeysEditWholeCharacters) {
    struct Case {
        const char* what;
        const char* expected;
        std::function<void()> edit;
    };
    // The last two characters are several bytes long, but readers see each as one.
    const std::string text = "abcé👍🏽";
    // The edits start with the caret at 5, the end of the text. For "typing inside", two steps to
    // the left put it at 3, before the é, where the X goes in. In PressKey the second argument
    // extends the selection and the third makes the key a shortcut.
    const Case cases[] = {
        {"backspace", "abcé", [&] { Press({Key::Backspace}); }},
        {"two backspaces", "abc",
         [&] {
             Press({Key::Backspace, Key::Backspace});
         }},
        {"delete at the start", "bcé👍🏽",
         [&] {
             Press({Key::Home, Key::Delete});
         }},
        {"delete at the end", "abcé👍🏽", [&] { Press({Key::Delete}); }},
        {"typing inside", "abcXé👍🏽",
         [&] {
             Press({Key::Left, Key::Left});
             driver.Type("X");
         }},
        {"typing over a selection", "X👍🏽",
         [&] {
             Press({Key::Left});
             driver.PressKey(Key::Home, true);
             driver.Type("X");
         }},
        {"cut and paste", "éabc👍🏽",
         [&] {
             // The caret goes to 3 and the selection back to 0 covers "abc". Cutting it leaves the
             // caret at 0, so one step to the right puts it behind the é, where the paste belongs.
             Press({Key::Home, Key::Right, Key::Right, Key::Right});
             driver.PressKey(Key::Home, true);
             driver.PressKey(Key::X, false, true);
             Press({Key::Right});
             driver.PressKey(Key::V, false, true);
         }},
        {"select all and copy", "abcé👍🏽abcé👍🏽",
         [&] {
             driver.PressKey(Key::A, false, true);
             driver.PressKey(Key::C, false, true);
             Press({Key::End});
             driver.PressKey(Key::V, false, true);
         }},
    };
    for (const Case& c : cases) {
        field.SetText(text);
        field.ActivateInputField();
        // Activating the field puts the caret at the end. The é and the emoji with its skin tone
        // count as one character each, so the text has 5.
        EXPECT_EQ(field.CaretPosition(), 5);
        c.edit();
        EXPECT_EQ(field.Text(), c.expected) << c.what;
        EXPECT_EQ(driver.Text("Name/Text"), c.expected);
        field.DeactivateInputField();
    }
}

// Each list holds the text before the first Backspace and after each one. Vowel signs, tone marks
// and the invisible joiners U+200C and U+200D go one at a time, so the first Thai text takes four
// presses. Emoji sequences, flags and keycaps go as a whole, even when they consist of several
// code points.
TEST_F(InputFieldTest, BackspaceErasesVowelSignsAndToneMarksOneByOne) {
    const std::vector<std::string> cases[] = {
        {"กที่", "กที", "กท", "ก", ""},
        {"कि", "क", ""},
        {"น้ำ", "น้", "น", ""},
        {"नमस्त", "नमस्", "नमस", "नम", "न", ""},
        {"क्\u200Dष", "क्\u200D", "क्", "क", ""},
        {"می\u200C", "می", "م", ""},
        {"👩‍👧", ""},
        {"한👍🏽🇵🇱1️⃣", "한👍🏽🇵🇱", "한👍🏽", "한", ""}};
    for (const auto& texts : cases) {
        field.SetText(texts.front());
        field.ActivateInputField();
        for (std::size_t i = 1; i < texts.size(); ++i) {
            Press({Key::Backspace});
            EXPECT_EQ(field.Text(), texts[i]);
        }
        field.DeactivateInputField();
    }
}

// The first three code points form one character, so position 1 is before the last letter. If
// Backspace took away just one code point, the sign left behind would join that letter, and the
// caret at 1 would then stand after it. So the sign has to go too.
TEST_F(InputFieldTest, BackspaceKeepsTheCaretBeforeTheNextLetter) {
    field.SetText("स्तम");
    field.ActivateInputField();
    field.SetCaretPosition(1);
    Press({Key::Backspace});
    EXPECT_EQ(field.Text(), "सम") << "the rest, \"स्\", would join the next letter";
    EXPECT_EQ(field.CaretPosition(), 1);
}

// The first letter with a direction decides for the whole text, whichever line it is on. In "12
// 👍\nשלום" digits and emoji have no direction, so the Hebrew on the second line makes Left the
// forward key. Without any such letter, as in "12\n👍", Right moves forwards.
TEST_F(InputFieldTest, ArrowKeysFollowTextDirection) {
    field.SetLines(InputLines::Multiple);
    const struct {
        const char* text;
        Key forwards;
        Key backwards;
    } CASES[] = {
        {"ab שלום\nשלום", Key::Right, Key::Left},
        {"שלום\nab", Key::Left, Key::Right},
        {"שלום\n\n123\nשלום", Key::Left, Key::Right},
        {"12 👍\nשלום", Key::Left, Key::Right},
        {"12\n👍", Key::Right, Key::Left},
    };
    for (const auto& c : CASES) {
        field.SetText(c.text);
        field.ActivateInputField();
        const int end = CountCharacters(c.text);
        field.SetCaretPosition(0);
        for (int i = 0; i < end; ++i) {
            EXPECT_EQ(field.CaretPosition(), i) << c.text;
            Press({c.forwards});
        }
        // Starts at the end, so its first check also covers the last press of the loop above.
        for (int i = end; i >= 0; --i) {
            EXPECT_EQ(field.CaretPosition(), i) << c.text;
            Press({c.backwards});
        }
    }
}

TEST_F(InputFieldTest, KeepsOnlyCharactersThatInputContentAllows) {
    struct Case {
        InputContent content;
        InputLines lines;
        const char* typed;
        const char* text;
        const char* shown;
    };
    // A single line turns tabs and line breaks into spaces and drops other control characters. A
    // number keeps a minus sign at its beginning but not a later one, and no point. An email
    // address loses spaces and the second @. A password keeps its text but shows one bullet per
    // character, four for "<b>é". Tags are shown as they are typed.
    const Case cases[] = {
        {InputContent::Plain, InputLines::Single, "a\tb\nc\x01", "a b c", "a b c"},
        {InputContent::Plain, InputLines::Multiple, "a\r\nb", "a\nb", "a\nb"},
        {InputContent::Number, InputLines::Single, "-1x2-3.", "-123", "-123"},
        {InputContent::Email, InputLines::Single, "a b@c@d.e", "ab@cd.e", "ab@cd.e"},
        {InputContent::Password, InputLines::Single, "<b>é", "<b>é", "••••"},
        {InputContent::Plain, InputLines::Single, "<b>no tag</b>", "<b>no tag</b>", "<b>no tag</b>"},
    };
    for (const Case& c : cases) {
        field.SetContent(c.content);
        field.SetLines(c.lines);
        field.SetText("");
        field.ActivateInputField();
        // Pasting brings in the whole string at once, including line breaks and control
        // characters.
        driver.Get<Display>().SetClipboardText(c.typed);
        driver.PressKey(Key::V, false, true);
        EXPECT_EQ(field.Text(), c.text);
        EXPECT_EQ(driver.Text("Name/Text"), c.shown);
        field.DeactivateInputField();
    }
}

// The limit cuts text that code sets as well as text that is typed. Selecting everything first
// makes room for three new letters, and the x after them is dropped. A combining mark is still
// accepted at the limit because it joins the last letter and the count stays 3.
TEST_F(InputFieldTest, CharacterLimitCountsWholeCharacters) {
    field.SetCharacterLimit(3);
    field.SetText("👍🏽👍🏽👍🏽👍🏽");
    EXPECT_EQ(field.Text(), "👍🏽👍🏽👍🏽");
    driver.Tap("Name");
    driver.Type("x");
    EXPECT_EQ(field.Text(), "👍🏽👍🏽👍🏽");
    driver.PressKey(Key::A, false, true);
    driver.Type("éèàx");
    EXPECT_EQ(field.Text(), "éèà");
    driver.Type("\u0323x");
    EXPECT_EQ(field.Text(), "éèà\u0323") << "a combining mark doesn't count";
}

// Each callback appends to one string, so the comparison checks order and number at once. The
// second tap on a field that is being edited raises nothing, and neither does setting the same
// text again or SetTextWithoutNotify. Return submits before editing ends.
TEST_F(InputFieldTest, RaisesEventsInOrder) {
    std::string raised;
    field.ValueChanged().Subscribe([&](const std::string& text) { raised += "changed:" + text + " "; });
    field.EditBegan().Subscribe([&](const std::string&) { raised += "select "; });
    field.Submitted().Subscribe([&](const std::string& text) { raised += "submit:" + text + " "; });
    field.EditEnded().Subscribe([&](const std::string&) { raised += "end "; });
    driver.Tap("Name");
    driver.Tap("Name");
    driver.Type("hi");
    driver.PressKey(Key::Return);
    field.SetText("set");
    field.SetText("set");
    field.SetTextWithoutNotify("quiet");
    EXPECT_EQ(raised, "select changed:h changed:hi submit:hi end changed:set ");
    EXPECT_FALSE(field.IsEditing());

    raised.clear();
    driver.Tap("Name");
    driver.TapAt({5, 5});
    EXPECT_EQ(raised, "select end ") << "a tap elsewhere ends editing";
    EXPECT_EQ(driver.Get<EventSystem>().Selected(), nullptr);
}

// Editing opens the keyboard, and the end of editing closes it one step later at the latest. That
// delay lets another field take over: tapping "Other" ends editing in "Name" without a second
// ShownChanged call.
TEST_F(InputFieldTest, KeyboardFollowsEditingAndBackKeyClosesIt) {
    HostKeyboard& keyboard = driver.Get<HostKeyboard>();
    keyboard.SetHeight(500);
    InputField& other = AddField("Other", {0, 200});
    const auto changes = CountCalls(keyboard.ShownChanged());
    driver.Tap("Name");
    EXPECT_EQ(keyboard.CoveredHeight(), 500);
    driver.Tap("Other");
    driver.Step();
    EXPECT_TRUE(other.IsEditing() && !field.IsEditing());
    EXPECT_EQ(*changes, 1) << "the keyboard stays open from one field to the next";
    driver.Type("kept");
    driver.PressBack();
    // The back key has been used up by the closing keyboard, so the rest of the program must not
    // see it as Escape too.
    EXPECT_FALSE(driver.Get<EventSystem>().WentDown(Key::Escape));
    EXPECT_FALSE(other.IsEditing());
    EXPECT_EQ(other.Text(), "kept");
    driver.Step();
    EXPECT_EQ(keyboard.CoveredHeight(), 0);

    driver.Tap("Name");
    keyboard.Close();
    driver.Step();
    EXPECT_FALSE(field.IsEditing()) << "closing the keyboard ends editing";
    field.SetHideSoftKeyboard(true);
    driver.Tap("Name");
    EXPECT_TRUE(field.IsEditing());
    EXPECT_FALSE(keyboard.IsShown());
}

// The field is 300 wide and centred on x = 0, so its edges are at -150 and 150 in world space. The
// lambda takes the caret from the label's layout to world space, which includes any scrolling of
// the label.
TEST_F(InputFieldTest, KeepsTheCaretInView) {
    const auto caret = [&] {
        const Label& label = driver.Find<Label>("Name/Text");
        const Rect mark = const_cast<Label&>(label).GetLayout().Caret(field.CaretPosition());
        return label.Owner().ToWorld().Point(mark.Center()).x;
    };
    driver.Tap("Name");
    driver.Type("A long text that has no room in the field, not by far.");
    // The text is wider than the field, so it has scrolled until the caret is just inside the
    // right edge.
    EXPECT_GT(caret(), 100);
    EXPECT_LT(caret(), 150);
    driver.PressKey(Key::Home);
    EXPECT_NEAR(caret(), -150, 2);
    driver.PressKey(Key::End);
    field.DeactivateInputField();
    driver.Step();
    // This holds only if the end of editing has both moved the caret back to the beginning and
    // undone the scrolling.
    EXPECT_NEAR(caret(), -150, 2) << "the beginning of the text is visible again";
    EXPECT_NEAR(driver.Find("Name/Text").AnchoredPosition().x, 0, 0.01f);

    field.SetLines(InputLines::Wrapped);
    driver.Tap("Name");
    // Goes through many lengths so that the line is filled to different degrees. The space at the
    // end may hang over the edge of a wrapped line, and a caret behind it must not scroll the text
    // sideways.
    for (int letters = 1; letters < 60; ++letters) {
        field.SetText(std::string(static_cast<std::size_t>(letters), 'i') + ' ');
        driver.PressKey(Key::End);
        EXPECT_NEAR(driver.Find("Name/Text").AnchoredPosition().x, 0, 0.1f) << letters;
    }
}

TEST_F(InputFieldTest, TapMovesCaretAndSecondTapSelectsWord) {
    field.SetText("one two three");
    driver.Step();
    Label& label = driver.Find<Label>("Name/Text");
    // Taps the place where the caret would stand before the given character, converted from the
    // label's layout to world space and then to the screen.
    const auto tapBefore = [&](int character) {
        const Vec2 place = label.GetLayout().Caret(character).Center();
        driver.TapAt(View::Main().ToScreen(label.Owner().ToWorld().Point(place)));
    };
    tapBefore(5);
    EXPECT_EQ(field.CaretPosition(), 5);
    // Without this pause the next tap would count as the second of a pair and select a word.
    driver.Wait(1);
    tapBefore(2);
    EXPECT_EQ(field.CaretPosition(), 2);
    // Follows the tap at 2 without a pause, so it is a second tap. Its own place picks the word: 5
    // is inside "two", which reaches from 4 to 7. Typing then replaces that selection.
    tapBefore(5);
    EXPECT_EQ(field.SelectionAnchorPosition(), 4) << "two taps select a word";
    EXPECT_EQ(field.CaretPosition(), 7);
    driver.Type("2");
    EXPECT_EQ(field.Text(), "one 2 three");
}

// The tap lands just inside the lower right corner of the field, below the text. The caret has to
// go to the end of the text even in Hebrew and Arabic, where the last letter is on the left. Each
// text is tapped once to start editing and once while it is being edited.
TEST_F(InputFieldTest, TapBesideTextPutsCaretAtItsEnd) {
    field.SetLines(InputLines::Multiple);
    for (const std::string text : {"Hello", "שלום", "سلام", "שלום שלום\nשלום"}) {
        field.SetText(text);
        driver.Step();
        const Rect area = driver.Find("Name").WorldBounds();
        for (const bool isEditing : {false, true}) {
            driver.Wait(1);
            driver.TapAt(View::Main().ToScreen({area.Max().x - 2, area.Min().y + 2}));
            EXPECT_EQ(field.CaretPosition(), CountCharacters(text)) << text << isEditing;
            // Moves the caret away so that the second tap has to put it at the end again.
            field.SetCaretPosition(0);
        }
        field.DeactivateInputField();
    }
}

// In Hebrew a line begins at its right end. The first line has 9 characters and a line break, so
// the second begins at 10 and the text ends at 14. A tap at or near the right end of a line gives
// its beginning. Only the tap far to the right of the last line, with left alignment, gives the
// end of the text.
TEST_F(InputFieldTest, TapRightOfHebrewPutsCaretAtTheBeginningOfTheLine) {
    field.SetLines(InputLines::Multiple);
    field.SetText("שלום שלום\nשלום");
    field.ActivateInputField();
    Label& label = driver.Find<Label>("Name/Text");
    const struct {
        Align align;
        int line;
        /// How far the tap is to the right of the line's right end.
        float distance;
        int caret;
    } CASES[] = {
        {Align::Left, 0, -1, 0},   {Align::Left, 0, 5, 0},     {Align::Left, 0, 120, 0},
        {Align::Left, 1, -1, 10},  {Align::Left, 1, 5, 10},    {Align::Left, 1, 120, 14},
        {Align::Center, 1, 5, 10}, {Align::Center, 1, 80, 10},
    };
    for (const auto& c : CASES) {
        label.SetTextAlign(c.align);
        // Keeps each tap from pairing with the one before it, which would select a word.
        driver.Wait(1);
        const Rect line = label.GetLayout().Lines()[static_cast<std::size_t>(c.line)].rect;
        const Vec2 point{line.Max().x + c.distance, line.Center().y};
        driver.TapAt(View::Main().ToScreen(label.Owner().ToWorld().Point(point)));
        EXPECT_EQ(field.CaretPosition(), c.caret) << "line " << c.line << " at " << c.distance;
    }
}

TEST_F(InputFieldTest, UnfinishedTextOfInputMethodIsShownAndAddedOnlyOnce) {
    const auto compose = [&](const std::string& text) {
        driver.Send({.kind = InputKind::TextEditing, .text = text, .caret = CountCharacters(text)});
    };
    // An input method first clears its unfinished text and then delivers the final text, so the
    // field sees the two as separate events.
    const auto commit = [&](const std::string& text) {
        compose("");
        driver.Send({.kind = InputKind::Text, .text = text});
    };
    field.SetText("ab");
    driver.Tap("Name");
    driver.PressKey(Key::End);
    driver.PressKey(Key::Left);
    compose("に");
    compose("にほ");
    EXPECT_EQ(driver.Text("Name/Text"), "aにほb");
    EXPECT_EQ(field.Text(), "aにほb") << "the text includes the unfinished part";
    EXPECT_EQ(field.CaretPosition(), 3);
    // The final text replaces the unfinished part instead of following it.
    commit("日本");
    EXPECT_EQ(field.Text(), "a日本b");

    compose("x");
    // Moving the caret ends the unfinished text, which stays where it is. The commit that follows
    // brings the same x again, and the field has to recognise it as already added.
    field.SetCaretPosition(0);
    EXPECT_EQ(field.Text(), "a日本xb") << "only the caret moves";
    commit("x");
    EXPECT_EQ(field.Text(), "a日本xb") << "text that arrives late isn't added again";
    compose("y");
    commit("y");
    // The first commit finishes the unfinished y. Nothing is pending for the second, so it counts
    // as new text and adds another y.
    commit("y");
    EXPECT_EQ(field.Text(), "yya日本xb");

    compose("z");
    field.SetText("");
    commit("z");
    EXPECT_EQ(field.Text(), "") << "removed text doesn't return when it arrives late";

    // A key that the input method doesn't use, such as Return, ends the unfinished text. The input method
    // delivers that text only after the key.
    const auto press = [&](Key key) {
        driver.Get<Display>().Queue({.kind = InputKind::KeyDown, .key = key});
    };
    std::string sent;
    field.Submitted().Subscribe([&](const std::string& text) {
        sent = text;
        field.SetText("");
    });
    // The space is typed while 하 is unfinished, and 하 itself arrives after the space. The field
    // has already kept it in front of the space, so the late copy is ignored.
    compose("하");
    press(Key::None);
    driver.Get<Display>().Queue({.kind = InputKind::Text, .text = " "});
    commit("하");
    compose("녕");
    // Return submits with the unfinished 녕 included, and the handler then clears the field. The
    // commit that arrives afterwards must not fill it again.
    press(Key::Return);
    commit("녕");
    EXPECT_EQ(sent, "하 녕");
    EXPECT_FALSE(field.IsEditing());
    EXPECT_EQ(field.Text(), "");

    driver.Tap("Name");
    field.SetCharacterLimit(2);
    // The limit also holds for unfinished text, so the third character isn't shown. The final text
    // replaces those two and fits. The x after it finds no room, and clearing it takes nothing
    // away.
    compose("にほん");
    EXPECT_EQ(field.Text(), "にほ");
    commit("日本");
    EXPECT_EQ(field.Text(), "日本");
    compose("x");
    compose("");
    EXPECT_EQ(field.Text(), "日本");

    field.SetCharacterLimit(0);
    compose("x");
    driver.PressBack();
    EXPECT_FALSE(field.IsEditing());
    EXPECT_EQ(field.Text(), "日本x");
    driver.Tap("Name");
    commit("x");
    EXPECT_EQ(field.Text(), "日本x") << "late text isn't added again when editing restarts";

    compose("y");
    field.SetCaretPosition(0);
    // Here the key press is followed directly by the text, without the empty TextEditing event
    // that commit sends first. So this y is new and goes to the caret at 0, while the unfinished y
    // stays at the end.
    press(Key::None);
    driver.Send({.kind = InputKind::Text, .text = "y"});
    EXPECT_EQ(field.Text(), "y日本xy") << "the same letter is added if the player types it again";
}

// Performs random actions on the field and on a simple model, and compares the two after each. In
// the model, text is what is settled, word is the unfinished part and caret is the place in text
// where word belongs. All text is ASCII, so string indices and character positions agree. The
// fixed seed makes each run the same.
TEST_F(InputFieldTest, CorrectedTextFromPhoneKeyboardIsNeverLostOrDoubled) {
    std::mt19937 random(1);
    const auto upTo = [&](int most) { return std::uniform_int_distribution(0, most)(random); };
    const auto send = [&](InputEvent event) {
        driver.Get<Display>().Queue(std::move(event));
        // Steps after about half of the events, so that some are handled in a frame of their own
        // and others together with the next ones.
        if (upTo(1) == 0) driver.Step();
    };
    field.ActivateInputField();
    std::string text;
    std::string word;
    int caret = 0;
    // Runs an action that ends the current word and leaves it as typed. All actions do this except typing and
    // committing. Some keyboards still deliver the word afterwards.
    const auto during = [&](const std::function<void()>& action) {
        // Delivers events that are still queued. Otherwise the action could reach the field before
        // the word that the model already counts.
        driver.Step();
        text.insert(static_cast<std::size_t>(caret), word);
        caret += static_cast<int>(word.size());
        action();
        // The word is now part of text, so the model has no unfinished part left. In about half of
        // the cases the keyboard sends it once more, which must change nothing.
        const std::string late = std::exchange(word, "");
        if (late.empty() || upTo(1) == 0) return;
        send({.kind = InputKind::TextEditing});
        send({.kind = InputKind::Text, .text = late});
    };
    const std::function<void()> actions[] = {
        [&] {
            // One time in four the keyboard replaces the whole word, as a correction does.
            // Otherwise the word grows by one letter.
            word = upTo(3) == 0 ? "correct" : word + static_cast<char>('a' + upTo(25));
            send({.kind = InputKind::TextEditing, .text = word, .caret = static_cast<int>(word.size())});
        },
        [&] {
            if (word.empty()) return;
            word = upTo(1) == 0 ? "corrected " : word + " ";
            // The event that clears the unfinished text is sent only half of the time, and the
            // field must cope with both.
            if (upTo(1) == 0) send({.kind = InputKind::TextEditing});
            send({.kind = InputKind::Text, .text = word});
            text.insert(static_cast<std::size_t>(caret), word);
            caret += static_cast<int>(std::exchange(word, "").size());
        },
        [&] {
            during([&] {
                driver.PressKey(Key::Backspace);
                if (caret > 0) text.erase(static_cast<std::size_t>(--caret), 1);
            });
        },
        [&] { during([&] { field.SetCaretPosition(caret = upTo(static_cast<int>(text.size()))); }); },
        [&] {
            during([&] {
                field.SetText(text = "sent");
                // The caret keeps its place unless the new text is shorter: 7 becomes 4, and 2
                // stays 2.
                caret = std::min(caret, 4);
            });
        },
        [&] {
            during([&] {
                driver.TapAt({5, 5});
                field.ActivateInputField();
                caret = static_cast<int>(text.size());
            });
        }};
    for (int i = 0; i < 3000 && !HasFailure(); ++i) {
        // Type most of the time, as people do.
        actions[upTo(2) > 0 ? 0 : upTo(5)]();
        driver.Step();
        std::string seen = text;
        // With "sent", a caret at 2 and the word "ab", the field must show "seabnt" with its caret
        // at 4.
        EXPECT_EQ(field.Text(), seen.insert(static_cast<std::size_t>(caret), word)) << "after action " << i;
        EXPECT_EQ(field.CaretPosition(), caret + static_cast<int>(word.size())) << "after action " << i;
    }
}

TEST_F(InputFieldTest, ShowsHintCaretAndSelection) {
    EXPECT_TRUE(driver.Sees("Your name"));
    // With the letters and the background invisible, the caret and the selection are what is left
    // to count. The hint is still drawn until something is typed, so counting starts after that.
    driver.Find<Label>("Name/Text").SetAlpha(0);
    driver.Find<Image>("Name").SetAlpha(0);
    const auto colored = [&] {
        driver.Step();
        const Pixels picture = driver.Picture();
        return std::ranges::count_if(picture.data,
                                     [](Color32 c) { return c != Color32() && c != Color32(0, 0, 0); });
    };
    driver.Tap("Name");
    driver.Type("mmmm");
    EXPECT_FALSE(driver.Sees("Your name"));
    const auto caret = colored();
    EXPECT_GT(caret, 50);
    driver.PressKey(Key::A, false, true);
    EXPECT_GT(colored(), caret * 5);
    driver.PressKey(Key::End);
    // Lands in the part of the blink cycle in which the caret is hidden. A blink rate of 0 then
    // keeps it visible.
    driver.Wait(0.7f);
    EXPECT_EQ(colored(), 0) << "the caret blinks";
    field.SetCaretBlinkRate(0);
    EXPECT_EQ(colored(), caret);
}

// Typing, Backspace and cutting leave the text alone, but cutting still puts the selection on the
// clipboard.
TEST_F(InputFieldTest, ReadOnlyTextCanBeCopiedButNotChanged) {
    field.SetText("code");
    field.SetReadOnly(true);
    driver.Tap("Name");
    driver.Type("x");
    driver.PressKey(Key::Backspace);
    driver.PressKey(Key::A, false, true);
    driver.PressKey(Key::X, false, true);
    EXPECT_EQ(field.Text(), "code");
    EXPECT_EQ(driver.Get<Display>().ClipboardText(), "code");
}

}  // namespace
}  // namespace engine
