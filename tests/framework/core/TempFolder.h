#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>

namespace framework {

/// An empty folder for as long as this lives.
class TempFolder {
public:
    TempFolder() { std::filesystem::create_directories(path); }
    ~TempFolder() { std::filesystem::remove_all(path); }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    const std::filesystem::path path =
        std::filesystem::path(testing::TempDir()) / ("framework-" + std::to_string(getpid()) + "-" + Name());

private:
    /// Of a test with parameters the last part: a folder above this one would stay.
    static std::string Name() {
        return std::filesystem::path(testing::UnitTest::GetInstance()->current_test_info()->name())
            .filename();
    }
};

}  // namespace framework
