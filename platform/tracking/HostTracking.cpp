#include "platform/tracking/HostTracking.h"

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "platform/RandomId.h"

namespace platform {

HostTracking::HostTracking(engine::Engine& engine, const std::filesystem::path& folder)
    : _engine(engine), _idFile(folder / "installation_id") {
    _engine.Provide<IAttribution>(*this);
    _engine.Provide<IGameAnalytics>(*this);
}

HostTracking::~HostTracking() {
    _engine.Withdraw<IGameAnalytics>();
    _engine.Withdraw<IAttribution>();
}

void HostTracking::Start(const std::string& /*key*/, const std::string& appId, AttributionHandlers handlers) {
    _handlers = std::move(handlers);
    Note({"start", {{"app_id", appId}}});
    if (_behaviour != Behaviour::Answers)
        return Tell(_handlers.onConversionData, _handlers.onConversionDataFailure, "");
    const auto known = engine::ReadFile(_idFile);
    _installationId = known ? *known : MakeRandomId();
    std::string error;
    if (!known && !engine::WriteFile(_idFile, _installationId, &error))
        engine::log::Warning("attribution: " + error);
    Tell(
        _handlers.onConversionData, _handlers.onConversionDataFailure,
        known ? R"({"source":"none","is_first_start":false})" : R"({"source":"none","is_first_start":true})");
}

void HostTracking::SendEvent(const std::string& name, const TrackingValues& values) {
    Note({name, values});
}

void HostTracking::SendBusinessEvent(const BusinessEvent& event) {
    Note({"business",
          {{"currency", event.currency},
           {"cents", std::to_string(event.cents)},
           {"item_type", event.itemType},
           {"item_id", event.itemId},
           {"cart_type", event.cartType},
           {"receipt", event.receipt},
           {"signature", event.signature}}});
}

void HostTracking::OpenWithLink(const std::string& link) {
    Tell(_handlers.onAppOpened, _handlers.onAppOpenedFailure, link);
    if (_behaviour == Behaviour::Answers && _handlers.onDeepLink)
        _engine.Post([handler = _handlers.onDeepLink, link] { handler({{"link", link}}); });
}

void HostTracking::Note(Event event) {
    _events.push_back(std::move(event));
    if (_events.size() > MAX_EVENTS) _events.pop_front();
}

void HostTracking::Tell(AttributionHandlers::TextHandler onSuccess,
                        AttributionHandlers::TextHandler onFailure, std::string text) const {
    if (_behaviour == Behaviour::IsSilent) return;
    const bool isFailing = _behaviour == Behaviour::Fails;
    auto& handler = isFailing ? onFailure : onSuccess;
    if (!handler) return;
    _engine.Post([handler = std::move(handler), text = isFailing ? "no connection" : std::move(text)] {
        handler(text);
    });
}

}  // namespace platform
