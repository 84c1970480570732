#pragma once

#include "client/home/SkirmishEnergyWatch.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Marks the way home while the guild fights and a part of the player's energy for that waits to be claimed.
class HomeBadge final : public SkirmishEnergyWatch {
public:
    static void Describe(engine::Descriptor<HomeBadge>& d) { d.RequiredFields<&HomeBadge::_switch>(); }

private:
    void Show(const GuildBattle& battle) override;

    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
