#include "client/home/SkirmishEnergyMessage.h"

#include "client/core/GameServices.h"
#include "client/core/GuildBattle.h"
#include "client/home/SkirmishEnergy.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

constexpr const char* KEY = "skirmish_energy";

void ClaimEnergy() {
    if (!GuildBattle::Find().IsOn()) return;
    if (GameServices::Data(&Root::player, &game::model::Player::energySkirmishCanBeClaimed) < 1) return;
    if (auto* const game = GameServices::Gameplay()) game->battleActions.ClaimSkirmishEnergy();
}

}  // namespace

void SkirmishEnergyMessage::Describe(engine::Descriptor<SkirmishEnergyMessage>& d) {
    d.RequiredFields<&SkirmishEnergyMessage::_homeMessage>();
}

void SkirmishEnergyMessage::OnEnable() {
    Listen(this);
    Refresh();
}

void SkirmishEnergyMessage::OnDisable() {
    StopListening(this);
    StopWaiting();
}

void SkirmishEnergyMessage::Refresh() {
    // A new login keeps what was offered until the battles are told again.
    if (!AreBattlesTold()) return;
    StopWaiting();
    const GuildBattle battle = GuildBattle::Find();
    const bool isOffered = battle && !SkirmishEnergy::IsClaimed();
    if (isOffered && battle.IsOn()) return Post();
    // What was offered may have been for another battle.
    _homeMessage->RemoveKey(KEY);
    if (!isOffered) return;
    if (auto* const runner = GameServices::CoroutineRunner())
        _start = runner->ScheduleWithTimestamp(framework::Bind<&SkirmishEnergyMessage::Post>(this),
                                               battle.Rules().GetStartTimestamp(),
                                               GameServices::GetCurrentTimestamp);
}

void SkirmishEnergyMessage::Post() {
    const GuildBattle battle = GuildBattle::Find();
    if (!battle || SkirmishEnergy::IsClaimed()) return;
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

void SkirmishEnergyMessage::StopWaiting() {
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_start);
}

}  // namespace client
