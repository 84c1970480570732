/*
 * Tests turning SDL events into the engine's input events. Translate takes an event, the screen
 * size in pixels and a scale, and gives nothing for events the engine has no use for. The
 * translator remembers things between calls, namely which finger has which pointer number and
 * whether the next text belongs to a shortcut, so the order of the events within a test matters.
 */
#include "engine/render/EventTranslator.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

constexpr Vec2 SCREEN{200, 400};

// SDL gives finger positions as fractions of the window from its upper-left corner, not as pixels.
SDL_Event Finger(Uint32 type, SDL_FingerID id, float x, float y) {
    SDL_Event event{};
    event.tfinger = {.type = type, .fingerId = id, .x = x, .y = y};
    return event;
}

TEST(EventTranslatorTest, ConvertsPointerPositionsAndReusesFingerNumbers) {
    EventTranslator translator;
    SDL_Event mouse{};
    mouse.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT, .x = 99, .y = 0};
    const auto pressed = translator.Translate(mouse, SCREEN, 2);
    ASSERT_TRUE(pressed);
    EXPECT_EQ(pressed->kind, InputKind::PointerDown);
    EXPECT_EQ(pressed->pointer, 0);
    EXPECT_EQ(pressed->button, PointerButton::Right);
    // The middle of the mouse's pixel is scaled and y is turned upwards: (99 + 0.5) x 2 = 199 and
    // 400 - (0 + 0.5) x 2 = 399.
    EXPECT_EQ(pressed->position, Vec2(199, 399));
    mouse.button.button = SDL_BUTTON_X1;
    EXPECT_FALSE(translator.Translate(mouse, SCREEN, 2)) << "a thumb button doesn't tap";

    const auto pointer = [&](Uint32 type, SDL_FingerID id) {
        return translator.Translate(Finger(type, id, 0.5f, 0.25f), SCREEN, 2)->pointer;
    };
    // Fractions apply to the screen size directly, without the scale: 0.5 x 200 = 100 and (1 -
    // 0.25) x 400 = 300. This touch also gives finger 77 the number 1, on which the checks below
    // rely.
    EXPECT_EQ(translator.Translate(Finger(SDL_FINGERDOWN, 77, 0.5f, 0.25f), SCREEN, 2)->position,
              Vec2(100, 300));
    EXPECT_EQ(pointer(SDL_FINGERDOWN, 5), 2);
    EXPECT_EQ(pointer(SDL_FINGERMOTION, 77), 1);
    EXPECT_EQ(pointer(SDL_FINGERUP, 77), 1);
    // Number 1 became free when finger 77 was lifted, so the new finger gets it while finger 5
    // keeps 2.
    EXPECT_EQ(pointer(SDL_FINGERDOWN, 99), 1);
    EXPECT_EQ(pointer(SDL_FINGERUP, 5), 2);
}

TEST(EventTranslatorTest, ConvertsKeysAndIgnoresModifiersAndUnusedEvents) {
    EventTranslator translator;
    SDL_Event event{};
    event.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_AC_BACK, .mod = KMOD_LCTRL}};
    const auto back = translator.Translate(event, SCREEN, 1);
    ASSERT_TRUE(back);
    EXPECT_EQ(back->key, Key::Escape);
    EXPECT_TRUE(back->control);
    EXPECT_FALSE(back->shift);
    // A modifier pressed alone gives no event; it matters only as a flag on other keys.
    for (const SDL_Keycode modifier : {SDLK_LSHIFT, SDLK_RALT, SDLK_CAPSLOCK}) {
        event.key.keysym.sym = modifier;
        EXPECT_FALSE(translator.Translate(event, SCREEN, 1));
    }

    event = {};
    event.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED};
    EXPECT_EQ(translator.Translate(event, SCREEN, 1)->kind, InputKind::Paused);
    event.window.event = SDL_WINDOWEVENT_EXPOSED;
    EXPECT_FALSE(translator.Translate(event, SCREEN, 1));
}

TEST(EventTranslatorTest, ShortcutsWorkOnForeignKeyboardsAndTypeNoText) {
    // The place is the physical key and the letter is what the layout makes of it. A Latin letter
    // wins over the place, as in the French case, where the key in Q's place counts as A.
    // Otherwise the place decides, and a place without a matching key gives None.
    struct Case {
        const char* layout;
        SDL_Scancode place;
        SDL_Keycode letter;
        Key key;
    };
    const Case cases[] = {
        {"Russian Ctrl+V", SDL_SCANCODE_V, 0x43C, Key::V},
        {"Hebrew Ctrl+C", SDL_SCANCODE_C, 0x5D1, Key::C},
        {"French Ctrl+A", SDL_SCANCODE_Q, SDLK_a, Key::A},
        {"Russian Ctrl+M", SDL_SCANCODE_M, 0x44C, Key::None},
    };
    EventTranslator translator;
    SDL_Event text{};
    text.text = {.type = SDL_TEXTINPUT, .text = "м"};
    for (const Case& c : cases) {
        SDL_Event key{};
        key.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = c.place, .sym = c.letter, .mod = KMOD_LCTRL}};
        EXPECT_EQ(translator.Translate(key, SCREEN, 1)->key, c.key) << c.layout;
        // Dropped even when the shortcut's key is None, since holding Ctrl is what makes the text
        // unwanted.
        EXPECT_FALSE(translator.Translate(text, SCREEN, 1)) << c.layout;
        EXPECT_TRUE(translator.Translate(text, SCREEN, 1))
            << "only the first text after a shortcut is dropped";
        // The same key without Ctrl is ordinary typing, so its text must come through.
        key.key.keysym.mod = KMOD_NONE;
        translator.Translate(key, SCREEN, 1);
        EXPECT_TRUE(translator.Translate(text, SCREEN, 1)) << c.layout;
    }
}

TEST(EventTranslatorTest, LongUnfinishedTextIsNotSplit) {
    EventTranslator translator;
    // 13 characters of 3 bytes each make 39 bytes, more than the 32 that SDL's plain editing event
    // can hold.
    const std::string sentence = "きょうはみんながんばろうね";
    SDL_Event event{};
    // The extended event points to text on SDL's heap, hence SDL_strdup instead of a pointer into
    // the string.
    event.editExt = {
        .type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(sentence.c_str()), .start = 4, .length = 3};
    const auto unfinished = translator.Translate(event, SCREEN, 1);
    ASSERT_TRUE(unfinished);
    EXPECT_EQ(unfinished->kind, InputKind::TextEditing);
    EXPECT_EQ(unfinished->text, sentence);
    // Start 4 plus length 3, counted in characters; in bytes it would be 21.
    EXPECT_EQ(unfinished->caret, 7) << "after the part that is being converted";
}

}  // namespace
}  // namespace engine
