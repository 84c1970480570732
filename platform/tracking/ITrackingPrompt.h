#pragma once

#include <functional>
#include <string>

namespace platform {

/// The system's own question whether apps may follow the player. The engine finds one only where the system
/// asks. For the main thread.
class ITrackingPrompt {
public:
    virtual ~ITrackingPrompt() = default;

    /// Tells each answer, then and later, as the number of a status.
    virtual void SetOnAnswered(std::function<void(const std::string& status)> handler) = 0;
};

}  // namespace platform
