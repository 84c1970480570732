#pragma once

#include <memory>
#include <string>

#include "framework/core/ICustomService.h"
#include "framework/core/WeakTarget.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/services/location/IpStackSettings.h"

namespace framework {

/// Finds out the player's country: a web service locates the device's IP address. The result is kept between
/// runs.
class GeoLocalization final : public ICustomService, public WeakTarget {
public:
    using Config = IpStackSettings;

    GeoLocalization(ServiceLocator& services, Config config);

    /// Requests the country, unless a valid one is already stored. The result arrives later. If the request
    /// fails, the last result is kept.
    void Get();

    /// Whether the settings contain a web service and its key.
    bool IsInitialized() const { return !_config.url.empty() && !_config.accessKey.empty(); }
    bool HasExpired();
    bool IsDataReady() { return !HasExpired() && !CountryCode().empty(); }
    /// The country of the last successful request, even if it has expired. Empty if there was none. Can be
    /// called on any thread.
    std::string CountryCode();

private:
    void OnAnswer(const std::string& answer);

    const IUnixTimeProvider& _unixTimeProvider;
    const std::unique_ptr<ILogger> _logger;
    const Config _config;
    JsonFileLocalDataStorage _storage;
    bool _requestInProgress = false;
};

}  // namespace framework
