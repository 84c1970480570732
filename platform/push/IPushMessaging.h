#pragma once

#include <functional>
#include <string>

#include "engine/data/EnumNames.h"

namespace platform {

enum class PushStatus { Available, UnavailableDisabled, UnavailableInvalid, UnavailableUpdateRequired };

/// Brings messages and links to this device while the game is closed. Found through the engine; for the main
/// thread. What it calls may come on any.
class IPushMessaging {
public:
    using TextHandler = std::function<void(const std::string& text)>;

    virtual ~IPushMessaging() = default;

    /// Looks for what it needs on the device, and repairs it where it can. The token waits for the answer.
    virtual void CheckAndFixDependencies(std::function<void(PushStatus)> onFinish) = 0;

    /// Asks for a token now and at each start, and the player for permission where the system wants that. The
    /// token comes later, and may change.
    virtual void EnableTokenRegistration() = 0;
    virtual void SetOnTokenReceived(TextHandler handler) = 0;
    /// Links that came before, such as the one that the game was started with, are for the first handler.
    virtual void SetOnDynamicLinkReceived(TextHandler handler) = 0;
};

}  // namespace platform

template <>
struct engine::EnumNames<platform::PushStatus> {
    using Status = platform::PushStatus;
    static constexpr std::pair<std::string_view, Status> VALUES[] = {
        {"Available", Status::Available},
        {"UnavailableDisabled", Status::UnavailableDisabled},
        {"UnavailableInvalid", Status::UnavailableInvalid},
        {"UnavailableUpdateRequired", Status::UnavailableUpdateRequired}};
};
