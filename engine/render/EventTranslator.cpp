#include "engine/render/EventTranslator.h"

#include <SDL.h>

#include <algorithm>
#include <memory>
#include <utility>

namespace engine {
namespace {

constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
    {SDLK_ESCAPE, Key::Escape},
    {SDLK_AC_BACK, Key::Escape},
    {SDLK_RETURN, Key::Return},
    {SDLK_KP_ENTER, Key::Return},
    {SDLK_TAB, Key::Tab},
    {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete},
    {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},
    {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},
    {SDLK_PAGEUP, Key::PageUp},
    {SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_a, Key::A},
    {SDLK_c, Key::C},
    {SDLK_v, Key::V},
    {SDLK_x, Key::X},
    {SDLK_BACKQUOTE, Key::Backquote},
};

/// The positions of the shortcut keys, for keyboards on which these keys type letters of another alphabet.
constexpr std::pair<SDL_Scancode, Key> SHORTCUT_PLACES[] = {
    {SDL_SCANCODE_A, Key::A},
    {SDL_SCANCODE_C, Key::C},
    {SDL_SCANCODE_V, Key::V},
    {SDL_SCANCODE_X, Key::X},
};

constexpr std::pair<Uint32, InputKind> PLAIN_EVENTS[] = {
    {SDL_QUIT, InputKind::Quit},
    {SDL_APP_TERMINATING, InputKind::Quit},
    {SDL_APP_WILLENTERBACKGROUND, InputKind::Paused},
    {SDL_APP_DIDENTERFOREGROUND, InputKind::Resumed},
};

constexpr std::pair<Uint8, InputKind> WINDOW_EVENTS[] = {
    {SDL_WINDOWEVENT_SIZE_CHANGED, InputKind::Resized},
    {SDL_WINDOWEVENT_FOCUS_GAINED, InputKind::FocusGained},
    {SDL_WINDOWEVENT_FOCUS_LOST, InputKind::FocusLost},
    {SDL_WINDOWEVENT_MINIMIZED, InputKind::Paused},
    {SDL_WINDOWEVENT_RESTORED, InputKind::Resumed},
};

template <typename Table, typename From>
auto Find(const Table& table, From from) -> std::optional<decltype(std::begin(table)->second)> {
    const auto found = std::ranges::find(table, from, [](const auto& row) { return row.first; });
    if (found == std::end(table)) return std::nullopt;
    return found->second;
}

std::optional<InputEvent> PlainEvent(std::optional<InputKind> kind) {
    if (!kind) return std::nullopt;
    return InputEvent{.kind = *kind};
}

/// Identifies a key by its key code or, if that is a letter beyond ASCII as on a Russian keyboard, by its
/// position.
Key KeyOf(const SDL_Keysym& pressed) {
    const bool isForeignLetter = pressed.sym > 0x7F && (pressed.sym & SDLK_SCANCODE_MASK) == 0;
    const auto key = isForeignLetter ? Find(SHORTCUT_PLACES, pressed.scancode) : Find(KEYS, pressed.sym);
    return key.value_or(Key::None);
}

/// Whether this is Shift or another key that only changes what other keys do.
bool IsModifier(SDL_Keycode key) {
    return (key >= SDLK_LCTRL && key <= SDLK_RGUI) || key == SDLK_MODE || key == SDLK_CAPSLOCK;
}

/// Returns the event for text that an input method hasn't finished. The caret is placed after the part that
/// `start` and `length` mark. They are negative if they aren't known.
InputEvent UnfinishedText(const char* text, int start, int length) {
    return {.kind = InputKind::TextEditing, .text = text, .caret = std::max(0, start) + std::max(0, length)};
}

PointerButton Button(Uint8 button) {
    if (button == SDL_BUTTON_RIGHT) return PointerButton::Right;
    return button == SDL_BUTTON_MIDDLE ? PointerButton::Middle : PointerButton::Left;
}

/// Converts a mouse position in whole units of the window system to pixels. Returns the middle of the unit,
/// so that even the outermost positions are within the screen.
Vec2 MousePosition(int x, int y, Vec2 screen, float density) {
    return {(static_cast<float>(x) + 0.5f) * density, screen.y - (static_cast<float>(y) + 0.5f) * density};
}

}  // namespace

