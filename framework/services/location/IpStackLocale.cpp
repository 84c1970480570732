/*
 * Creates and registers the service that looks up the country by IP address, and prefers its
 * result to the device's own country. Without settings no service is created, and the device's
 * locale answers alone.
 */
#include "framework/services/location/IpStackLocale.h"

#include "framework/core/Services.h"
#include "framework/services/location/GeoLocalization.h"

namespace framework {

IpStackLocale::IpStackLocale() : _deviceLocale(Services::Core()->DeviceInfo().Locale()) {
    ServiceLocator& services = *Services::Core();
    const auto settings = IpStackSettings::Get();
    if (!settings) {
        services.Logger().Warning("missing IP Stack settings");
        return;
    }
    const auto geoLocalization = std::make_shared<GeoLocalization>(services, *settings);
    services.AddService<GeoLocalization>(geoLocalization);
    _geoLocalization = geoLocalization;
}

std::string IpStackLocale::CountryCode() const {
    // Keeps the service alive during the call. If it is gone or has no country stored, the
    // device's country is used.
    const auto geoLocalization = _geoLocalization.lock();
    const std::string country = geoLocalization ? geoLocalization->CountryCode() : "";
    return country.empty() ? _deviceLocale->CountryCode() : country;
}

}  // namespace framework
