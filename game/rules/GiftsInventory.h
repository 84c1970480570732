#pragma once

#include "framework/core/EventsHub.h"
#include "game/model/Gifts.h"

namespace game {

namespace model {
class Root;
}

/// Takes gifts out of the mailbox once they have expired.
class GiftsInventory final : public framework::IEventListener<model::Gifts>, public framework::WeakTarget {
public:
    GiftsInventory(const model::Root& data, framework::EventsHub* eventsHub);

    void OnEvent(const model::Gifts&) override { RemoveExpiredGifts(); }

private:
    void RemoveExpiredGifts();
    void PlanNextCheck(std::int64_t currentTimestamp);

    const model::Root& _data;
};

}  // namespace game
