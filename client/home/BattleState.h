#pragma once

namespace game::model {
class Battle;
}

namespace client {

/// Of a battle or a boss event, by the server's time: 0 before it or without one, 1 while it lasts, 2 after
/// it.
int StateOf(const game::model::Battle* battle);

}  // namespace client
