/*
 * Loads flags one after the other and hands each to everyone who has asked for it. GetFlag answers
 * at once or queues the callback, LoadFromFile searches the regions' folders for the first request
 * in the queue, and OnImageLoaded answers it and starts the next. That request must stay at the
 * front until then, which _isLoading ensures by preventing a second load. The lists of country
 * codes are read separately when first needed and then kept.
 */
#include "client/banners/CountryFlags.h"

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/core/Logger.h"

namespace client {
namespace {

constexpr std::string_view DIR = "Sprites/Flags";
constexpr std::string_view COUNTRY_CODES = "CountryCodes";

/// Codes come from the server and become part of a path, so they must not contain any separators or dots.
bool IsPlainCode(const std::string& code) {
    return code.find_first_of("/\\.") == std::string::npos;
}

// The region Europe and the code fr give Sprites/Flags/Europe/fr.
std::string PathOf(CountryFlagRegion region, const std::string& code) {
    return std::string(DIR) + "/" + std::string(engine::EnumName(region)) + "/" + code;
}

}  // namespace

void CountryFlags::GetFlag(const std::string& countryCode, OnLoaded onLoaded) {
    engine::SpritePtr flag;
    // An empty or unsuitable code is answered with null and a cached one with its flag. In these
    // cases the callback runs before GetFlag returns.
    if (countryCode.empty() || !IsPlainCode(countryCode) || _cache.TryGet(countryCode, flag)) {
        if (onLoaded) onLoaded(flag);
        return;
    }
    // Three requests for the same code lead to one load with three callbacks. This also works
    // during the load, since the request is still in the queue.
    auto request = std::ranges::find(_renderRequests, countryCode, &CountryFlagRequest::key);
    if (request == _renderRequests.end())
        request = _renderRequests.insert(request, {.key = countryCode, .callbacks = {}});
    if (onLoaded) request->callbacks.push_back(std::move(onLoaded));
    LoadNextCountryFlag();
}

// The pointer passed to onFinish leads into _countryCodes, so use it during the call and don't
// keep it.
void CountryFlags::GetCountyCodes(CountryFlagRegion region,
                                  std::function<void(const Codes* codes)> onFinish) {
    if (_countryCodes) {
        if (onFinish) onFinish(FindCodes(region));
    } else {
        StartRoutine(ReadCountryCodes(region, std::move(onFinish)));
    }
}

void CountryFlags::Awake() {
    GameServices::AddService<CountryFlags>(this);
}

void CountryFlags::LoadNextCountryFlag() {
    if (_isLoading || _renderRequests.empty()) return;
    _isLoading = true;
    StartRoutine(LoadFromFile(_renderRequests.front().key));
}

// Takes the code by value, because the routine goes on after the call that started it has
// returned.
engine::Routine CountryFlags::LoadFromFile(std::string code) {
    if (framework::Logger* const log = framework::Services::Log()) log->Info("Loading country flag: " + code);
    engine::SpritePtr flag;
    // The code doesn't tell its region, so the folders are tried in the order of VALUES. A code
    // with pictures in both Africa and Europe would get the one from Africa.
    for (const auto& [name, region] : engine::EnumNames<CountryFlagRegion>::VALUES) {
        const auto loading =
            GetEngine().Get<engine::Resources>().TryLoadAsync<engine::Sprite>(PathOf(region, code));
        co_await loading;
        flag = loading.Get();
        if (flag) break;
    }
    OnImageLoaded(flag);
}

void CountryFlags::OnImageLoaded(const engine::SpritePtr& flag) {
    // Remove the request first, because the callbacks may request the same flag again.
    const CountryFlagRequest request = std::move(_renderRequests.front());
    _renderRequests.pop_front();
    _isLoading = false;
    // Cached before the callbacks run, so that a repeated request from one of them is answered at
    // once. A missing flag isn't cached, so the next request searches the folders again.
    if (flag) _cache.Add(request.key, flag);
    for (const OnLoaded& callback : request.callbacks) callback(flag);
    // If a callback has already started the next load through GetFlag, this call does nothing.
    LoadNextCountryFlag();
}

engine::Routine CountryFlags::ReadCountryCodes(CountryFlagRegion region,
                                               std::function<void(const Codes* codes)> onFinish) {
    const auto loading = GetEngine().Get<engine::Resources>().LoadAsync<std::string>(COUNTRY_CODES);
    co_await loading;
    // Nothing is stored in this case, so the next call tries to read the list again.
    if (!loading.Get()) co_return;
    std::map<CountryFlagRegion, Codes> regions;
    const engine::Json list = engine::Json::Parse(*loading.Get());
    for (const auto& [name, codes] : list.Members()) {
        const auto known = engine::EnumValue<CountryFlagRegion>(name);
        // Regions that the enum doesn't know and entries that aren't text are skipped, and the
        // rest of the list is still used.
        if (!known) continue;
        for (const engine::Json& code : codes.Items())
            if (code.AsText()) regions[*known].push_back(*code.AsText());
    }
    _countryCodes = std::move(regions);
    if (onFinish) onFinish(FindCodes(region));
}

// May only be called once _countryCodes has been set.
const CountryFlags::Codes* CountryFlags::FindCodes(CountryFlagRegion region) const {
    const auto codes = _countryCodes->find(region);
    return codes == _countryCodes->end() ? nullptr : &codes->second;
}

}  // namespace client
