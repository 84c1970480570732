#include "client/home/SkirmishEnergyMessage.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

constexpr const char* KEY = "skirmish_energy";

bool CanBeClaimed() {
    return GameServices::Data(&Root::player, &game::model::Player::energySkirmishCanBeClaimed) > 0;
}

void ClaimEnergy() {
    if (!GuildBattle::Find().IsOn() || !CanBeClaimed()) return;
    if (auto* const game = GameServices::Gameplay()) game->battleActions.ClaimSkirmishEnergy();
}

}  // namespace

void SkirmishEnergyMessage::Describe(engine::Descriptor<SkirmishEnergyMessage>& d) {
    d.RequiredFields<&SkirmishEnergyMessage::_homeMessage>();
}

void SkirmishEnergyMessage::Show(const GuildBattle& battle) {
    // A new login keeps what was offered until the battles are told again.
    if (!AreBattlesTold()) return;
    if (!battle || !CanBeClaimed()) return _homeMessage->RemoveKey(KEY);
    HomeMessageConfig config;
    config.tag = "T_SKIRMISH_ENERGY";
    config.priority = 50;
    config.endTimestamp = battle.Rules().GetEndTimestamp();
    config.showSeasonPassBanner = true;
    // It may stay for the whole battle, in which the player wants to get at everything.
    config.showHomeIcons = true;
    config.showGuildMaster = true;
    config.showClaimButton = true;
    config.rewardType = HomeMessageReward::Energy;
    config.rewardAmount = GameServices::Data(&Root::setup, &game::model::Setup::skirmishEnergy);
    config.disableOnButton = true;
    config.onButtonClicked = ClaimEnergy;
    _homeMessage->AddOrUpdate(KEY, std::make_shared<HomeMessageConfig>(std::move(config)));
}

}  // namespace client
