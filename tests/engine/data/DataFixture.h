#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Instantiate.h"
#include "engine/data/Resources.h"
#include "engine/data/Template.h"

namespace engine {

/// An engine with a separate content folder for each test. Collects the log messages of the main thread.
class DataFixture : public testing::Test {
protected:
    DataFixture() {
        log::SetEcho(false);
        _listener =
            log::AddMainThreadListener([this](const log::Message& m) { _messages.push_back(m.text); });
    }
    ~DataFixture() override {
        log::RemoveListener(_listener);
        std::filesystem::remove_all(Root());
    }

    void Write(const std::string& path, std::string_view text) {
        ASSERT_TRUE(WriteFile(folder / path, text));
    }

    /// Replaces the resources, so that nothing is cached.
    void Restart() {
        resources.reset();
        resources = std::make_unique<Resources>(engine, types, Folders());
    }

    /// Returns all messages since the last call. Paths in them are relative to the content folder.
    std::string TakeMessages() {
        std::string all;
        for (const std::string& message : std::exchange(_messages, {}))
            all += (all.empty() ? "" : "\n") + message;
        const std::string prefix = folder.string() + "/";
        for (std::size_t at = 0; (at = all.find(prefix)) != std::string::npos;) all.erase(at, prefix.size());
        return all;
    }

    /// The content folder. Tests can also write to its parent folder, which is deleted with it.
    const std::filesystem::path folder =
        Root() / testing::UnitTest::GetInstance()->current_test_info()->name() / "content";
    ManualTime time;
    Engine engine{EngineConfig{.dataFolder = folder, .time = &time}};
    TypeRegistry types;
    std::unique_ptr<Resources> resources = std::make_unique<Resources>(engine, types, Folders());

private:
    static std::filesystem::path Root() { return testing::TempDir() + "data-" + std::to_string(getpid()); }
    std::vector<std::filesystem::path> Folders() const { return {folder}; }

    std::vector<std::string> _messages;
    int _listener;
};

}  // namespace engine
