#pragma once

#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Gift.h"

namespace client {

/// Shows one of the amounts in a gift, with its icon. Hidden if there is none, and for `XpProtect`.
class GiftRewardSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GiftRewardSlot>& d);

    void Setup(game::model::GiftType type, std::int64_t amount);

private:
    /// The state is the `GiftType`.
    engine::Ref<framework::MultiSwitch> _icon;
    engine::Ref<framework::TextSetter> _amount;
};

}  // namespace client
