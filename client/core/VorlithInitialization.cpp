/*
 * Brings up the game in a fixed order: the framework's own initialization, then localization,
 * local data storage and the game, which is built on them. Two services are registered for the
 * rest of the client and removed again on destruction.
 */
#include "client/core/VorlithInitialization.h"

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "framework/core/GameVersion.h"
#include "framework/services/location/IpStackLocale.h"
#include "game/model/GameSettings.h"
#include "platform/keystore/IKeyStore.h"

namespace client {
namespace {

constexpr int FRAME_RATE = 60;
constexpr std::string_view SETTINGS_PREFIX = "QX";
constexpr std::string_view SETTINGS_FILE = "local_data/storage.dat";

// Production builds ignore the preference. Elsewhere an unset preference counts as 1 in the editor
// and as 0 on devices.
bool WantsVerboseLog(const framework::ServiceLocator& services) {
    return !framework::DeviceInfo::IsProdBuild &&
           services.Preferences().GetInt("qx_log_verbose", framework::DeviceInfo::IsEditor ? 1 : 0) == 1;
}

}  // namespace

void VorlithInitialization::Describe(engine::Descriptor<VorlithInitialization>& d) {
    d.RequiredFields<&VorlithInitialization::_gameSettings>();
}

// Unregisters the services first, because the registered localization is a plain pointer into
// `_localization`, which is destroyed right after this body.
VorlithInitialization::~VorlithInitialization() {
    GameServices::RemoveService<game::model::GameSettings>();
    GameServices::RemoveService<framework::ILocalization>();
}

std::string VorlithInitialization::GameVersion() const {
    return framework::GameVersion::VersionString();
}

void VorlithInitialization::Initialize() {
    VorlithInitializer::Initialize();
    framework::ServiceLocator& services = *framework::Services::Core();
    framework::Logger& logger = services.Logger();
    services.DeviceInfo().SetLocaleProvider(std::make_shared<framework::IpStackLocale>());

    _game.emplace(*_gameSettings);
    _localization.emplace();
    services.AddService<framework::ILocalization>(&*_localization);
    logger.SetVerboseMode(WantsVerboseLog(services));
    _localDataStorage.emplace(services, SETTINGS_PREFIX, SETTINGS_FILE);
    // The storage must exist by now, since it is dereferenced here. It is declared before `_game`,
    // so it also outlives the game on destruction.
    _game->Initialize(services, *_localDataStorage, GetEngine().Get<platform::IKeyStore>());
    services.AddService<game::model::GameSettings>(_gameSettings);
    _localization->Initialize(logger);
}

void VorlithInitialization::Start() {
    GetEngine().SetTargetFrameRate(FRAME_RATE);
}

}  // namespace client
