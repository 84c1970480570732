#include "client/home/SkirmishEnergyMessage.h"

#include "client/core/GameServices.h"
#include "client/core/HeldValues.h"
#include "engine/render/View.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

constexpr const char* KEY = "skirmish_energy";
/// How high the guild master holds the energy, above the feet.
constexpr float HANDS_HEIGHT = 130;

bool CanBeClaimed() {
    return GameServices::Data(&Root::player, &game::model::Player::energySkirmishCanBeClaimed) > 0;
}

/// Claims the energy, which then flies from the guild master to its counter.
void ClaimEnergy(const HomeMessages& messages) {
    if (!GuildBattle::Find().IsOn() || !CanBeClaimed()) return;
    const engine::Vec3 hands = messages.GuildMasterPosition() + engine::Vec3{0, HANDS_HEIGHT, 0};
    const engine::Vec2 start = engine::View::Main().ToScreen(hands);
    if (auto* const game = GameServices::Gameplay())
        game->battleActions.ClaimSkirmishEnergy(HeldValues::FlyInIfGiven(start));
}

}  // namespace

void SkirmishEnergyMessage::Describe(engine::Descriptor<SkirmishEnergyMessage>& d) {
    d.RequiredFields<&SkirmishEnergyMessage::_homeMessage>();
}

void SkirmishEnergyMessage::Show(const GuildBattle& battle) {
    // After a restart, keep the message until the battles have loaded again.
    if (!AreGuildBattlesLoaded()) return;
    if (!battle || !CanBeClaimed()) return _homeMessage->RemoveKey(KEY);
    HomeMessageConfig config;
    config.tag = "T_SKIRMISH_ENERGY";
    config.priority = 50;
    config.endTimestamp = battle.Rules().GetEndTimestamp();
    config.showSeasonPassBanner = true;
    // The message may stay for the whole battle, so the icons must remain accessible.
    config.showHomeIcons = true;
    config.showGuildMaster = true;
    config.showClaimButton = true;
    config.rewardType = HomeMessageReward::Energy;
    config.rewardAmount = GameServices::Data(&Root::setup, &game::model::Setup::skirmishEnergy);
    config.disableOnButton = true;
    config.onButtonClicked = [this] { ClaimEnergy(*_homeMessage); };
    _homeMessage->AddOrUpdate(KEY, std::make_shared<HomeMessageConfig>(std::move(config)));
}

}  // namespace client
