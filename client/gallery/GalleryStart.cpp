/*
 * Registers local data and localization as services for the gallery, and removes them again when
 * the start object is destroyed.
 */
#include "client/gallery/GalleryStart.h"

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "framework/core/GameVersion.h"

namespace client {

GalleryStart::~GalleryStart() {
    // The service locator was given pointers to members of this object, so both services must be
    // removed before those members are destroyed.
    GameServices::RemoveService<framework::ILocalization>();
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
    // Local data is built from the storage and the key store, so both must exist by now.
    _localData.emplace(services.Logger(), *_storage, *_keyStore, &services.EventsHub());
    services.AddService<game::LocalDataManager>(&*_localData);
    _localization.emplace();
    services.AddService<framework::ILocalization>(&*_localization);
    _localization->Initialize(services.Logger());
}

}  // namespace client
