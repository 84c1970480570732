#pragma once

#include "client/core/Refreshed.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"

namespace client {

/// Shows a mark if the mailbox contains something new or a gift that expires soon, and otherwise the number
/// of gifts to collect.
class GiftsBadge final : public Refreshed<game::model::Gifts, game::model::GiftsSeenEventData> {
public:
    static void Describe(engine::Descriptor<GiftsBadge>& d) {
        d.RequiredFields<&GiftsBadge::_switch, &GiftsBadge::_number>();
    }

    void Refresh() override;

private:
    enum class State { Nothing = 0, Attention = 1, Number = 2 };

    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::TextSetter> _number;
};

}  // namespace client
