#include "game/rules/GiftsInventory.h"

#include <algorithm>
#include <limits>

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/model/Events.h"
#include "game/model/Root.h"

namespace game {

GiftsInventory::GiftsInventory(const model::Root& data, framework::EventsHub* eventsHub) : _data(data) {
    if (eventsHub) eventsHub->Subscribe<model::Gifts>(this);
    RemoveExpiredGifts();
}

void GiftsInventory::RemoveExpiredGifts() {
    const std::int64_t now = _data.GetServerTime();
    if (!_data.gifts || !_data.gifts->RemoveExpired(now)) return;
    model::RaiseEvent(_data.gifts);
    PlanNextCheck(now);
}

void GiftsInventory::PlanNextCheck(std::int64_t currentTimestamp) {
    std::optional<std::int64_t> seconds;
    for (const auto& [id, gift] : _data.gifts->Value())
        if (gift->HasEnd())
            seconds = std::min(gift->SecondsToExpire(currentTimestamp),
                               seconds.value_or(std::numeric_limits<std::int64_t>::max()));
    if (!seconds || !framework::Services::Initialized()) return;
    constexpr std::int64_t SECOND_IN_MILLISECONDS = 1000;
    constexpr std::int64_t LONGEST_SECONDS = std::numeric_limits<int>::max() / SECOND_IN_MILLISECONDS;
    const auto delay = std::clamp<std::int64_t>(*seconds, 0, LONGEST_SECONDS) * SECOND_IN_MILLISECONDS;
    // The delayed call can't be cancelled, and may run after this object has been destroyed.
    auto isDue = std::make_shared<framework::WeakEvent<>>();
    isDue->Subscribe<&GiftsInventory::RemoveExpiredGifts>(this);
    framework::Services::Core()->CallDelayer().TryToDelayCall(static_cast<int>(delay),
                                                              [isDue] { isDue->Raise(); });
}

}  // namespace game
