/*
 * Describes a connection status as text, with the enum's number as the index into the names, so
 * both must keep the same order: 2 gives "Error".
 */
#include "game/network/NetworkStatusEvent.h"

#include <array>

namespace game {

std::string NetworkStatusEvent::ToString() const {
    constexpr std::array NAMES{"Unknown", "Connected", "Error", "ServerDown"};
    return std::string("NetworkStatusEvent Status:") + NAMES[static_cast<std::size_t>(status)];
}

}  // namespace game
