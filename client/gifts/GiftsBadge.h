#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"

namespace client {

/// Calls for attention when there is a new gift or one is about to expire, and else tells how many wait.
class GiftsBadge final : public engine::Component,
                         public framework::Listens<game::model::Gifts, game::model::GiftsSeenEventData> {
public:
    static void Describe(engine::Descriptor<GiftsBadge>& d) {
        d.RequiredFields<&GiftsBadge::_switch, &GiftsBadge::_number>();
    }

    void OnEvent(const game::model::Gifts&) override { Refresh(); }
    void OnEvent(const game::model::GiftsSeenEventData&) override { Refresh(); }

private:
    enum class State { Nothing = 0, Attention = 1, Number = 2 };

    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void Refresh() const;

    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::TextSetter> _number;
};

}  // namespace client
