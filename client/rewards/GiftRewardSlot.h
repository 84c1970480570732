#pragma once

#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Gift.h"

namespace client {

/// One of the amounts that a gift holds, with its icon. Nothing shows where there is none.
class GiftRewardSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GiftRewardSlot>& d);

    void Setup(game::model::GiftType type, std::int64_t amount);

private:
    /// By the type.
    engine::Ref<framework::MultiSwitch> _icon;
    engine::Ref<framework::TextSetter> _amount;
};

}  // namespace client
