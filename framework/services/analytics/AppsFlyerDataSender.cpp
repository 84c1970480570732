/*
 * Polls for the attribution id after one second and then every two, and sends it while `_wasSent`
 * is false.
 */
#include "framework/services/analytics/AppsFlyerDataSender.h"

#include "engine/core/Engine.h"
#include "platform/tracking/IAttribution.h"

namespace framework {

engine::Routine AppsFlyerDataSender::Run() {
    constexpr float FIRST_DELAY = 1;
    constexpr float DELAY = 2;
    co_await engine::RealSeconds(FIRST_DELAY);
    while (true) {
        if (!_wasSent) TrySend();
        co_await engine::RealSeconds(DELAY);
    }
}

void AppsFlyerDataSender::TrySend() {
    const auto* const attribution = engine::Engine::Current().Find<platform::IAttribution>();
    const std::string id = attribution ? attribution->InstallationId() : "";
    if (id.empty() || !_sendDelegate) return;
    // Set before the call, so that a `SendAgain` made inside the delegate isn't lost.
    _wasSent = true;
    _sendDelegate(id);
}

}  // namespace framework
