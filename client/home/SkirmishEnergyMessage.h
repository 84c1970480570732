#pragma once

#include "client/home/HomeMessages.h"
#include "client/home/SkirmishEnergyWatch.h"

namespace client {

/// Offers the energy that each fighter can claim once during a battle.
class SkirmishEnergyMessage final : public SkirmishEnergyWatch {
public:
    static void Describe(engine::Descriptor<SkirmishEnergyMessage>& d);

private:
    void Show(const GuildBattle& battle) override;

    engine::Ref<HomeMessages> _homeMessage;
};

}  // namespace client
