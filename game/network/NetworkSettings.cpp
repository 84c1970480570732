/*
 * Chooses the addresses that the client connects to by server type. The constructor calls `Reset`,
 * which reads the type from the local data and keeps it until the next `Reset`. The WebSocket and
 * HTTP getters each hand `Get` a pointer to one field, and `Get` picks the configuration to read
 * it from. The settings are held by reference, so they must outlive this object, and the URLs are
 * read from them anew at each call.
 */
#include "game/network/NetworkSettings.h"

#include "framework/core/DeviceInfo.h"
#include "framework/core/FindService.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "game/localdata/LocalDataManager.h"

namespace game {

using model::ServerType;

NetworkSettings::NetworkSettings(std::function<framework::Text()> graphicsUrl,
                                 const model::GameSettings& settings)
    : _graphicsUrl(std::move(graphicsUrl)), _settings(settings) {
    Reset();
}

framework::Text NetworkSettings::GetWebSocketsUrl() const {
    return Get(&model::NetworkConfiguration::webService, "sockets");
}

framework::Text NetworkSettings::GetHttpUrl() const {
    return Get(&model::NetworkConfiguration::http, "http");
}

void NetworkSettings::Reset() {
    auto* const localData = framework::FindService<LocalDataManager>();
    // Without local data the type falls back to Prod. A type saved later has no effect until
    // `Reset` runs again.
    _serverType = localData ? localData->serverType.Get() : ServerType::Prod;
    if (framework::Services::Initialized())
        framework::Services::Log()->Info(
            framework::SafeFormat("server type: {0}", engine::EnumName(_serverType)));
}

framework::Text NetworkSettings::Get(std::string model::NetworkConfiguration::*address,
                                     std::string_view name) const {
    const auto known = [address](const model::NetworkConfiguration& configuration) -> framework::Text {
        const std::string& text = configuration.*address;
        return text.empty() ? std::nullopt : framework::Text(text);
    };
    // A production build ignores the stored type, so a device with Dev saved still gets `urlProd`.
    switch (framework::DeviceInfo::IsProdBuild ? ServerType::Prod : _serverType) {
        case ServerType::Prod:
            return known(_settings.urlProd);
        case ServerType::Dev:
            return known(_settings.urlDev);
        case ServerType::TimeShift:
            return known(_settings.urlTimeShift);
    }
    // Reached only if the stored number matches none of the cases, hence the log shows it as an
    // integer.
    if (framework::Services::Initialized())
        framework::Services::Log()->Error(framework::SafeFormat(
            "unknown server type {0} when getting {1} url", static_cast<int>(_serverType), name));
    return std::nullopt;
}

}  // namespace game
