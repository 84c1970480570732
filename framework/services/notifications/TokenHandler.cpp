/*
 * Keeps the server informed of the device's push token by means of a routine that runs as long as
 * the handler lives. The routine polls until there is a new token that can be sent, sends it,
 * waits for the reply and starts again. The reply callback and the routine communicate through
 * `_isSendingToken` and `_acknowledgedToken`.
 */
#include "framework/services/notifications/TokenHandler.h"

#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ILogger.h"

namespace framework {
namespace {

constexpr float INITIAL_WAIT_SECONDS = 1;

/// Waits for the server's reply, but not forever: if the connection is lost, there is none.
class ReplyOrTimeout {
public:
    // Keeps a reference to the flag, not a copy, so that the wait ends when the reply clears it.
    explicit ReplyOrTimeout(const bool& isWaiting) : _isWaiting(isWaiting) {}
    void Begin(const engine::Clock& clock) { _longest.Begin(clock); }
    bool KeepWaiting(const engine::Clock& clock) const { return _isWaiting && _longest.KeepWaiting(clock); }

private:
    const bool& _isWaiting;
    engine::RealSeconds _longest{30};
};

}  // namespace

TokenHandler::TokenHandler(ILogger& logger, INotificationManager& device, INotificationStorage* storage,
                           Sender send, std::function<bool()> canSendToken)
    : _logger(logger),
      _device(device),
      _storage(storage),
      _sendPushNotificationToken(std::move(send)),
      _canSendToken(std::move(canSendToken)) {
    // Started in the body because the routine uses members that are declared after `_routine`.
    // Without a runner, tokens aren't sent automatically.
    if (auto* const runner = FindService<ICoroutineRunner>()) _routine = runner->Run(KeepTokenSent());
    Services::Add(typeid(INotificationTokenHandler), static_cast<INotificationTokenHandler*>(this), this);
}

TokenHandler::~TokenHandler() {
    if (auto* const runner = FindService<ICoroutineRunner>()) runner->Stop(_routine);
    if (FindService<INotificationTokenHandler>() == this) Services::Remove(typeid(INotificationTokenHandler));
}

void TokenHandler::AskForToken() {
    _logger.Info("Asking for push notification token");
    _device.AskForToken();
    // `NotificationManager` reads this flag too: it sends no scheduled notifications to the device
    // until it is set.
    if (_storage) _storage->AskedForNotifications().Set(true);
}

void TokenHandler::RenewToken() {
    if (_storage && _storage->AskedForNotifications().Get()) AskForToken();
}

void TokenHandler::SendEmptyToken(ResultCallback onFinished) {
    // Leaves `_acknowledgedToken` alone. If the current token has already been acknowledged, the
    // routine therefore doesn't send it again and undo this.
    _sendPushNotificationToken("", std::move(onFinished));
}

engine::Routine TokenHandler::KeepTokenSent() {
    const std::function<bool()> trySend = [this] { return TrySend(); };
    while (true) {
        // A short wait before the first attempt and before each retry.
        co_await engine::RealSeconds(INITIAL_WAIT_SECONDS);
        co_await engine::Until(trySend);
        // After a timeout the token still isn't acknowledged, so the next round sends it again.
        co_await ReplyOrTimeout(_isSendingToken);
    }
}

bool TokenHandler::TrySend() {
    if (!_canSendToken()) return false;
    const std::string token = _device.DeviceNotificationToken();
    if (token.empty() || token == _acknowledgedToken) return false;
    _logger.Info("Sending the device's notification token");
    // Set before sending, since a reply may come at once. Set afterwards, it would stay true and
    // the routine would wait the full 30 seconds.
    _isSendingToken = true;
    // Don't send the token again after a refusal, because each refusal shows the player an error message.
    _sendPushNotificationToken(token, [this, token](bool) {
        _isSendingToken = false;
        // Records the token that was sent, not the current one. If the device changes from A to B
        // during the wait, A is recorded and B is sent next.
        _acknowledgedToken = token;
    });
    return true;
}

}  // namespace framework
