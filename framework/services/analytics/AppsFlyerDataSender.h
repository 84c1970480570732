#pragma once

#include <functional>
#include <string>

#include "engine/core/Routine.h"

namespace framework {

/// Sends the attribution id of this installation to the game's server.
using SendAppsFlyerData = std::function<void(const std::string& id)>;

/// Sends the attribution id to the game's server as soon as there is one, and again after each login, since
/// another player may have logged in.
class AppsFlyerDataSender {
public:
    explicit AppsFlyerDataSender(SendAppsFlyerData sendDelegate) : _sendDelegate(std::move(sendDelegate)) {}
    AppsFlyerDataSender(const AppsFlyerDataSender&) = delete;
    AppsFlyerDataSender& operator=(const AppsFlyerDataSender&) = delete;

    engine::Routine Run();
    /// Call this at each login.
    void SendAgain() { _wasSent = false; }

private:
    void TrySend();

    const SendAppsFlyerData _sendDelegate;
    bool _wasSent = false;
};

}  // namespace framework
