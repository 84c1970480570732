#pragma once

#include <array>

namespace framework {

/// The quality of pictures in percent. The server keeps a list of files for each.
enum class DeviceGraphicsQuality { Quality100 = 100, Quality75 = 75, Quality50 = 50 };

namespace DeviceMemoryProfile {

inline constexpr std::array PossibleQualities{
    DeviceGraphicsQuality::Quality100, DeviceGraphicsQuality::Quality75, DeviceGraphicsQuality::Quality50};

/// What a device with this much memory can hold.
constexpr DeviceGraphicsQuality QualityFor(int megabytes) {
    if (megabytes <= 1024) return DeviceGraphicsQuality::Quality50;
    return megabytes <= 2048 ? DeviceGraphicsQuality::Quality75 : DeviceGraphicsQuality::Quality100;
}

/// That of this device. Needs the services.
DeviceGraphicsQuality DeviceMemoryQuality();

}  // namespace DeviceMemoryProfile
}  // namespace framework
