#include "framework/core/DeviceInfo.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <random>

#include "engine/core/Engine.h"
#include "engine/data/Preferences.h"
#include "framework/core/AndroidLocale.h"
#include "framework/core/Crypto.h"
#include "framework/core/DesktopAndroidBridge.h"
#include "framework/core/DeviceLocale.h"
#include "framework/core/Format.h"

namespace framework {
namespace {

constexpr std::string_view FORCED_MEMORY_TAG = "vorlith_force_memory";
constexpr std::string_view DEVICE_ID_TAG = "vorlith_device_id";

utsname GetSystemNames() {
    utsname names{};
    uname(&names);
    return names;
}

std::string ReadModel() {
    std::ifstream file("/sys/class/dmi/id/product_name");
    std::string model;
    std::getline(file, model);
    return model.empty() ? GetSystemNames().machine : model;
}

std::string ReadOperatingSystem() {
    const utsname names = GetSystemNames();
    return SafeFormat("{0} {1} {2}", names.sysname, names.release, names.machine);
}

int ReadMemoryMB() {
    const std::int64_t bytes = std::int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE);
    return static_cast<int>(bytes >> 20);
}

std::string GetOrCreateDeviceId(engine::Preferences& preferences) {
    std::string id = preferences.GetText(DEVICE_ID_TAG);
    if (!id.empty()) return id;
    std::random_device random;
    std::string dice;
    for (int i = 0; i < 8; ++i) dice += std::to_string(random()) + ' ';
    id = Crypto::GenerateMd5(dice);
    preferences.SetText(DEVICE_ID_TAG, id);
    return id;
}

std::shared_ptr<const ILocale> ReadLocale(ILogger& logger) {
    DesktopAndroidBridge bridge;
    return std::make_shared<DeviceLocale>(std::make_unique<AndroidLocale>(bridge, logger));
}

}  // namespace

const bool DeviceInfo::IsProdBuild = PRODUCTION_BUILD;

DeviceInfo::DeviceInfo(engine::Preferences& preferences, ILogger& logger, bool devMode)
    : _preferences(preferences),
      _logger(logger),
      _devMode(devMode),
      _name(GetSystemNames().nodename),
      _model(ReadModel()),
      _type("Desktop"),
      _graphicsDeviceName(engine::Engine::Current().GraphicsDeviceName()),
      _operatingSystem(ReadOperatingSystem()),
      _deviceId(GetOrCreateDeviceId(preferences)),
      _physicalMemoryMB(std::max(1, DefaultRamAmount())),
      _locale(ReadLocale(logger)) {}

std::shared_ptr<const ILocale> DeviceInfo::Locale() const {
    return _locale.Get([](const auto& locale) { return locale; });
}

void DeviceInfo::SetLocaleProvider(std::shared_ptr<const ILocale> locale) {
    if (!locale) return _logger.Warning("cannot set null locale");
    _locale.Invoke([&](auto& current) { current = std::move(locale); });
}

int DeviceInfo::PhysicalMemoryGB() const {
    return std::max(1, _physicalMemoryMB / 1024);
}

void DeviceInfo::SetDefaultRamAmount(int megabytes) {
    if (!_devMode) return;
    _physicalMemoryMB = std::max(1, megabytes);
    _preferences.SetInt(FORCED_MEMORY_TAG, _physicalMemoryMB);
}

int DeviceInfo::DefaultRamAmount() const {
    const int memory = ReadMemoryMB();
    return _devMode ? _preferences.GetInt(FORCED_MEMORY_TAG, memory) : memory;
}

}  // namespace framework
