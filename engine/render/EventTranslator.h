#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/render/InputEvent.h"

union SDL_Event;

namespace engine {

/// Converts the window system's events to the engine's own.
class EventTranslator {
public:
    /// Returns nothing for events that the engine doesn't use. `screen` is the window's size in pixels,
    /// `density` the number of pixels per unit of the window system.
    std::optional<InputEvent> Translate(const SDL_Event& event, Vec2 screen, float density);

private:
    int FingerNumber(std::int64_t id, bool isLifted);

    /// The system's ids of the fingers on the screen. A finger's number is its index here plus 1.
    std::vector<std::optional<std::int64_t>> _fingers;
    /// Whether the last event was a shortcut with Control, such as Ctrl+V.
    bool _isShortcut = false;
};

}  // namespace engine
