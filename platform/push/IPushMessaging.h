#pragma once

#include <functional>
#include <string>

#include "engine/data/EnumNames.h"

namespace platform {

enum class PushStatus { Available, UnavailableDisabled, UnavailableInvalid, UnavailableUpdateRequired };

/// Brings messages and links to this device while the game is closed. Found through the engine; for the main
/// thread. What it calls comes on a thread of its own.
class IPushMessaging {
public:
    using TextHandler = std::function<void(const std::string& text)>;

    virtual ~IPushMessaging() = default;

    /// Looks for what it needs on the device, and repairs it where it can.
    virtual void CheckAndFixDependencies(std::function<void(PushStatus)> onFinish) = 0;

    /// Asks for a token now and at each start. It comes later, and may change.
    virtual void EnableTokenRegistration() = 0;
    virtual void SetOnTokenReceived(TextHandler handler) = 0;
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
