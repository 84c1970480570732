#pragma once

#include <memory>

#include "framework/core/ILocale.h"

namespace framework {

/// The platform's locale. If the platform has no name for the time zone, the name comes from the ICU library.
class DeviceLocale final : public ILocale {
public:
    explicit DeviceLocale(std::unique_ptr<ILocale> platformLocale)
        : _platformLocale(std::move(platformLocale)) {}

    std::string CountryCode() const override { return _platformLocale->CountryCode(); }
    std::string LanguageCode() const override { return _platformLocale->LanguageCode(); }
    std::string TimeZoneName() const override;

private:
    const std::unique_ptr<ILocale> _platformLocale;
};

}  // namespace framework
