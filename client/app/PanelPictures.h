#pragma once

#include <functional>
#include <span>

#include "client/core/PanelPicture.h"

namespace client {

/// Pictures of all panels, some of them in several states.
std::span<const PanelPicture> PanelPictures();

/// Lets this many seconds pass in the game, in one frame.
using RunFrame = std::function<void(float seconds)>;

/// Waits until the game has started, and opens the home screen. Throws std::runtime_error if that takes too
/// long, for example because there is no server.
void GoHome(const RunFrame& runFrame);
/// Opens the picture's panel, and waits until its animations have ended. Call `GoHome` first. Throws
/// std::runtime_error if the panel doesn't appear or doesn't stay open.
void Open(const PanelPicture& picture, const RunFrame& runFrame);

}  // namespace client
