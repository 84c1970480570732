#pragma once

#include <string>
#include <vector>

#include "framework/core/ConnectionConfig.h"
#include "framework/core/ICustomService.h"

namespace engine {
template <class T>
class Descriptor;
class TypeRegistry;
}  // namespace engine

namespace game::model {

/// The addresses of one set of servers.
struct NetworkConfiguration {
    static void Describe(engine::Descriptor<NetworkConfiguration>& d);

    std::string webService;
    std::string http;
};

struct RestClientConfig {
    static void Describe(engine::Descriptor<RestClientConfig>& d);

    /// Answers with these are as good as none.
    std::vector<int> neglectStatusCodes{408, 504, 502};
    int timeoutSeconds = 10;
    int retries = 3;
    int retrySecondsDelay = 1;
};

/// A name and a password that the client has, not the player.
struct ClientLogin {
    static void Describe(engine::Descriptor<ClientLogin>& d);

    std::string user;
    std::string password;
};

/// What is decided when the game is built: `settings/game`.
class GameSettings : public framework::ICustomService {
public:
    static void Describe(engine::Descriptor<GameSettings>& d);

    NetworkConfiguration urlProd;
    NetworkConfiguration urlDev;
    NetworkConfiguration urlTimeShift;
    /// Seconds that a request may wait for its answer.
    int gameRestartOnNetworkNoResponse = 10;
    bool useCustomKeepAliveMechanism = true;
    int keepAliveDelaySec = 20;
    int showNetworkErrorDelaySec = 3;
    framework::ConnectionConfig webSocketsConfig;
    RestClientConfig avatarsDownload;
    RestClientConfig avatarsUpload;
    ClientLogin avatarsUploadLogin;
    /// Who was active so recently counts as online.
    int onlineLastTimestampDelaySec = 60;
    std::string androidStoreUrl;
    std::string iosStoreUrl;
};

/// Makes the settings known to data.
void RegisterSettings(engine::TypeRegistry& types);

}  // namespace game::model
