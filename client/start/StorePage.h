#pragma once

namespace client {

/// Leads out of the game to its page in the platform's store, where new versions are.
void OpenStorePage();

}  // namespace client
