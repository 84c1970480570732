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

/// Root of the gallery's own scene: the services, settings and texts without the game, so that screens can be
/// looked at and tested without a server.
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
    /// Where the gallery's own texts stand before the game's.
    game::model::GameDataWarehouse _warehouse;
    std::optional<Localization> _localization;
};

}  // namespace client
