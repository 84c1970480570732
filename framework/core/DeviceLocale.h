#pragma once

#include <memory>

#include "framework/core/ILocale.h"

namespace framework {

/// What the platform tells, and where it doesn't know the time zone, the system's own name for it.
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
