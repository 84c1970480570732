#pragma once

#include <functional>
#include <string_view>

#include "framework/databinding/Bridge.h"
#include "game/model/GameSettings.h"
#include "game/model/ServerType.h"

namespace game {

/// Knows the servers' addresses. An address that isn't known is missing.
class NetworkSettings {
public:
    NetworkSettings(std::function<framework::Text()> graphicsUrl, const model::GameSettings& settings);

    framework::Text GetWebSocketsUrl() const;
    framework::Text GetHttpUrl() const;
    framework::Text GetGraphicsUrl() const { return _graphicsUrl(); }

    /// Reads anew which servers the client shall talk to. Production builds know only one set.
    void Reset();

private:
    framework::Text Get(std::string model::NetworkConfiguration::*address, std::string_view name) const;

    const std::function<framework::Text()> _graphicsUrl;
    const model::GameSettings& _settings;
    model::ServerType _serverType = model::ServerType::Prod;
};

}  // namespace game
