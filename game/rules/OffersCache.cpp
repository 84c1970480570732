/*
 * Implements the cache shared by the offer classes. Queries go through `Preload`, which rebuilds
 * the items with the subclass's `Build` if the cache is missing or the source's update number has
 * changed, and then plans a clear for the earliest end. `ClearCache` only drops the items and
 * raises an event; the next query does the rebuilding. Seen ids are kept apart from the cache, in
 * a local data setting.
 */
#include "game/rules/OffersCache.h"

#include <algorithm>

#include "framework/core/FindService.h"
#include "game/model/Events.h"
#include "game/model/Root.h"
#include "game/rules/EnergyOffers.h"
#include "game/rules/Offer.h"

namespace game {

template <class T>
OffersCache<T>::~OffersCache() {
    // The scheduled callback captures `this`, so it must not outlive the object.
    StopScheduledClear();
}

template <class T>
typename OffersCache<T>::Item OffersCache<T>::GetOffer(std::int64_t id) {
    const Item* const item = Preload().Find(id);
    return item ? *item : nullptr;
}

template <class T>
std::vector<typename OffersCache<T>::Item> OffersCache<T>::Get() {
    return GetAll([](const T&) { return true; });
}

template <class T>
typename OffersCache<T>::Item OffersCache<T>::GetNew() {
    return FindNew([this](const T& item) { return !IsBasicOffer(item); });
}

template <class T>
void OffersCache<T>::MarkAsSeenAll() {
    const Items& items = Preload();
    // Without valid data `Preload` returns an empty map, and storing its ids would erase
    // everything the player has seen.
    if (!IsDataValid()) return;
    LocalDataManager::Ids ids;
    for (const auto& [id, item] : items) ids.push_back(id);
    _seenOffers.Set(std::move(ids));
}

template <class T>
void OffersCache<T>::ClearCache() {
    _cache.reset();
    // The next `FindNew` with valid data then removes outdated ids from the seen list.
    _updateSeenOffers = true;
    if (_eventsHub) _eventsHub->Rise(std::make_shared<model::UpdateOffersEventData>());
}

template <class T>
const typename OffersCache<T>::Items& OffersCache<T>::Preload() {
    // Static, because the method returns a reference that has to outlive the call.
    static const Items NONE;
    if (!IsDataValid()) return NONE;
    const std::int32_t updateNumber = GetSource()->UpdateNumber();
    // If the items were built at update 7 and the source is now at 8, they are rebuilt, even
    // without a call to `ClearCache`.
    if (!_cache || _cache->updateNumber != updateNumber) {
        _cache = Cache{updateNumber, Build(_data.GetServerTime())};
        // Has to follow the assignment, since it reads the end times from `_cache`.
        ScheduleClearCache();
    }
    return _cache->items;
}

template <class T>
bool OffersCache<T>::IsDataValid() const {
    return GetSource() && _data.GetServerTime() > 1;
}

template <class T>
bool OffersCache<T>::IsSeen(std::int64_t id) const {
    const LocalDataManager::Ids& seen = _seenOffers.Get();
    return std::ranges::find(seen, id) != seen.end();
}

template <class T>
void OffersCache<T>::ForgetRemovedOffers(const Items& items) {
    // The order of the tests matters: while the data is invalid, the flag isn't reset, so the
    // cleanup is postponed rather than lost.
    if (!IsDataValid() || !std::exchange(_updateSeenOffers, false)) return;
    _seenOffers.Modify([&](LocalDataManager::Ids& seen) {
        std::erase_if(seen, [&](std::int64_t id) { return !items.Contains(id); });
    });
}

template <class T>
void OffersCache<T>::ScheduleClearCache() {
    StopScheduledClear();
    std::int64_t end = 0;
    // Finds the earliest end and ignores offers without one. Ends of 0, 500 and 300 give 300.
    for (const auto& [id, item] : _cache->items)
        if (const std::int64_t itsEnd = item->EndTimestamp(); itsEnd > 0 && (end == 0 || itsEnd < end))
            end = itsEnd;
    auto* const runner = framework::FindService<framework::ICoroutineRunner>();
    // Also covers the case that no offer has an end, because `end` is then still 0.
    if (!runner || end <= _data.GetServerTime()) return;
    _scheduledClear = runner->ScheduleWithTimestamp([this] { ClearCache(); }, end,
                                                    [this] { return _data.GetServerTime(); });
}

template <class T>
void OffersCache<T>::StopScheduledClear() {
    if (auto* const runner = framework::FindService<framework::ICoroutineRunner>())
        runner->Stop(_scheduledClear);
}

// The member templates are defined in this source file, so each type used with `OffersCache` needs
// an instantiation here, or linking fails.
template class OffersCache<Offer>;
template class OffersCache<ShopProduct>;

}  // namespace game
