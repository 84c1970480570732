#pragma once

#include <functional>
#include <span>

#include "client/core/PanelPicture.h"

namespace client {

/// Everything that the game can show. Each panel has at least one.
std::span<const PanelPicture> PanelPictures();

/// Lets the game go on for so many seconds, in one frame.
using LetPass = std::function<void(float seconds)>;

/// Waits until the game has started, or leads back to where it was then. Throws std::runtime_error when that
/// takes too long: without a server nothing starts.
void GoHome(const LetPass& letPass);
/// Shows it and lets it come to rest, from the home screen. Throws std::runtime_error when it doesn't appear.
void Open(const PanelPicture& picture, const LetPass& letPass);

}  // namespace client
