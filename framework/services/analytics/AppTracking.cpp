/*
 * Treats tracking as authorised from the first request and corrects that when the system prompt is
 * answered. `RequestTracking` shows the prompt and calls back without waiting for it; `OnAnswered`
 * later replaces the status. As `onFinish` isn't called again, callers who need the actual answer
 * must read `Status` later.
 */
#include "framework/services/analytics/AppTracking.h"

#include "engine/core/Engine.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/core/StringExtensions.h"
#include "platform/tracking/ITrackingPrompt.h"

namespace framework {

AppTracking::AppTracking(std::unique_ptr<ILogger> logger) : _logger(std::move(logger)) {}

AppTracking::~AppTracking() = default;

void AppTracking::RequestTracking(std::function<void(AuthorizationStatus)> onFinish) {
    _logger->Info(SafeFormat("requesting info, current: {0}", engine::EnumName(_status)));
    // Later requests show no prompt, unless an answer has set the status back to `NotDetermined`.
    if (_status == AuthorizationStatus::NotDetermined) {
        ListenToPrompt();
        SetStatus(AuthorizationStatus::Authorized);
    }
    onFinish(_status);
}

void AppTracking::ListenToPrompt() {
    auto* const prompt = engine::Engine::Current().Find<platform::ITrackingPrompt>();
    // With no prompt, nothing corrects the status, and it stays authorised.
    if (!prompt) return;
    prompt->Show(WhileAlive([this](const std::string& status) { OnAnswered(status); }));
}

void AppTracking::OnAnswered(const std::string& status) {
    const auto number = StringExtensions::ParseNumber<std::int32_t>(status);
    // An answer that isn't a number leaves the status as it was.
    if (!number) return _logger->Warning("cannot parse app tracking status: " + status);
    // The number is cast as it is, so the prompt's numbers must match the enum's values.
    SetStatus(static_cast<AuthorizationStatus>(*number));
}

void AppTracking::SetStatus(AuthorizationStatus status) {
    _status = status;
    _logger->Info(SafeFormat("app tracking info updated: {0} (int: {1})", engine::EnumName(status),
                             static_cast<std::int32_t>(status)));
}

void AppTrackingFactory::Create() {
    if (!Services::Initialized()) return;
    ServiceLocator& services = *Services::Core();
    services.AddService<IAppTracking>(
        std::make_shared<AppTracking>(services.Logger().GetWrapper("APP_TRACKING")));
}

}  // namespace framework
