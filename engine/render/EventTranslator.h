#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/render/InputEvent.h"

union SDL_Event;

namespace engine {

/// Turns the window system's events into the engine's own.
class EventTranslator {
public:
    /// `screen` is the window's size in pixels, `density` the pixels in one of the window system's units.
    std::optional<InputEvent> Translate(const SDL_Event& event, Vec2 screen, float density);

private:
    int FingerNumber(std::int64_t id, bool isLifted);

    /// The system's names of the fingers on the screen, each at its number less one.
    std::vector<std::optional<std::int64_t>> _fingers;
    /// Whether the last event pressed a key together with Control.
    bool _isShortcut = false;
};

}  // namespace engine
