#include "client/battle/preview/BattleSummaryChampionAndTankInfo.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

std::shared_ptr<game::model::PlayerInfo> ProfileOf(std::int64_t playerId) {
    const auto* const profiles = GameServices::Data(&Root::playersInfo);
    return profiles ? profiles->GetPlayer(playerId) : nullptr;
}

void AskForProfile(std::int64_t playerId) {
    auto* const game = GameServices::Gameplay();
    if (game && playerId > 0 && !ProfileOf(playerId)) game->playerActions.GetPlayerProfile(playerId, {});
}

}  // namespace

void BattleSummaryChampionAndTankInfo::Best::Describe(engine::Descriptor<Best>& d) {
    d.RequiredFields<&Best::score, &Best::myScore, &Best::heroRenderer, &Best::userAvatar, &Best::guildBanner,
                     &Best::name, &Best::sideSwitch>();
}

void BattleSummaryChampionAndTankInfo::Best::Setup(std::int64_t playerId) const {
    const auto profile = ProfileOf(playerId);
    userAvatar->Setup(playerId, {.levelUpdates = false, .countryFlag = true});
    guildBanner->Setup(profile ? ValueOf(profile->guildId) : 0);
    name->SetText(profile ? profile->Name().value_or("") : "");
    if (profile)
        heroRenderer->Setup(profile->skin, profile->mount, profile->id);
    else
        heroRenderer->Setup(nullptr, nullptr, 0);
    // Until the profile comes, somebody else's figure would stand there.
    heroRenderer->EnableRendering(profile != nullptr);
}

void BattleSummaryChampionAndTankInfo::Best::Cheer(std::int64_t playerId, std::int64_t guild1,
                                                   bool hasGuild1Won) const {
    const auto profile = ProfileOf(playerId);
    const bool isOfGuild1 = (profile ? ValueOf(profile->guildId) : 0) == guild1;
    sideSwitch->SetState(isOfGuild1);
    heroRenderer->SetupEmotion(isOfGuild1 == hasGuild1Won ? AvatarEmotion::Happy : AvatarEmotion::Normal);
}

void BattleSummaryChampionAndTankInfo::Describe(engine::Descriptor<BattleSummaryChampionAndTankInfo>& d) {
    using Info = BattleSummaryChampionAndTankInfo;
    d.RequiredFields<&Info::_tankSwitch, &Info::_champion, &Info::_tank>();
}

void BattleSummaryChampionAndTankInfo::Setup(std::shared_ptr<const game::model::Gift> gift) {
    _gift = std::move(gift);
    AskForProfile(ChampionId());
    AskForProfile(TankId());
    _champion.score->SetText(_gift ? ValueOf(_gift->championScore) : 0);
    _champion.myScore->SetText(_gift ? ValueOf(_gift->ownChampionScore) : 0);
    _tank.score->SetText(_gift ? ValueOf(_gift->tankScore) : 0);
    _tank.myScore->SetText(_gift ? ValueOf(_gift->ownTankScore) : 0);
    Refresh();
}

void BattleSummaryChampionAndTankInfo::OnEnable() {
    Listen(this);
    SetupHeroes();
}

void BattleSummaryChampionAndTankInfo::Refresh() const {
    _tankSwitch->SetState(TankId() > 0);
    _champion.Setup(ChampionId());
    _tank.Setup(TankId());
    SetupHeroes();
}

void BattleSummaryChampionAndTankInfo::SetupHeroes() const {
    const std::int64_t mine = GameServices::Data(&Root::player, &game::model::Player::guildId);
    const std::int64_t guild1 = _gift ? _gift->GetGuild1(mine) : mine;
    const bool hasGuild1Won = _gift && _gift->GetScore1(guild1) > _gift->GetScore2(guild1);
    _champion.Cheer(ChampionId(), guild1, hasGuild1Won);
    _tank.Cheer(TankId(), guild1, hasGuild1Won);
}

}  // namespace client
