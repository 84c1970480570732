#pragma once

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <mutex>
#include <thread>

#include "platform/push/IPushMessaging.h"

namespace engine {
class Engine;
}

namespace platform {

/// A stand-in for push messaging on a computer, which receives no messages. Its token survives a restart, and
/// links that arrive while there is no handler are stored on disk. Registered with the engine as
/// `IPushMessaging` while it exists. Calls no handlers after it has been destroyed.
class HostPush final : public IPushMessaging {
public:
    HostPush(engine::Engine& engine, std::filesystem::path folder);
    ~HostPush() override;
    HostPush(const HostPush&) = delete;
    HostPush& operator=(const HostPush&) = delete;

    void CheckAndFixDependencies(std::function<void(PushStatus)> onFinish) override;
    void EnableTokenRegistration() override;
    void SetOnTokenReceived(TextHandler handler) override;
    void SetOnDynamicLinkReceived(TextHandler handler) override;

    // The functions below simulate what can happen on a device.

    /// Sets the status of the system services that push messaging needs. There are tokens only while it is
    /// `Available`.
    void SetStatus(PushStatus status);
    /// Stops all callbacks from now on, or allows them again.
    void SetSilent(bool isSilent);
    void RenewToken();
    void ReceiveLink(std::string link);

private:
    /// Runs `work` on this object's thread, in the order of the calls.
    void Do(std::function<void()> work);
    void Work();

    // Everything from here to `_wantsToken` is used only on this object's thread.
    void TellToken();
    void TellLinks();

    const std::filesystem::path _tokenFile;
    const std::filesystem::path _linksFile;
    TextHandler _onToken;
    TextHandler _onLink;
    PushStatus _status = PushStatus::Available;
    bool _isSilent = false;
    bool _wantsToken = false;

    engine::Engine& _engine;
    std::mutex _sync;
    std::condition_variable _hasWork;
    std::deque<std::function<void()>> _work;
    bool _isEnding = false;
    std::thread _thread;
};

}  // namespace platform
