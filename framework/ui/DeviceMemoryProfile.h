#pragma once

#include <array>

namespace framework {

/// The quality of downloaded pictures in percent. The server has a separate list of files for each.
enum class DeviceGraphicsQuality { Quality100 = 100, Quality75 = 75, Quality50 = 50 };

namespace DeviceMemoryProfile {

inline constexpr std::array PossibleQualities{
    DeviceGraphicsQuality::Quality100, DeviceGraphicsQuality::Quality75, DeviceGraphicsQuality::Quality50};

/// Returns the best quality for a device with this much memory.
constexpr DeviceGraphicsQuality QualityFor(int megabytes) {
    if (megabytes <= 1024) return DeviceGraphicsQuality::Quality50;
    return megabytes <= 2048 ? DeviceGraphicsQuality::Quality75 : DeviceGraphicsQuality::Quality100;
}

/// Returns the quality for this device. Needs the services.
DeviceGraphicsQuality DeviceMemoryQuality();

}  // namespace DeviceMemoryProfile
}  // namespace framework
