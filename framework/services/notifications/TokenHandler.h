#pragma once

#include <functional>
#include <memory>

#include "engine/core/Routine.h"
#include "framework/services/notifications/INotificationManager.h"
#include "framework/services/notifications/INotificationStorage.h"
#include "framework/services/notifications/INotificationTokenHandler.h"

namespace framework {

class ILogger;

/// Sends the token as soon as the device has one and the server knows the player, and again until the server
/// answers. A new token goes there as well.
class TokenHandler final : public INotificationTokenHandler {
public:
    using ResultCallback = std::function<void(bool success)>;
    /// What it calls does nothing once this has gone.
    using Sender = std::function<void(const std::string& token, ResultCallback onFinish)>;

    TokenHandler(ILogger& logger, INotificationManager& device, INotificationStorage* storage, Sender send,
                 std::function<bool()> canSendToken);
    ~TokenHandler() override;

    void AskForToken() override;
    std::string GetDeviceNotificationToken() const override { return _device.DeviceNotificationToken(); }
    void ResendNotificationToken() override { _answeredToken.clear(), _isSendingToken = false; }
    void RenewToken() override;

    void SendEmptyToken(ResultCallback onFinished);

private:
    engine::Routine SendUntilAnswered();
    /// False as long as there is nothing to send or nobody to send it to.
    bool TrySend();

    ILogger& _logger;
    INotificationManager& _device;
    INotificationStorage* const _storage;
    const Sender _sendPushNotificationToken;
    const std::function<bool()> _canSendToken;
    engine::RoutineHandle _routine;
    std::string _answeredToken;
    bool _isSendingToken = false;
};

}  // namespace framework
