#pragma once

#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "game/model/Season.h"

namespace game {

namespace model {
class Root;
}

/// The season's chests that are available to the player now, and which of them are new.
class PlayerChests final : public framework::IEventListener<model::DailyReloadTimestampChangedEventData>,
                           public framework::WeakTarget {
public:
    PlayerChests(const model::Root& data, LocalDataManager& localDataManager,
                 framework::EventsHub* eventsHub);

    std::vector<std::shared_ptr<model::SeasonChest>> Get() const;

    bool IsNew(std::int64_t id) const;
    /// False if the player has no keys.
    bool IsSomethingNew(std::int64_t keysAmount) const;
    void MarkAsSeenAll();

    /// On a new day, forgets which chests the player has seen.
    void OnEvent(const model::DailyReloadTimestampChangedEventData& arg) override;

private:
    const model::Root& _data;
    LocalDataManager& _localDataManager;
};

}  // namespace game