std::optional<InputEvent> EventTranslator::Translate(const SDL_Event& event, Vec2 screen, float density) {
    const bool isAfterShortcut = std::exchange(_isShortcut, false);
    switch (event.type) {
        case SDL_MOUSEMOTION:
            return InputEvent{.kind = InputKind::PointerMove,
                              .position = MousePosition(event.motion.x, event.motion.y, screen, density)};
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // Browsers use the thumb buttons to go back and forward. They do nothing here.
            if (event.button.button > SDL_BUTTON_RIGHT) return std::nullopt;
            return InputEvent{
                .kind = event.type == SDL_MOUSEBUTTONDOWN ? InputKind::PointerDown : InputKind::PointerUp,
                .button = Button(event.button.button),
                .position = MousePosition(event.button.x, event.button.y, screen, density)};
        case SDL_MOUSEWHEEL:
            return InputEvent{
                .kind = InputKind::Wheel,
                .position = MousePosition(event.wheel.mouseX, event.wheel.mouseY, screen, density),
                .wheel = {event.wheel.preciseX, event.wheel.preciseY}};
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            const InputKind kind = event.type == SDL_FINGERDOWN ? InputKind::PointerDown
                                   : event.type == SDL_FINGERUP ? InputKind::PointerUp
                                                                : InputKind::PointerMove;
            return InputEvent{.kind = kind,
                              .pointer = FingerNumber(event.tfinger.fingerId, event.type == SDL_FINGERUP),
                              .position = Vec2{event.tfinger.x, 1 - event.tfinger.y} * screen};
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP: {
            const SDL_Keysym& pressed = event.key.keysym;
            const bool isModifier = IsModifier(pressed.sym);
            _isShortcut = event.type == SDL_KEYDOWN && !isModifier && (pressed.mod & KMOD_CTRL) != 0;
            if (isModifier) return std::nullopt;
            return InputEvent{.kind = event.type == SDL_KEYDOWN ? InputKind::KeyDown : InputKind::KeyUp,
                              .key = KeyOf(pressed),
                              .isRepeat = event.key.repeat != 0,
                              .shift = (pressed.mod & KMOD_SHIFT) != 0,
                              .control = (pressed.mod & (KMOD_CTRL | KMOD_GUI)) != 0};
        }
        case SDL_TEXTINPUT:
            // Ignore the letters that some keyboards type even while Control is pressed.
            if (isAfterShortcut) return std::nullopt;
            return InputEvent{.kind = InputKind::Text, .text = event.text.text};
        case SDL_TEXTEDITING:
            return UnfinishedText(event.edit.text, event.edit.start, event.edit.length);
        case SDL_TEXTEDITING_EXT: {
            const std::unique_ptr<char, decltype(&SDL_free)> text(event.editExt.text, SDL_free);
            return UnfinishedText(text.get(), event.editExt.start, event.editExt.length);
        }
        case SDL_WINDOWEVENT:
            return PlainEvent(Find(WINDOW_EVENTS, event.window.event));
        default:
            return PlainEvent(Find(PLAIN_EVENTS, event.type));
    }
}

int EventTranslator::FingerNumber(std::int64_t id, bool isLifted) {
    auto place = std::ranges::find(_fingers, std::optional(id));
    if (place == _fingers.end())
        place = std::ranges::find(_fingers, false, &std::optional<std::int64_t>::has_value);
    if (place == _fingers.end()) place = _fingers.insert(place, std::nullopt);
    if (isLifted) {
        place->reset();
    } else {
        *place = id;
    }
    return static_cast<int>(place - _fingers.begin()) + 1;
}

}  // namespace engine
