#pragma once

#include <functional>
#include <string>

#include "engine/core/Routine.h"

namespace framework {

/// Sees to it that the server gets the id.
using SendAppsFlyerData = std::function<void(const std::string& id)>;

/// Tells the game's server this installation's attribution id as soon as there is one, and anew for each
/// login: another player may have come.
class AppsFlyerDataSender {
public:
    explicit AppsFlyerDataSender(SendAppsFlyerData sendDelegate) : _sendDelegate(std::move(sendDelegate)) {}
    AppsFlyerDataSender(const AppsFlyerDataSender&) = delete;
    AppsFlyerDataSender& operator=(const AppsFlyerDataSender&) = delete;

    engine::Routine Run();
    /// To be called at each login.
    void BeginAnew() { _wasSent = false; }

private:
    void TrySend();

    const SendAppsFlyerData _sendDelegate;
    bool _wasSent = false;
};

}  // namespace framework
