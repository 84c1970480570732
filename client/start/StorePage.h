#pragma once

namespace client {

/// Opens the game's page in the platform's store, where players find new versions.
void OpenStorePage();

}  // namespace client
