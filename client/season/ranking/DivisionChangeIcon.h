#pragma once

#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Marks the places of a division whose guilds change to another one after the season.
class DivisionChangeIcon final : public engine::Component {
public:
    enum class State { None, Stays, Promotion, Demotion };

    static void Describe(engine::Descriptor<DivisionChangeIcon>& d) {
        d.RequiredFields<&DivisionChangeIcon::_switch>();
    }

    /// Places begin at 1.
    void Setup(std::int32_t division, std::int32_t position);

private:
    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
