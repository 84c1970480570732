#pragma once

#include <optional>

#include "client/core/Localization.h"
#include "engine/data/Descriptor.h"
#include "framework/core/VorlithInitializer.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/GameDataWarehouse.h"
#include "platform/keystore/FileKeyStore.h"

namespace client {

/// Sets up services, settings and texts for the gallery's scene. The game itself doesn't run, so that widgets
/// can be tested without a server.
class GalleryStart final : public framework::VorlithInitializer {
public:
    static void Describe(engine::Descriptor<GalleryStart>& /*d*/) {}

    ~GalleryStart() override;

protected:
    std::string GameVersion() const override;
    void Initialize() override;

private:
    std::optional<platform::FileKeyStore> _keyStore;
    std::optional<framework::JsonFileLocalDataStorage> _storage;
    std::optional<game::LocalDataManager> _localData;
    /// Contains the gallery's own texts. `Localization` looks here before it uses the game's texts.
    game::model::GameDataWarehouse _warehouse;
    std::optional<Localization> _localization;
};

}  // namespace client
