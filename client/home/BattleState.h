#pragma once

namespace game::model {
class Battle;
}

namespace client {

/// Returns the state of a battle or boss event by its schedule and the server's time: 0 before it starts or
/// if `battle` is null, 1 while it's running, 2 after its end.
int StateOf(const game::model::Battle* battle);

}  // namespace client
