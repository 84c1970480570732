/*
 * Tests which input field has the focus and whether the screen keyboard is shown, as the player
 * taps, types, presses Return or leaves the field. Input goes through the driver as it would from
 * a real device, and the result is read as one short text that combines both states.
 */
#include "engine/canvas/ScreenKeyboard.h"
#include "framework/ui/OphrinInputField.h"
#include "tests/framework/ui/UiFixture.h"

namespace framework {
namespace {

class OphrinInputFieldTest : public UiFixture {
protected:
    // The members below are initialised first, so the screen is already open when these steps run.
    OphrinInputFieldTest() { driver.Step(2); }

    std::string Focused() {
        const engine::Node* const node = OphrinInputField::FocusedOphrinInputField();
        const bool hasKeyboard = driver.Get<engine::ScreenKeyboard>().IsShown();
        return (node ? node->Name() : "none") + (hasKeyboard ? " with keyboard" : "");
    }

    // Has to come before the fields, which are looked up on the opened screen.
    engine::Node& canvas = Open("fields");
    OphrinInputField& name = driver.Find<OphrinInputField>("Name");
    OphrinInputField& motto = driver.Find<OphrinInputField>("Motto");
    OphrinInputField& chat = driver.Find<OphrinInputField>("Chat");
};

TEST_F(OphrinInputFieldTest, ReturnKeyMovesTheFocusToTheNextField) {
    driver.Tap("Name");
    driver.Type("Mira");
    EXPECT_EQ(Focused(), "Name with keyboard");
    int closings = 0;
    driver.Get<engine::ScreenKeyboard>().ShownChanged().Subscribe(
        &motto, [&](bool isShown) { closings += !isShown; });
    driver.PressKey(engine::Key::Return);
    EXPECT_EQ(Focused(), "Motto with keyboard");
    driver.Type("Roll on");
    EXPECT_EQ(name.Text() + ": " + motto.Text(), "Mira: Roll on");
    EXPECT_EQ(closings, 0) << "the keyboard stays open";
    driver.PressKey(engine::Key::Return);
    driver.Step();
    EXPECT_EQ(Focused(), "none");
}

TEST_F(OphrinInputFieldTest, TapOutsideEndsEditingUnlessTheKeyboardIsClosedByHandOnly) {
    driver.Tap("Name");
    // Tapping the selected field again must not end its editing.
    driver.Tap("Name");
    EXPECT_TRUE(name.IsSelected());
    driver.Tap("Send");
    driver.Step();
    EXPECT_EQ(Focused(), "none");

    driver.Tap("Chat");
    driver.Type("Hello");
    // Chat keeps its focus when the player taps a button or an empty place, unlike Name above.
    driver.Tap("Send");
    driver.TapAt({5, 5});
    driver.Step();
    EXPECT_EQ(Focused(), "Chat with keyboard");
    driver.Type(" again");
    EXPECT_EQ(chat.Text(), "Hello again");

    driver.Tap("Motto");
    EXPECT_EQ(Focused(), "Motto with keyboard");
    EXPECT_FALSE(chat.IsSelected()) << "only one field is edited at a time";
}

TEST_F(OphrinInputFieldTest, EditingEndsWhenTheFieldIsHiddenOrTheAppLosesFocus) {
    driver.Tap("Chat");
    driver.Send({.kind = engine::InputKind::FocusLost});
    driver.Step(2);
    EXPECT_EQ(Focused(), "none");
    driver.Send({.kind = engine::InputKind::FocusGained});
    driver.Tap("Chat");
    // The field is hidden while it is being edited, so the focus must not stay with a node that
    // can't be seen.
    chat.Owner().SetActive(false);
    driver.Step();
    EXPECT_EQ(Focused(), "none");
    driver.Tap("Name");
    // The references to the fields are no longer valid after this, so only the static focus query
    // is used from here on.
    Destroy(canvas);
    driver.Step();
    EXPECT_EQ(Focused(), "none");
}

TEST_F(OphrinInputFieldTest, TextIsNeverSelected) {
    name.SetText("Night Owls");
    driver.Tap("Name");
    driver.PressKey(engine::Key::A, false, true);
    driver.Step();
    EXPECT_EQ(name.CaretPosition(), name.SelectionAnchorPosition());
    driver.Type("!");
    // "Night Owls" has 10 characters. With all of it selected, the "!" would have replaced it and
    // left 1.
    EXPECT_EQ(name.Text().size(), 11u);
}

}  // namespace
}  // namespace framework
