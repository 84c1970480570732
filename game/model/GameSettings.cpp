/*
 * Tells the engine which fields of the settings classes can be described in data, and which of
 * them are required. The nested structs have their own descriptions, and only `GameSettings` is
 * registered as an asset class.
 */
#include "game/model/GameSettings.h"

#include "engine/data/TypeRegistry.h"

namespace game::model {

void NetworkConfiguration::Describe(engine::Descriptor<NetworkConfiguration>& d) {
    // Neither address has a default in the struct, so both are required.
    d.RequiredFields<&NetworkConfiguration::webService, &NetworkConfiguration::http>();
}

void RestClientConfig::Describe(engine::Descriptor<RestClientConfig>& d) {
    // These fields aren't marked as required. Each has an initial value in the struct, such as 10
    // seconds and 3 retries.
    d.Fields<&RestClientConfig::neglectStatusCodes, &RestClientConfig::timeoutSeconds,
             &RestClientConfig::retries, &RestClientConfig::retrySecondsDelay>();
}

void ClientLogin::Describe(engine::Descriptor<ClientLogin>& d) {
    d.RequiredFields<&ClientLogin::user, &ClientLogin::password>();
}

void GameSettings::Describe(engine::Descriptor<GameSettings>& d) {
    d.Fields<&GameSettings::urlProd, &GameSettings::urlDev, &GameSettings::urlTimeShift,
             &GameSettings::gameRestartOnNetworkNoResponse, &GameSettings::useCustomKeepAliveMechanism,
             &GameSettings::keepAliveDelaySec, &GameSettings::showNetworkErrorDelaySec,
             &GameSettings::webSocketsConfig, &GameSettings::avatarsDownload, &GameSettings::avatarsUpload,
             &GameSettings::avatarsUploadLogin, &GameSettings::onlineLastTimestampDelaySec,
             &GameSettings::androidStoreUrl, &GameSettings::iosStoreUrl>();
}

void RegisterSettings(engine::TypeRegistry& types) {
    types.AddAssets<GameSettings>();
}

}  // namespace game::model
