/*
 * Asks a web service for the country code of the device's address and stores the answer for later
 * runs. Get sends a request only if no usable country is stored and none is on its way; the answer
 * goes to OnAnswer, which saves the country together with the time. HasExpired compares that time
 * with the clock, while CountryCode reads the stored country whatever its age.
 */
#include "framework/services/location/GeoLocalization.h"

#include "engine/core/Engine.h"
#include "framework/core/Format.h"
#include "platform/http/IHttp.h"

namespace framework {
namespace {

constexpr std::string_view TIMESTAMP = "geo_loc_timestamp";
// Misspelt, but players' devices have stored the data under this key.
constexpr std::string_view RAW_DATA = "goe_loc_raw_data";
constexpr std::string_view COUNTRY = "geo_loc_country_code";
constexpr std::int64_t SECONDS_PER_DAY = 86400;

std::string Address(const IpStackSettings& config, std::string_view accessKey) {
    return SafeFormat("{0}check?access_key={1}&field&fields=country_code", config.url, accessKey);
}

}  // namespace

GeoLocalization::GeoLocalization(ServiceLocator& services, Config config)
    : _unixTimeProvider(services.UnixTimeProvider()),
      _logger(services.Logger().GetWrapper("GEO_LOC")),
      _config(std::move(config)),
      _storage(services, "ip_stack", "ip_stack.dat") {}

void GeoLocalization::Get() {
    if (!IsInitialized() || !_config.isEnabled) {
        return _logger->Info(
            SafeFormat("not getting - initialized={0} enabled:{1}", IsInitialized(), _config.isEnabled));
    }
    if (_requestInProgress) return;
    if (IsDataReady()) return _logger->Info("data ready");
    auto* const http = engine::Engine::Current().Find<platform::IHttp>();
    // The flag below isn't set yet, so a later call can try again.
    if (!http) return _logger->Info("cannot download data\nno HTTP client available");

    // Set before sending and cleared first thing in the callback, so that success and failure both
    // allow the next request.
    _requestInProgress = true;
    // The configured access key is left out of the logged address.
    _logger->Info("sending geo loc request: " + Address(_config, ""));
    constexpr std::size_t LONGEST_ANSWER = 1 << 16;
    platform::HttpRequest request{.url = Address(_config, _config.accessKey), .maxSize = LONGEST_ANSWER};
    request.form.emplace();
    const auto receive = [this](const platform::HttpResult& result) {
        _requestInProgress = false;
        if (result.IsOk())
            OnAnswer(result.body);
        else
            _logger->Info("cannot download data\n" + result.error);
    };
    // The callback holds a bare `this` and may run much later, so it must be passed through
    // WhileAlive.
    http->Send(std::move(request), WhileAlive(receive));
}

bool GeoLocalization::HasExpired() {
    if (!IsInitialized() || _config.expirationDays <= 0) return false;
    const std::int64_t answered = _storage.Load<std::int64_t>(TIMESTAMP, 0);
    // With 2 days and an answer at 1000000, the result is valid up to and including 1172800.
    // Without a stored time, the count starts at 0, the beginning of 1970, so the result counts as
    // expired.
    return answered + _config.expirationDays * SECONDS_PER_DAY < _unixTimeProvider.GetUnixTimeSeconds();
}

std::string GeoLocalization::CountryCode() {
    return _storage.Load<std::string>(COUNTRY, "");
}

void GeoLocalization::OnAnswer(const std::string& answer) {
    // Saved before parsing, so that even an answer that can't be read is kept.
    _storage.Save(RAW_DATA, answer);
    _logger->Info("raw data:\n" + answer);
    try {
        const Json data = Json::Parse(answer);
        const Json* const country = data.Find("country_code");
        const std::string* const code = country ? country->AsText() : nullptr;
        if (!code || code->empty()) return _logger->Warning("cannot find country code in data", {answer});
        _storage.Save(COUNTRY, *code);
        // The time is only renewed along with a country. After an unusable answer, the old country
        // keeps its old time and can still expire.
        _storage.Save(TIMESTAMP, _unixTimeProvider.GetUnixTimeSeconds());
    } catch (const engine::DataError& failure) {
        _logger->Warning("cannot deserialize geo localization data", {failure.what(), answer});
    }
}

}  // namespace framework
