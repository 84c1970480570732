#include "platform/store/HostStoreSettings.h"

namespace platform {

void HostStoreSettings::ProductData::Describe(engine::Descriptor<ProductData>& d) {
    d.RequiredFields<&ProductData::id, &ProductData::title, &ProductData::price>();
    d.Fields<&ProductData::description>();
}

void HostStoreSettings::Describe(engine::Descriptor<HostStoreSettings>& d) {
    d.RequiredFields<&HostStoreSettings::apps, &HostStoreSettings::products,
                     &HostStoreSettings::receiptKey>();
    d.Fields<&HostStoreSettings::currency, &HostStoreSettings::currencySymbol,
             &HostStoreSettings::dialogSeconds>();
}

}  // namespace platform
