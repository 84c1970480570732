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

/// A computer that nobody sends messages to. Its token lasts, and links that come while nobody listens wait
/// on the disk. The engine knows it as `IPushMessaging` while it lives; it calls nobody afterwards.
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

    // What can befall a device.

    /// Of what it needs; there are tokens only when that is available.
    void SetStatus(PushStatus status);
    /// One that is silent never answers, neither now nor later.
    void SetSilent(bool isSilent);
    void RenewToken();
    void BringLink(std::string link);

private:
    /// On the own thread, in the order of the calls.
    void Do(std::function<void()> work);
    void Work();

    // Everything from here to `_wantsToken` is for the own thread.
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
