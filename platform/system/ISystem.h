#pragma once

#include <string>

#include "engine/data/EnumNames.h"

namespace platform {

enum class NetworkReachability { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork };

/// The ways out of the game into the system around it. Found through the engine; for the main thread.
class ISystem {
public:
    virtual ~ISystem() = default;

    /// Hands the address to the browser, the store or, for "mailto:", the mail program. False when none of
    /// them takes it.
    virtual bool OpenAddress(const std::string& address) = 0;
    /// Lets the player pick an app to send a text with. False where the system offers none.
    virtual bool ShareText(const std::string& title, const std::string& text) = 0;
    /// Keeps the screen on while nobody touches it, or lets it sleep as the system likes, which it does at
    /// first.
    virtual void SetNeverSleeps(bool neverSleeps) = 0;
    /// Ends the game after this frame.
    virtual void Quit() = 0;

    virtual NetworkReachability GetReachability() const = 0;
};

}  // namespace platform

template <>
struct engine::EnumNames<platform::NetworkReachability> {
    using Reachability = platform::NetworkReachability;
    static constexpr std::pair<std::string_view, Reachability> VALUES[] = {
        {"NotReachable", Reachability::NotReachable},
        {"ReachableViaCarrierDataNetwork", Reachability::ReachableViaCarrierDataNetwork},
        {"ReachableViaLocalAreaNetwork", Reachability::ReachableViaLocalAreaNetwork}};
};
