/*
 * Registers the settings with the engine's descriptors: fields without a meaningful default are
 * required, while `type` and `devSuffix`, which have one, are not.
 */
#include "framework/services/store/StoreSettings.h"

namespace framework {

void StoreSettings::ProductData::Describe(engine::Descriptor<ProductData>& d) {
    d.RequiredFields<&ProductData::id>();
    d.Fields<&ProductData::type>();
}

void StoreSettings::Describe(engine::Descriptor<StoreSettings>& d) {
    d.RequiredFields<&StoreSettings::androidBundleId, &StoreSettings::iosBundleId,
                     &StoreSettings::products>();
    d.Fields<&StoreSettings::devSuffix>();
}

}  // namespace framework
