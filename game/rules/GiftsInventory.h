#pragma once

#include "framework/core/EventsHub.h"
#include "game/model/Gifts.h"

namespace game {

namespace model {
class Root;
}

/// Removes expired gifts from the state tree: after each update of the gifts, and when the next one expires.
class GiftsInventory final : public framework::IEventListener<model::Gifts>, public framework::WeakTarget {
public:
    GiftsInventory(const model::Root& data, framework::EventsHub* eventsHub);

    void OnEvent(const model::Gifts&) override { RemoveExpiredGifts(); }

private:
    void RemoveExpiredGifts();
    void PlanNextCheck(std::int64_t currentTimestamp);

    const model::Root& _data;
    /// Identifies the check that was planned last. Earlier ones are ignored.
    std::shared_ptr<const int> _nextCheck;
};

}  // namespace game
