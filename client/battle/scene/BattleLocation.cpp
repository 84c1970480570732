/*
 * Puts up the battleground of a line and turns each update of the fighters into figures and
 * attacks. `OnEvent` first lays out both teams, then starts the attacks, because attackers and
 * targets are looked up by the fighters that the figures show. The attack requests collected by
 * the base class are used for this one update and then forgotten. Camera events move the
 * containers of the teams, and the last camera position is kept for a battleground that is created
 * later.
 */
#include "client/battle/scene/BattleLocation.h"

#include <random>

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/ui/ResourceManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Root.h"

namespace client {

namespace {

constexpr float TEAM_MOVE_SECONDS = 0.75f;

void WarnOfBattle(const std::string& text) {
    if (auto* const log = framework::Services::Log()) log->Warning(text);
}

}  // namespace

void BattleLocation::Describe(engine::Descriptor<BattleLocation>& d) {
    d.RequiredFields<&BattleLocation::_team1, &BattleLocation::_team2, &BattleLocation::_team1Container,
                     &BattleLocation::_team2Container, &BattleLocation::_myHero,
                     &BattleLocation::_locationContainer, &BattleLocation::_locations>();
    // A side can do without a reserve, so code that uses one checks for null.
    d.Fields<&BattleLocation::_reserve1, &BattleLocation::_reserve2>();
    d.Methods<&BattleLocation::OnCameraMoveStart, &BattleLocation::OnCameraMoveEnd,
              &BattleLocation::OnCameraMove>();
}

void BattleLocation::Setup(std::int32_t lineIndex) {
    const auto* const setup = GameServices::Data(&game::model::Root::setup);
    const bool isByLine = GameServices::GameName() == GameServices::GameCodeName::TheDrovik;
    // One game has a battleground for each line, the others choose it by the line's points. There,
    // a line with 7 points gets index 6. Without setup data the index is -1, which `SpawnLocation`
    // rejects.
    Location* const location =
        SpawnLocation(isByLine ? lineIndex : (setup ? setup->GetLinePoints(lineIndex) : 0) - 1);
    // Without a battleground the figures keep the places they had.
    if (!location) return;
    location->Setup(lineIndex);
    PlaceHeroes(*location);
}

void BattleLocation::OnEvent(const BattleHeroesEventData& heroes) {
    const auto emotionOf = [&heroes](std::int32_t team) {
        // Any other value of `teamWon` means that nobody has won yet, so the faces stay normal.
        if (heroes.teamWon != 1 && heroes.teamWon != 2) return AvatarEmotion::Normal;
        return heroes.teamWon == team ? AvatarEmotion::Happy : AvatarEmotion::Crying;
    };
    // The player's own team must come first: its `LayOut` may empty `_myHero`, while that of the
    // opponents only fills it.
    LayOut({_team1, _reserve1}, heroes.team1, true, emotionOf(1), heroes.initialSetup);
    LayOut({_team2, _reserve2}, heroes.team2, false, emotionOf(2), heroes.initialSetup);
    // A copy of the list, so that `_myHero` can attack along with the team without becoming one of
    // its places.
    Figures own = _team1;
    own.push_back(_myHero);
    PerformAttacks(own, _team2, heroes.team1, heroes.initialSetup);
    PerformAttacks(_team2, _team1, heroes.team2, heroes.initialSetup);
    ForgetAttacks();
    game::model::RaiseEvent<BattleHeroesUpdatedEventData>(heroes.team1, heroes.team2);
}

BattleHero* BattleLocation::GetHero(std::int64_t id, bool /*isLineOwner*/) {
    // Empty figures have the fighter id 0, so a search for 0 could return one of them.
    return id == 0 ? nullptr : FindHero(id);
}

void BattleLocation::OnCameraMoveStart(BattleMapThreshold* threshold) {
    SetHeroesRunning(true);
    // Stop a move that is still running, so that two tweens don't pull the same container to
    // different places.
    _team1Tween.Kill();
    _team2Tween.Kill();
    _team1Tween =
        engine::tween::LocalPosition(*_team1Container, threshold->Team1().LocalPosition(), TEAM_MOVE_SECONDS);
    _team2Tween =
        engine::tween::LocalPosition(*_team2Container, threshold->Team2().LocalPosition(), TEAM_MOVE_SECONDS);
}

void BattleLocation::OnCameraMoveEnd(BattleMapThreshold* threshold) {
    SetHeroesRunning(false);
    // Kill the tweens before setting the positions, or an unfinished one would move the containers
    // again.
    _team1Tween.Kill();
    _team2Tween.Kill();
    _team1Container->SetLocalPosition(threshold->Team1().LocalPosition());
    _team2Container->SetLocalPosition(threshold->Team2().LocalPosition());
}

void BattleLocation::OnCameraMove(float x) {
    // Kept even without a battleground, because `SpawnLocation` passes it to the next one.
    _cameraX = x;
    if (_spawnedLocation) _spawnedLocation->OnCameraMove(x);
}

void BattleLocation::OnDisable() {
    _myHero->Setup(nullptr, 0, false, AvatarEmotion::Normal);
    Empty({_team1, _reserve1});
    Empty({_team2, _reserve2});
    // This override replaces that of the base class, which stops listening and withdraws the
    // service, so it must be called here.
    BattleLocationsBase::OnDisable();
}

Location* BattleLocation::SpawnLocation(std::int32_t index) {
    if (_spawnedLocation && _spawnedLocationIndex == index) return _spawnedLocation.Get();
    if (_spawnedLocation) framework::ResourceManager::Destroy(_spawnedLocation->Owner());
    // Cleared before the index is checked. After a bad index there is no battleground, and the
    // next call can't take the old one for a match.
    _spawnedLocation = nullptr;
    // With 4 battlegrounds, 0 to 3 are accepted, -1 and 4 are not. `std::cmp_less` compares by
    // true value, so -1 would pass it and needs its own check.
    if (index < 0 || !std::cmp_less(index, _locations.size())) {
        WarnOfBattle(framework::SafeFormat("Missing location prefab, index {0}", index));
        return nullptr;
    }
    _spawnedLocationIndex = index;
    const auto& original = _locations[static_cast<std::size_t>(index)];
    engine::Node& ground =
        framework::ResourceManager::Instantiate(original->Root(), _locationContainer.Get());
    _spawnedLocation = ground.Get<Location>();
    // The camera may have moved before this battleground existed.
    if (_spawnedLocation) _spawnedLocation->OnCameraMove(_cameraX);
    return _spawnedLocation.Get();
}

void BattleLocation::PlaceHeroes(const Location& location) {
    const auto placeTeam = [](const Figures& team, const Location::Places& places) {
        // `Arrange` keeps the lists in the order of the places, so the same index fits both.
        // Surplus figures or places are left out.
        for (std::size_t i = 0; i < std::min(team.size(), places.size()); ++i)
            if (team[i] && places[i]) team[i]->SetupInitialPosition(*places[i]);
    };
    placeTeam(_team1, location.Team1());
    placeTeam(_team2, location.Team2());
    if (location.MyHero()) _myHero->SetupInitialPosition(*location.MyHero());
}

// Hands out the places in the order of `fighters`. Take 4 figures and the fighters A (owner), the
// player (not an owner) and B (not an owner). A gets the first place. At the second, the player is
// set aside for `_myHero`, and B may not have it, so it stays empty. B gets the third place, and
// the fourth is empty.
void BattleLocation::LayOut(const Side& side, const Fighters& fighters, bool isOwnTeam, AvatarEmotion emotion,
                            bool initialSetup) {
    const std::int64_t me = MyId();
    const Fighter* mine = nullptr;
    std::vector<const Fighter*> shown(side.figures.size());
    std::size_t next = 0;
    for (std::size_t i = 0; i < shown.size(); ++i) {
        // A missing figure uses up its place but no fighter, who moves on to the next place.
        if (!side.figures[i]) continue;
        if (next < fighters.size() && fighters[next].id == me && !fighters[next].lineOwner)
            mine = &fighters[next++];
        // The first two places are reserved for owners of the line.
        const bool isFree = next >= fighters.size() || (i < 2 && !fighters[next].lineOwner);
        if (!isFree) shown[i] = &fighters[next++];
    }
    SetUp(side, shown, initialSetup, [emotion](const Fighter*) { return emotion; });
    // The loop ends with the last place, so the player may be among the fighters it didn't reach.
    if (!mine) mine = FindMe(fighters, next);
    if (mine)
        _myHero->Setup(mine, -1, initialSetup, emotion);
    else if (isOwnTeam)
        _myHero->Setup(nullptr, 0, initialSetup, AvatarEmotion::Normal);
}

void BattleLocation::PerformAttacks(const Figures& attackers, const Figures& opponents,
                                    const Fighters& fighters, bool initialSetup) {
    for (const auto& attacker : attackers) {
        if (!attacker || !IsAttacking(*attacker, fighters, initialSetup)) continue;
        // There may be no target: the other side may have no owners of the line, and the opponent of a
        // critical attack may have no place in the scene.
        if (BattleHero* const target = FindTarget(attacker->FighterId(), opponents))
            Attack(*attacker, *target);
    }
}

BattleHero* BattleLocation::FindTarget(std::int64_t attackerId, const Figures& opponents) {
    const auto scheduled =
        std::ranges::find(_scheduledAttacks, attackerId, &ScheduleHeroAttackEventData::attackerId);
    // If this opponent has no figure, the result is null and no other target is chosen. A
    // scheduled attack without an opponent falls through to the choice below.
    if (scheduled != _scheduledAttacks.end() && scheduled->opponentId != 0)
        return FindHero(scheduled->opponentId);
    std::vector<BattleHero*> owners;
    for (std::size_t i = 0; i < std::min<std::size_t>(opponents.size(), 2); ++i)
        if (opponents[i] && opponents[i]->FighterId() != 0) owners.push_back(opponents[i].Get());
    if (owners.empty()) return nullptr;
    // Static, so that the sequence goes on from call to call. A new generator each time would
    // start from the same seed and repeat its choice.
    static std::minstd_rand random;
    return owners[random() % owners.size()];
}

// Doesn't search the reserves, so a fighter who has just lost their place isn't found.
BattleHero* BattleLocation::FindHero(std::int64_t id) const {
    if (_myHero->FighterId() == id) return _myHero.Get();
    BattleHero* const hero = FindFigure(_team1, id);
    return hero ? hero : FindFigure(_team2, id);
}

void BattleLocation::Attack(BattleHero& attacker, BattleHero& target) {
    // `GetHit` is handed over as a callback, so that the target reacts to the blow and not to the
    // start of the dash.
    attacker.PerformAttack(target.PositionIndex(), target.AttackSpot().WorldPosition(),
                           framework::Bind<&BattleHero::GetHit>(&target));
}

void BattleLocation::SetHeroesRunning(bool run) {
    for (const Figures* const team : {&_team1, &_team2})
        for (const auto& figure : *team)
            if (figure) figure->Run(run);
    // Include the figures in reserve: they may show a fighter again while the team is still moving.
    for (const auto& figure : {_reserve1, _reserve2, _myHero})
        if (figure) figure->Run(run);
}

}  // namespace client
