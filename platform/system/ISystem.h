#pragma once

#include <string>

#include "engine/data/EnumNames.h"

namespace platform {

enum class NetworkReachability { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork };

/// Functions of the operating system, such as opening other apps. Available through `Engine::Find`. Use it on
/// the main thread.
class ISystem {
public:
    virtual ~ISystem() = default;

    /// Opens the address in the browser, the store or, for "mailto:", the mail program. Returns false if none
    /// of them accepts it.
    virtual bool OpenAddress(const std::string& address) = 0;
    /// Lets the player choose an app with which to share the text. Returns false if the system doesn't
    /// support this.
    virtual bool ShareText(const std::string& title, const std::string& text) = 0;
    /// Keeps the screen on even without any input, or lets the system turn it off, which is the default.
    virtual void KeepScreenOn(bool keepsOn) = 0;
    /// Ends the game after the next frame.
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
