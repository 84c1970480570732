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

/// The engine with all services and a few texts, but without the game.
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

    /// Creates a node from a template of the tests or of the game.
    engine::Node& Open(std::string_view name) {
        return engine::Instantiate(*driver.Get<engine::Resources>().Load<engine::Template>(name));
    }

    /// Runs two frames, since the log reports messages a frame late, and returns all warnings and errors so
    /// far.
    const std::string& Problems() {
        driver.Step(2);
        return _problems;
    }

    /// All log messages so far, except those that the engine logged on other threads.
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
