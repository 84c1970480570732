#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>

namespace framework {

/// An empty folder that is deleted together with this object.
class TempFolder {
public:
    TempFolder() { std::filesystem::create_directories(path); }
    ~TempFolder() { std::filesystem::remove_all(path); }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    const std::filesystem::path path =
        std::filesystem::path(testing::TempDir()) / ("framework-" + std::to_string(getpid()) + "-" + Name());

private:
    /// Returns the name of the test. For tests with parameters, returns only the part after the last slash: a
    /// slash would create a parent folder, which wouldn't be deleted.
    static std::string Name() {
        return std::filesystem::path(testing::UnitTest::GetInstance()->current_test_info()->name())
            .filename();
    }
};

}  // namespace framework
