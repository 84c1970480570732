#pragma once

#include <memory>
#include <optional>

#include "client/core/Localization.h"
#include "engine/data/Descriptor.h"
#include "framework/core/VorlithInitializer.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "game/actions/Game.h"

namespace client {

/// Starts the framework's services, then the game and what its screens need. It is at the root of the first
/// scene.
class VorlithInitialization final : public framework::VorlithInitializer {
public:
    static void Describe(engine::Descriptor<VorlithInitialization>& d);

    ~VorlithInitialization() override;

protected:
    std::string GameVersion() const override;
    void Initialize() override;
    void Start() override;

private:
    std::shared_ptr<game::model::GameSettings> _gameSettings;

    std::optional<framework::JsonFileLocalDataStorage> _localDataStorage;
    std::optional<Localization> _localization;
    std::optional<game::Game> _game;
};

}  // namespace client
