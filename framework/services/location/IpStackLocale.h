#pragma once

#include <memory>

#include "framework/core/ILocale.h"

namespace framework {

class GeoLocalization;

/// Has the country from where the device is on the network, as far as known, and all else from the device.
class IpStackLocale final : public ILocale {
public:
    /// Asks nobody: that is for the game to begin with `GeoLocalization::Get`, once the player has agreed.
    IpStackLocale();

    std::string CountryCode() const override;
    std::string LanguageCode() const override { return _deviceLocale->LanguageCode(); }
    std::string TimeZoneName() const override { return _deviceLocale->TimeZoneName(); }

private:
    const std::shared_ptr<const ILocale> _deviceLocale;
    /// A service, which ends with the others. None without settings.
    std::weak_ptr<GeoLocalization> _geoLocalization;
};

}  // namespace framework
