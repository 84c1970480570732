#include "framework/core/DeviceLocale.h"

#include <unicode/timezone.h>

namespace framework {

std::string DeviceLocale::TimeZoneName() const {
    std::string name = _platformLocale->TimeZoneName();
    if (!name.empty()) return name;
    icu::UnicodeString displayName;
    std::unique_ptr<icu::TimeZone>(icu::TimeZone::createDefault())->getDisplayName(displayName);
    return displayName.toUTF8String(name);
}

}  // namespace framework
