#include "game/model/GameSettings.h"

#include "engine/data/TypeRegistry.h"

namespace game::model {

void NetworkConfiguration::Describe(engine::Descriptor<NetworkConfiguration>& d) {
    d.Field("webService", &NetworkConfiguration::webService).Required();
    d.Field("http", &NetworkConfiguration::http).Required();
}

void RestClientConfig::Describe(engine::Descriptor<RestClientConfig>& d) {
    d.Field("neglectStatusCodes", &RestClientConfig::neglectStatusCodes);
    d.Field("timeoutSeconds", &RestClientConfig::timeoutSeconds);
    d.Field("retries", &RestClientConfig::retries);
    d.Field("retrySecondsDelay", &RestClientConfig::retrySecondsDelay);
}

void GameSettings::Describe(engine::Descriptor<GameSettings>& d) {
    d.Field("urlProd", &GameSettings::urlProd);
    d.Field("urlDev", &GameSettings::urlDev);
    d.Field("urlTimeShift", &GameSettings::urlTimeShift);
    d.Field("gameRestartOnNetworkNoResponse", &GameSettings::gameRestartOnNetworkNoResponse);
    d.Field("useCustomKeepAliveMechanism", &GameSettings::useCustomKeepAliveMechanism);
    d.Field("keepAliveDelaySec", &GameSettings::keepAliveDelaySec);
    d.Field("showNetworkErrorDelaySec", &GameSettings::showNetworkErrorDelaySec);
    d.Field("webSocketsConfig", &GameSettings::webSocketsConfig);
    d.Field("avatarsDownload", &GameSettings::avatarsDownload);
    d.Field("avatarsUpload", &GameSettings::avatarsUpload);
    d.Field("onlineLastTimestampDelaySec", &GameSettings::onlineLastTimestampDelaySec);
    d.Field("androidStoreUrl", &GameSettings::androidStoreUrl);
    d.Field("iosStoreUrl", &GameSettings::iosStoreUrl);
}

void RegisterSettings(engine::TypeRegistry& types) {
    types.AddAssets<GameSettings>();
}

}  // namespace game::model
