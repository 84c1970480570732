#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "client/core/PanelType.h"

namespace client {

/// A panel in one of its states, for those who want to look at all of the game.
struct PanelPicture {
    PanelType type;
    /// Tells the states of one panel apart.
    std::string_view name = {};
    /// Leads from the home screen to it. Without one the panel is opened as buttons do it.
    void (*open)() = nullptr;
    /// Until it has come to rest.
    float seconds = 1;

    /// Such as "ServerMaintenance-upcoming".
    std::string Name() const;
};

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
