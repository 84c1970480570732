#pragma once

#include <memory>

#include "framework/core/ILocale.h"

namespace framework {

class GeoLocalization;

/// Provides the country of the device's IP address if it is known, and the device's own settings for
/// everything else.
class IpStackLocale final : public ILocale {
public:
    /// Doesn't request the country: the game must call `GeoLocalization::Get` once the player has accepted
    /// the privacy policy.
    IpStackLocale();

    std::string CountryCode() const override;
    std::string LanguageCode() const override { return _deviceLocale->LanguageCode(); }
    std::string TimeZoneName() const override { return _deviceLocale->TimeZoneName(); }

private:
    const std::shared_ptr<const ILocale> _deviceLocale;
    /// Weak, so that `GeoLocalization` is destroyed together with the other services. Empty if there are no
    /// settings.
    std::weak_ptr<GeoLocalization> _geoLocalization;
};

}  // namespace framework
