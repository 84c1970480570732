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

    /// Failures with these status codes are logged as information, not as warnings.
    std::vector<int> neglectStatusCodes{408, 504, 502};
    int timeoutSeconds = 10;
    int retries = 3;
    int retrySecondsDelay = 1;
};

/// A user name and a password that belong to the client, not to the player.
struct ClientLogin {
    static void Describe(engine::Descriptor<ClientLogin>& d);

    std::string user;
    std::string password;
};

/// Settings that are delivered with the game, in the data file `settings/game`.
class GameSettings : public framework::ICustomService {
public:
    static void Describe(engine::Descriptor<GameSettings>& d);

    NetworkConfiguration urlProd;
    NetworkConfiguration urlDev;
    NetworkConfiguration urlTimeShift;
    /// How long to wait for a response before the game restarts, in seconds.
    int gameRestartOnNetworkNoResponse = 10;
    bool useCustomKeepAliveMechanism = true;
    int keepAliveDelaySec = 20;
    int showNetworkErrorDelaySec = 3;
    framework::ConnectionConfig webSocketsConfig;
    RestClientConfig avatarsDownload;
    RestClientConfig avatarsUpload;
    ClientLogin avatarsUploadLogin;
    /// Players who were active less than this many seconds ago count as online.
    int onlineLastTimestampDelaySec = 60;
    std::string androidStoreUrl;
    std::string iosStoreUrl;
};

/// Registers the settings' class, so that data files can use it.
void RegisterSettings(engine::TypeRegistry& types);

}  // namespace game::model
