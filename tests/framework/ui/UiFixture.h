#pragma once

#include <map>

#include "engine/core/Log.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/core/VorlithInitializer.h"
#include "framework/ui/UiRegistration.h"
#include "tests/driver/Driver.h"
#include "tests/framework/core/TempFolder.h"
#include "tests/framework/ui/TestLocalization.h"
#include "tests/platform/RecordingSystem.h"

namespace framework {

/// The game with all services, a few texts, and no game in it.
class UiFixture : public testing::Test {
protected:
    explicit UiFixture(void (*registerTypes)(engine::TypeRegistry& types) = RegisterUi)
        : driver({.dataFolder = folder.path,
                  .registerTypes = registerTypes,
                  .contentFolders = {TEST_CONTENT, folder.path}}) {
        engine::log::SetEcho(false);
        _listener = engine::log::AddMainThreadListener([this](const engine::log::Message& message) {
            log += message.text + "\n";
            if (message.kind != engine::LogKind::Log) _problems += message.text + "\n";
        });
        driver.GetScene().Create("Root").Add<Root>();
        Services::Core()->AddService<ILocalization>(&localization);
    }
    ~UiFixture() override { engine::log::RemoveListener(_listener); }

    /// Opens a template of the tests or of the game.
    engine::Node& Open(std::string_view name) {
        return engine::Instantiate(*driver.Get<engine::Resources>().Load<engine::Template>(name));
    }

    /// All warnings and worse so far. The log tells them in a later frame.
    const std::string& Problems() {
        driver.Step(2);
        return _problems;
    }

    /// Everything, up to the last step.
    std::string log;

    const TempFolder folder;
    engine::Driver driver;
    platform::RecordingSystem system{driver.GetEngine()};
    TestLocalization localization;

private:
    class Root : public VorlithInitializer {
        std::string GameVersion() const override { return "1.2.3.4"; }
    };

    std::string _problems;
    int _listener;
};

}  // namespace framework
