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
    if (!_data.gifts) return;
    const std::int64_t now = _data.GetServerTime();
    if (_data.gifts->RemoveExpired(now)) model::RaiseEvent(_data.gifts);
    PlanNextCheck(now);
}

void GiftsInventory::PlanNextCheck(std::int64_t currentTimestamp) {
    // Leave out gifts that the client has created and that have expired: they are never removed.
    std::optional<std::int64_t> seconds;
    for (const auto& [id, gift] : _data.gifts->Value())
        if (const std::int64_t left = gift->SecondsToExpire(currentTimestamp); left > 0)
            seconds = std::min(left, seconds.value_or(left));
    if (!seconds || !framework::Services::Initialized()) return;
    constexpr std::int64_t SECOND_IN_MILLISECONDS = 1000;
    constexpr std::int64_t LONGEST_SECONDS = std::numeric_limits<int>::max() / SECOND_IN_MILLISECONDS;
    // Wait longer, because an open mailbox removes the gift itself, with an animation. It does so up to a
    // second after the gift's end, or later if the server has corrected the time since this check was
    // planned.
    constexpr std::int64_t MARGIN_SECONDS = 2;
    const auto delay = std::min(*seconds + MARGIN_SECONDS, LONGEST_SECONDS) * SECOND_IN_MILLISECONDS;
    // The delayed call can't be cancelled, so it does nothing if another check has been planned since then or
    // this object has been destroyed.
    _nextCheck = std::make_shared<const int>();
    const auto check = [this, plan = std::weak_ptr(_nextCheck)] {
        if (!plan.expired()) RemoveExpiredGifts();
    };
    framework::Services::Core()->CallDelayer().TryToDelayCall(static_cast<int>(delay), check);
}

}  // namespace game
