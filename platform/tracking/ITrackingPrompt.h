#pragma once

#include <functional>
#include <string>

namespace platform {

/// The system's dialog that asks whether the app may track the player. `Engine::Find` returns it only on
/// systems that have such a dialog. Use it on the main thread.
class ITrackingPrompt {
public:
    virtual ~ITrackingPrompt() = default;

    /// Shows the dialog, unless the player has already responded. The handler is called after this function
    /// has returned, and again for each later response. `status` is 1 for restricted, 2 for denied, 3 for
    /// allowed.
    virtual void Show(std::function<void(const std::string& status)> handler) = 0;
};

}  // namespace platform
