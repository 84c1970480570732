#pragma once

#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Shows whether a guild's place in its division leads to promotion or demotion after the season.
class DivisionChangeIcon final : public engine::Component {
public:
    enum class State { None, Stays, Promotion, Demotion };

    static void Describe(engine::Descriptor<DivisionChangeIcon>& d) {
        d.RequiredFields<&DivisionChangeIcon::_switch>();
    }

    /// `position` is counted from 1. Lower values are for guilds without a place.
    void Setup(std::int32_t division, std::int32_t position);

private:
    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
