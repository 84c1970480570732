#pragma once

namespace game::model {
class Gift;
}

namespace client {

/// Gives the player the report of a battle that their guild has won, and calls `open` with it.
void ShowReport(void (*open)(const game::model::Gift& report));

}  // namespace client
