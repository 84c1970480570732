#pragma once

namespace client {

/// Opens the game's page in the platform's store, where players can update and rate the game.
void OpenStorePage();

}  // namespace client
