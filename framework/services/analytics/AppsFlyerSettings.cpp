#include "framework/services/analytics/AppsFlyerSettings.h"

#include "framework/core/DeviceInfo.h"

namespace framework {

void AppsFlyerSettings::Describe(engine::Descriptor<AppsFlyerSettings>& d) {
    d.Fields<&AppsFlyerSettings::key, &AppsFlyerSettings::prodAndroidAppId,
             &AppsFlyerSettings::devAndroidAppId, &AppsFlyerSettings::prodIosAppId,
             &AppsFlyerSettings::devIosAppId>();
}

const std::string& AppsFlyerSettings::AppId() const {
    static const std::string NONE;
    switch (DeviceInfo::Platform) {
        case Platform::IOS:
            return DeviceInfo::IsProdBuild ? prodIosAppId : devIosAppId;
        case Platform::Android:
            return DeviceInfo::IsProdBuild ? prodAndroidAppId : devAndroidAppId;
        default:
            return NONE;
    }
}

}  // namespace framework
