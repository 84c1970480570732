#pragma once

#include "framework/core/CoroutineRunner.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/GameDataWarehouse.h"
#include "platform/keystore/FileKeyStore.h"
#include "tests/framework/core/ServicesFixture.h"

namespace game {

/// A state tree that receives updates, and settings that are stored in a real file.
class SettingsFixture : public framework::ServicesFixture {
protected:
    SettingsFixture() {
        Create().AddService<framework::ICoroutineRunner>(
            &engine.GetScene().Create("runner").Add<framework::CoroutineRunner>());
        engine.Step();
        warehouse.Initialize(nullptr, locator->Logger(), [this](const model::NetworkResponseArrived&) {
            if (onResponse) onResponse();
        });
        OpenSettings();
    }

    /// Reopens the settings as the next run of the game would.
    void OpenSettings() {
        locator->Tick();
        settings.reset();
        storage.reset();
        storage.emplace(*locator, "QX", "storage.dat");
        settings.emplace(locator->Logger(), *storage, keys, &locator->EventsHub());
    }

    /// Merges an update and delivers its events.
    void Receive(std::string_view json) {
        warehouse.OnNetworkDataReceived({{framework::ReadTree<model::Root>(json)}});
        locator->Tick();
        locator->Tick();
    }
    void Wait(int seconds) {
        for (; seconds > 0; --seconds) {
            time.Advance(1);
            engine.Step();
            locator->Tick();
        }
    }

    platform::FileKeyStore keys{folder.path / "key"};
    std::optional<framework::JsonFileLocalDataStorage> storage;
    std::optional<LocalDataManager> settings;
    model::GameDataWarehouse warehouse;
    /// Called like a request's callback: after the update has been merged, but before its events are
    /// delivered.
    std::function<void()> onResponse;
};

}  // namespace game
