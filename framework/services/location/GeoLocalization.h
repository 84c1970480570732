#pragma once

#include <memory>
#include <string>

#include "framework/core/ICustomService.h"
#include "framework/core/WeakTarget.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/services/location/IpStackSettings.h"

namespace framework {

/// Asks a service on the web for the country of this device's address and keeps the answer between runs.
class GeoLocalization final : public ICustomService, public WeakTarget {
public:
    using Config = IpStackSettings;

    GeoLocalization(ServiceLocator& services, Config config);

    /// Asks unless there is a good answer already. The answer comes later; a failure leaves the last one.
    void Get();

    /// Whether there is somebody to ask.
    bool IsInitialized() const { return !_config.url.empty() && !_config.accessKey.empty(); }
    bool HasExpired();
    bool IsDataReady() { return !HasExpired() && !CountryCode().empty(); }
    /// The last answer, however old; empty when there was none. On any thread.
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
