#pragma once

#include <functional>
#include <string>

namespace platform {

/// The system's own question whether apps may follow the player. The engine finds one only where the system
/// asks. For the main thread.
class ITrackingPrompt {
public:
    virtual ~ITrackingPrompt() = default;

    /// Asks, unless that was answered before. Tells each answer, then and later, as the number of a status: 1
    /// for restricted, 2 for no, 3 for yes.
    virtual void SetOnAnswered(std::function<void(const std::string& status)> handler) = 0;
};

}  // namespace platform
