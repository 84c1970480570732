#pragma once

#include <optional>

#include "framework/core/ICoroutineRunner.h"
#include "framework/core/OrderedMap.h"
#include "framework/databinding/Bridge.h"
#include "game/localdata/LocalDataManager.h"

namespace game {

namespace model {
class Root;
}

/// The offers of one kind. Built by the first query, and kept until their source changes, the first of them
/// ends or `ClearCache` is called. Also remembers which of them the player has seen.
template <class T>
class OffersCache : public framework::WeakTarget {
public:
    using Item = std::shared_ptr<const T>;
    using Items = framework::OrderedMap<std::int64_t, Item>;
    using SeenOffers = LocalDataManager::Setting<LocalDataManager::Ids>;

    virtual ~OffersCache();

    /// Null if there is none.
    Item GetOffer(std::int64_t id);
    virtual std::vector<Item> Get();

    /// Returns the first offer that is new to the player, or null.
    Item GetNew();
    bool IsSomethingNew() { return GetNew() != nullptr; }
    void MarkAsSeenAll();

    void ClearCache();

protected:
    OffersCache(const model::Root& data, SeenOffers& seenOffers, framework::EventsHub* eventsHub)
        : _data(data), _seenOffers(seenOffers), _eventsHub(eventsHub) {}

    /// Returns the node that the offers are built from, or null if there are none.
    virtual const framework::Bridge* GetSource() const = 0;
    virtual Items Build(std::int64_t now) const = 0;
    /// Basic offers never count as new.
    virtual bool IsBasicOffer(const T&) const { return false; }

    /// Returns the offers, and rebuilds them first if their source has changed. This also works if the event
    /// for the change hasn't arrived yet, as in a request's callback.
    const Items& Preload();
    template <class Match>
    std::vector<Item> GetAll(Match&& match) {
        std::vector<Item> items;
        for (const auto& [id, item] : Preload())
            if (match(*item)) items.push_back(item);
        return items;
    }
    template <class Match>
    Item FindNew(Match&& match) {
        const Items& items = Preload();
        ForgetRemovedOffers(items);
        for (const auto& [id, item] : items)
            if (match(*item) && !IsSeen(id)) return item;
        return nullptr;
    }

    const model::Root& _data;
    SeenOffers& _seenOffers;

private:
    struct Cache {
        /// The source's update number when `items` was built.
        std::int32_t updateNumber;
        Items items;
    };

    bool IsDataValid() const;
    bool IsSeen(std::int64_t id) const;
    /// Forgets seen offers that are no longer available. Only does so once after each `ClearCache`.
    void ForgetRemovedOffers(const Items& items);
    /// Clears the cache when the first of the offers ends.
    void ScheduleClearCache();
    void StopScheduledClear();

    framework::EventsHub* const _eventsHub;
    std::optional<Cache> _cache;
    engine::RoutineHandle _scheduledClear;
    bool _updateSeenOffers = false;
};

}  // namespace game
