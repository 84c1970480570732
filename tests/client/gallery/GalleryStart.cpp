/*
 * Builds the services that the gallery needs as members of one component and registers pointers to
 * them with the service locator. Each step uses results of earlier ones: the key store and the
 * storage go into the local data, and the texts are in the warehouse before localization starts.
 */
#include "tests/client/gallery/GalleryStart.h"

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "framework/core/GameVersion.h"
#include "game/model/ControlNodes.h"

namespace client {

GalleryStart::~GalleryStart() {
    // The locator holds pointers to members of this object, so they are removed before the members
    // are destroyed, in the reverse order of their registration.
    GameServices::RemoveService<framework::ILocalization>();
    GameServices::RemoveService<game::model::GameDataWarehouse>();
    GameServices::RemoveService<game::LocalDataManager>();
}

std::string GalleryStart::GameVersion() const {
    return framework::GameVersion::VersionString();
}

void GalleryStart::Initialize() {
    VorlithInitializer::Initialize();
    framework::ServiceLocator& services = *framework::Services::Core();
    _keyStore.emplace(GetEngine().Config().dataFolder / "gallery.key");
    _storage.emplace(services, "GALLERY", "gallery.dat");
    _localData.emplace(services.Logger(), *_storage, *_keyStore, &services.EventsHub());
    services.AddService<game::LocalDataManager>(&*_localData);
    const auto texts = GetEngine().Get<engine::Resources>().Load<std::string>("texts");
    _warehouse.Data().staticClientStrings =
        framework::ReadTree<game::model::StaticClientStrings>(*texts, "texts");
    services.AddService<game::model::GameDataWarehouse>(&_warehouse);
    _localization.emplace();
    services.AddService<framework::ILocalization>(&*_localization);
    _localization->Initialize(services.Logger());
}

}  // namespace client
