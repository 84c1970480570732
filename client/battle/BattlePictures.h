#pragma once

namespace game::model {
class Gift;
}

namespace client {

/// Sends the report of a battle that the player's guild has won, and opens it.
void ShowReport(void (*open)(const game::model::Gift& report));

}  // namespace client
