#pragma once

#include <functional>
#include <string>

#include "engine/data/EnumNames.h"

namespace platform {

enum class PushStatus { Available, UnavailableDisabled, UnavailableInvalid, UnavailableUpdateRequired };

/// Receives messages and links for this device, even while the game is closed. Available through
/// `Engine::Find`. Use it on the main thread; its callbacks may be called on any thread.
class IPushMessaging {
public:
    using TextHandler = std::function<void(const std::string& text)>;

    virtual ~IPushMessaging() = default;

    /// Checks whether the device has the system services that push messaging needs, and repairs them if
    /// possible. Request a token only after `onFinish` has been called.
    virtual void CheckAndFixDependencies(std::function<void(PushStatus)> onFinish) = 0;

    /// Requests a token, and asks the player for permission if the system requires it. Call this at each
    /// start. The token arrives later, and may change.
    virtual void EnableTokenRegistration() = 0;
    virtual void SetOnTokenReceived(TextHandler handler) = 0;
    /// Links that arrived earlier, such as the one that started the game, are passed to the first handler.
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
