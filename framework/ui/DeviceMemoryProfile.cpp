#include "framework/ui/DeviceMemoryProfile.h"

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {

DeviceGraphicsQuality DeviceMemoryProfile::DeviceMemoryQuality() {
    return QualityFor(Services::Core()->DeviceInfo().PhysicalMemoryMB());
}

}  // namespace framework
