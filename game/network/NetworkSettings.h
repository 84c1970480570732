#pragma once

#include <functional>
#include <string_view>

#include "framework/databinding/Bridge.h"
#include "game/model/GameSettings.h"
#include "game/model/ServerType.h"

namespace game {

/// The addresses of the servers. The functions return nothing if an address isn't known.
class NetworkSettings {
public:
    NetworkSettings(std::function<framework::Text()> graphicsUrl, const model::GameSettings& settings);

    framework::Text GetWebSocketsUrl() const;
    framework::Text GetHttpUrl() const;
    framework::Text GetGraphicsUrl() const { return _graphicsUrl(); }

    /// Reads again which servers the client should use. Production builds always use the same ones.
    void Reset();

private:
    framework::Text Get(std::string model::NetworkConfiguration::*address, std::string_view name) const;

    const std::function<framework::Text()> _graphicsUrl;
    const model::GameSettings& _settings;
    model::ServerType _serverType = model::ServerType::Prod;
};

}  // namespace game
