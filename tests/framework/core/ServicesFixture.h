#pragma once

#include <mutex>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "framework/core/ApplicationController.h"
#include "framework/core/DevTools.h"
#include "framework/core/ServiceLocator.h"
#include "tests/framework/core/TempFolder.h"

namespace framework {

using Lines = std::vector<std::string>;

/// `Create` starts all services, with a clock that only the test advances and a data folder for this test
/// only.
class ServicesFixture : public testing::Test, public WeakTarget {
protected:
    ServicesFixture() { engine::log::SetEcho(false); }
    ~ServicesFixture() override { engine::log::SetEcho(true); }

    ServiceLocator& Create() {
        locator = ServiceLocator::Create(std::make_unique<ApplicationController>(), false,
                                         std::make_unique<DevTools>(), "1.2.3.4");
        locator->Logger().LogAdded().Subscribe<&ServicesFixture::OnLogAdded>(this);
        return *locator;
    }

    /// Returns the lines logged since the last call, without their time and frame. Call stacks that the
    /// logger writes ahead of a message are shortened to "Stacktrace".
    Lines TakeLines() {
        const std::lock_guard lock(_sync);
        return std::exchange(_lines, {});
    }

    /// Returns the complete log file of this run.
    std::string ReadLog() {
        EXPECT_TRUE(locator->Logger().Files().Flush(std::chrono::minutes(1)));
        return locator->LogReader().ReadCurrent().value_or("");
    }

    TempFolder folder;
    engine::ManualTime time;
    engine::Engine engine{engine::EngineConfig{.dataFolder = folder.path, .time = &time}};
    std::unique_ptr<ServiceLocator> locator;

private:
    void OnLogAdded(const LogData& line) {
        std::string text = line.Message().substr(0, line.Message().size() - 1);
        for (int field = 0; field < 3; ++field) text.erase(0, text.find("] ") + 2);
        if (text.starts_with("Stacktrace:\n")) text = "Stacktrace";
        const std::lock_guard lock(_sync);
        _lines.push_back(std::move(text));
    }

    std::mutex _sync;
    Lines _lines;
};

}  // namespace framework
