#pragma once

#include <functional>
#include <string>

#include "engine/core/Routine.h"

namespace framework {

class ICoroutineRunner;

/// Sends the id and calls back with whether it has arrived.
using SendAppsFlyerData =
    std::function<void(const std::string& id, std::function<void(bool success)> onFinish)>;

/// Tells the game's server this installation's attribution id: again and again, until it has
/// arrived, and anew for each login: another player may have come.
class AppsFlyerDataSender {
public:
    explicit AppsFlyerDataSender(SendAppsFlyerData sendDelegate) : _sendDelegate(std::move(sendDelegate)) {}
    AppsFlyerDataSender(const AppsFlyerDataSender&) = delete;
    AppsFlyerDataSender& operator=(const AppsFlyerDataSender&) = delete;

    engine::Routine Run();
    /// To be called at each login: what was under way before went down with its connection.
    void BeginAnew() { ++_attempt, _isSending = _wasSent = false; }

private:
    void TrySend();

    const SendAppsFlyerData _sendDelegate;
    int _attempt = 0;
    bool _isSending = false;
    bool _wasSent = false;
};

}  // namespace framework
