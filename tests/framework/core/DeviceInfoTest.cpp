#include "framework/core/DeviceInfo.h"

#include "engine/core/Engine.h"
#include "engine/data/Preferences.h"
#include "framework/core/AndroidLocale.h"
#include "tests/framework/core/RecordingLogger.h"
#include "tests/framework/core/TempFolder.h"

namespace framework {
namespace {

/// A phone with this time zone offset, or without a time zone.
struct Phone : IAndroidBridge, IAndroidObject {
    explicit Phone(std::optional<int> minutes) : offsetMinutes(minutes) {}
    std::unique_ptr<IAndroidObject> CallStatic(std::string_view className, std::string_view) override {
        // Only the time zone lookup fails, so language and country must still be read as "ptBR" in
        // the case without an offset.
        if (className == "java.util.TimeZone" && !offsetMinutes) throw std::runtime_error("no time zone");
        // A copy of the phone serves as the returned object, so chained calls get the same
        // answers.
        return std::make_unique<Phone>(*this);
    }
    std::string CallText(std::string_view method) override { return method == "getLanguage" ? "pt" : "BR"; }
    // The offset is handed out in milliseconds: 330 minutes become 19,800,000, which the locale
    // has to show as +05:30.
    int CallInt(std::string_view) override { return *offsetMinutes * 60'000; }
    std::optional<int> offsetMinutes;
};

TEST(AndroidLocale, NamesTheTimeZoneByItsOffset) {
    const std::vector<std::pair<std::optional<int>, std::string>> cases = {
        {0, "(GMT+00:00) Local Time"},
        {330, "(GMT+05:30) Local Time"},
        {-210, "(GMT-03:30) Local Time"},
        {std::nullopt, ""},
    };
    for (const auto& [minutes, name] : cases) {
        RecordingLogger logger;
        Phone phone(minutes);
        const AndroidLocale locale(phone, logger);
        EXPECT_EQ(locale.TimeZoneName(), name);
        EXPECT_EQ(locale.LanguageCode() + locale.CountryCode(), "ptBR");
        EXPECT_EQ(logger.lines.size(), minutes ? 0u : 1u);
    }
}

class DeviceInfoTest : public testing::Test {
protected:
    /// Creates the device info as if the app had been started again.
    std::unique_ptr<DeviceInfo> Start(bool devMode) {
        preferences = std::make_unique<engine::Preferences>(folder.path);
        return std::make_unique<DeviceInfo>(*preferences, logger, devMode);
    }

    TempFolder folder;
    engine::Engine engine{{}};
    RecordingLogger logger;
    std::unique_ptr<engine::Preferences> preferences;
};

TEST_F(DeviceInfoTest, InstallationKeepsItsIdAfterARestart) {
    const std::string id = Start(false)->DeviceId();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(Start(false)->DeviceId(), id);
    // With the stored preferences gone, the next start has no id to find and must make a new one.
    std::filesystem::remove_all(folder.path);
    EXPECT_NE(Start(false)->DeviceId(), id);
}

TEST_F(DeviceInfoTest, MemoryCanBeChangedOnlyInDeveloperMode) {
    auto device = Start(false);
    const int memory = device->PhysicalMemoryMB();
    EXPECT_GT(memory, 1);
    device->SetDefaultRamAmount(3000);
    EXPECT_EQ(device->PhysicalMemoryMB(), memory);
    Start(true)->SetDefaultRamAmount(3000);
    device = Start(true);
    EXPECT_EQ(device->PhysicalMemoryMB(), 3000);
    // 3000 MB are about 2.9 GB; the result is cut down to 2, not rounded up to 3.
    EXPECT_EQ(device->PhysicalMemoryGB(), 2);
    // An amount of zero is raised to 1 MB, and the size in gigabytes doesn't fall below 1 either.
    device->SetDefaultRamAmount(0);
    EXPECT_EQ(device->PhysicalMemoryMB(), 1);
    EXPECT_EQ(device->PhysicalMemoryGB(), 1);
    // The amount set in developer mode has no effect on a normal start, which reports the real
    // memory again.
    EXPECT_EQ(Start(false)->PhysicalMemoryMB(), memory);
}

TEST_F(DeviceInfoTest, NullLocaleIsIgnored) {
    const auto device = Start(false);
    const auto locale = device->Locale();
    EXPECT_FALSE(locale->TimeZoneName().empty());
    device->SetLocaleProvider(nullptr);
    EXPECT_EQ(device->Locale(), locale);
    EXPECT_EQ(logger.lines, RecordingLogger::Lines{"cannot set null locale"});
}

}  // namespace
}  // namespace framework
