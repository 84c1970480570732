#pragma once

#include "client/home/SkirmishEnergyWatch.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Marks the home button on other screens while the guild is in battle and the player may still have energy
/// to claim for it, except during tutorials.
class HomeBadge final : public SkirmishEnergyWatch {
public:
    static void Describe(engine::Descriptor<HomeBadge>& d) { d.RequiredFields<&HomeBadge::_switch>(); }

private:
    void Show(const GuildBattle& battle) override;

    engine::Ref<framework::MultiSwitch> _switch;
};

}  // namespace client
