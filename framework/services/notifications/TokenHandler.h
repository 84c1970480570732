#pragma once

#include <functional>
#include <memory>

#include "engine/core/Routine.h"
#include "framework/services/notifications/INotificationManager.h"
#include "framework/services/notifications/INotificationStorage.h"
#include "framework/services/notifications/INotificationTokenHandler.h"

namespace framework {

class ILogger;

/// Sends the push token to the server as soon as the device has one and a player is logged in. Repeats this
/// until the server replies, and whenever the token changes.
class TokenHandler final : public INotificationTokenHandler {
public:
    using ResultCallback = std::function<void(bool success)>;
    /// Sends the token to the server. Must not call `onFinish` once the TokenHandler has been destroyed.
    using Sender = std::function<void(const std::string& token, ResultCallback onFinish)>;

    TokenHandler(ILogger& logger, INotificationManager& device, INotificationStorage* storage, Sender send,
                 std::function<bool()> canSendToken);
    ~TokenHandler() override;

    void AskForToken() override;
    std::string GetDeviceNotificationToken() const override { return _device.DeviceNotificationToken(); }
    void ResendNotificationToken() override { _acknowledgedToken.clear(), _isSendingToken = false; }
    void RenewToken() override;

    void SendEmptyToken(ResultCallback onFinished);

private:
    engine::Routine KeepTokenSent();
    /// Returns false if there is no new token, or if it can't be sent yet.
    bool TrySend();

    ILogger& _logger;
    INotificationManager& _device;
    INotificationStorage* const _storage;
    const Sender _sendPushNotificationToken;
    const std::function<bool()> _canSendToken;
    engine::RoutineHandle _routine;
    std::string _acknowledgedToken;
    bool _isSendingToken = false;
};

}  // namespace framework
