#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/visual/SpriteCache.h"
#include "engine/core/Routine.h"
#include "engine/data/Descriptor.h"
#include "engine/data/EnumNames.h"
#include "framework/core/ICustomService.h"

namespace client {

enum class CountryFlagRegion : std::int32_t { Africa, America, Asia, Europe, International };

/// Loads the flags of countries. Players and guilds have a code for their country.
class CountryFlags final : public engine::Component, public framework::ICustomService {
public:
    using OnLoaded = std::function<void(const engine::SpritePtr& flag)>;
    using Codes = std::vector<std::string>;

    static void Describe(engine::Descriptor<CountryFlags>&) {}

    /// Calls `onLoaded` at once if possible, otherwise when the flag has been loaded. Passes null if there is
    /// no flag.
    void GetFlag(const std::string& countryCode, OnLoaded onLoaded);
    /// Passes the codes of the region's countries, or null if it has none. `onFinish` isn't called if the
    /// list can't be read.
    void GetCountyCodes(CountryFlagRegion region, std::function<void(const Codes* codes)> onFinish);

private:
    struct CountryFlagRequest {
        std::string key;
        std::vector<OnLoaded> callbacks;
    };

    void Awake() override;

    void LoadNextCountryFlag();
    engine::Routine LoadFromFile(std::string code);
    void OnImageLoaded(const engine::SpritePtr& flag);
    engine::Routine ReadCountryCodes(CountryFlagRegion region,
                                     std::function<void(const Codes* codes)> onFinish);
    const Codes* FindCodes(CountryFlagRegion region) const;

    SpriteCache _cache;
    std::optional<std::map<CountryFlagRegion, Codes>> _countryCodes;
    /// The first one is being loaded.
    std::deque<CountryFlagRequest> _renderRequests;
    bool _isLoading = false;
};

}  // namespace client

template <>
struct engine::EnumNames<client::CountryFlagRegion> {
    using Region = client::CountryFlagRegion;
    static constexpr std::pair<std::string_view, Region> VALUES[] = {
        {"Africa", Region::Africa},
        {"America", Region::America},
        {"Asia", Region::Asia},
        {"Europe", Region::Europe},
        {"International", Region::International}};
};
