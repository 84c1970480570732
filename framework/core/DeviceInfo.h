#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "framework/core/ILocale.h"
#include "framework/core/ILogger.h"
#include "framework/core/LockedObject.h"

namespace engine {
class Preferences;
}

namespace framework {

enum class Platform : std::int32_t { Unknown = 0, IOS = 1, Android = 2 };

/// Information about the device and the build. Can be read on any thread, but changed only on the main
/// thread.
class DeviceInfo {
public:
    /// The platform that the build is made for and reports to the server, wherever it actually runs.
    static constexpr framework::Platform Platform = framework::Platform::Android;
    static constexpr std::string_view PlatformName = "android";
    /// Whether this is a build for players, which connects only to the production servers. All other builds
    /// are for developers.
    static const bool IsProdBuild;
    static constexpr bool IsEditor = false;

    DeviceInfo(engine::Preferences& preferences, ILogger& logger, bool devMode);

    const std::string& Name() const { return _name; }
    const std::string& Model() const { return _model; }
    const std::string& Type() const { return _type; }
    const std::string& GraphicsDeviceName() const { return _graphicsDeviceName; }
    const std::string& OperatingSystem() const { return _operatingSystem; }
    /// A random id that identifies this installation of the app.
    const std::string& DeviceId() const { return _deviceId; }

    std::shared_ptr<const ILocale> Locale() const;
    /// Ignores null.
    void SetLocaleProvider(std::shared_ptr<const ILocale> locale);

    /// At least 1.
    int PhysicalMemoryMB() const { return _physicalMemoryMB; }
    /// At least 1.
    int PhysicalMemoryGB() const;
    /// Makes the device appear to have this much memory from now on, even after a restart. Works only in
    /// developer mode.
    void SetDefaultRamAmount(int megabytes);

private:
    int DefaultRamAmount() const;

    engine::Preferences& _preferences;
    ILogger& _logger;
    const bool _devMode;
    const std::string _name;
    const std::string _model;
    const std::string _type;
    const std::string _graphicsDeviceName;
    const std::string _operatingSystem;
    const std::string _deviceId;
    std::atomic<int> _physicalMemoryMB;
    LockedObject<std::shared_ptr<const ILocale>> _locale;
};

}  // namespace framework
