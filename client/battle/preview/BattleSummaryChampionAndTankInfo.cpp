/*
 * Fills the blocks for a battle's champion and tank. `Setup` copies the ids, the guild and the
 * result out of the gift, asks for the profiles and sets the scores. `Refresh` then draws what
 * depends on the profiles. It works from the copies alone and looks the profiles up anew, so it
 * can run again after the gift is gone or a profile has arrived.
 */
#include "client/battle/preview/BattleSummaryChampionAndTankInfo.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

std::shared_ptr<game::model::PlayerInfo> ProfileOf(std::int64_t playerId) {
    const auto* const profiles = GameServices::Data(&Root::playersInfo);
    return profiles ? profiles->GetPlayer(playerId) : nullptr;
}

void RequestProfile(std::int64_t playerId) {
    // The callback looks the profile up again when called, so one that has arrived meanwhile
    // counts as known.
    RequestProfileInBackground(playerId, [playerId] { return !ProfileOf(playerId); });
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
    heroRenderer->Setup(profile);
    // Hide the figure until the profile arrives, because it may still show another hero.
    heroRenderer->EnableRendering(profile != nullptr);
}

void BattleSummaryChampionAndTankInfo::Best::Cheer(std::int64_t playerId, std::int64_t guild1,
                                                   bool hasGuild1Won) const {
    const auto profile = ProfileOf(playerId);
    const bool isOfGuild1 = (profile ? ValueOf(profile->guildId) : 0) == guild1;
    sideSwitch->SetState(isOfGuild1);
    // Equal flags mean that the hero's side won. If guild 1 lost, a hero of the other guild gives
    // false == false and is happy, while a hero of guild 1 gives true == false and stays normal.
    heroRenderer->SetupEmotion(isOfGuild1 == hasGuild1Won ? AvatarEmotion::Happy : AvatarEmotion::Normal);
}

void BattleSummaryChampionAndTankInfo::Describe(engine::Descriptor<BattleSummaryChampionAndTankInfo>& d) {
    using Info = BattleSummaryChampionAndTankInfo;
    d.RequiredFields<&Info::_tankSwitch, &Info::_champion, &Info::_tank>();
}

void BattleSummaryChampionAndTankInfo::Setup(const game::model::Gift* gift) {
    const std::int64_t mine = MyGuildId();
    // `RequestProfiles` and `Refresh` read these fields instead of taking arguments, so all of
    // them must be set before either is called.
    _championId = gift ? ValueOf(gift->championId) : 0;
    _tankId = gift ? ValueOf(gift->tankId) : 0;
    _guild1 = gift ? gift->GetGuild1(mine) : mine;
    _hasGuild1Won = gift && gift->GetScore1(_guild1) > gift->GetScore2(_guild1);
    RequestProfiles();
    _champion.score->SetText(gift ? ValueOf(gift->championScore) : 0);
    _champion.myScore->SetText(gift ? ValueOf(gift->ownChampionScore) : 0);
    _tank.score->SetText(gift ? ValueOf(gift->tankScore) : 0);
    _tank.myScore->SetText(gift ? ValueOf(gift->ownTankScore) : 0);
    Refresh();
}

void BattleSummaryChampionAndTankInfo::RequestProfiles() const {
    RequestProfile(_championId);
    RequestProfile(_tankId);
}

void BattleSummaryChampionAndTankInfo::Refresh() {
    // The id is 0 without a gift, which gives state 0.
    _tankSwitch->SetState(_tankId > 0);
    _champion.Setup(_championId);
    _tank.Setup(_tankId);
    SetupHeroes();
}

void BattleSummaryChampionAndTankInfo::SetupHeroes() const {
    _champion.Cheer(_championId, _guild1, _hasGuild1Won);
    _tank.Cheer(_tankId, _guild1, _hasGuild1Won);
}

}  // namespace client
