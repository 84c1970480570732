/*
 * Runs the scene of a boss event, from choosing the battleground to playing the attacks. Setup
 * turns the battle into an event id, then reuses the battleground already loaded or starts a load
 * that ends in OnLocationLoaded. Each heroes event first updates the figures, then plays the
 * attacks, and finally tells other listeners. Figures can be laid out before the battleground has
 * loaded, but attacks need it.
 */
#include "client/battle/scene/BossEventLocation.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "game/model/Battle.h"
#include "game/model/Events.h"

namespace client {
namespace {

void WarnOfBoss(std::string_view text) {
    if (auto* const log = framework::Services::Log()) log->Warning(text);
}

}  // namespace

void BossEventLocationBundle::Describe(engine::Descriptor<BossEventLocationBundle>& d) {
    d.Base<Location>();
    d.RequiredFields<&BossEventLocationBundle::_boss>();
}

std::uint64_t BossEventLocationLoader::GetFileId(const Event& event) const {
    return event ? ValueOf(event->locationAssetId) : 0;
}

void BossEventLocation::Describe(engine::Descriptor<BossEventLocation>& d) {
    d.RequiredFields<&BossEventLocation::_heroes, &BossEventLocation::_myHero,
                     &BossEventLocation::_locationLoader, &BossEventLocation::_loading>();
    d.Fields<&BossEventLocation::_reserve>();
}

void BossEventLocation::Setup(std::int64_t bossEventId, std::int32_t lineIndex) {
    _lineIndex = lineIndex;
    const auto battle = FindBattle(bossEventId);
    const std::int64_t eventId = battle ? ValueOf(battle->eventId) : 0;
    // For the same event, the loaded battleground only gets the new line index and places its
    // figures again.
    if (_location && _staticEventId == eventId) return OnLocationLoaded(*_location);

    _staticEventId = eventId;
    // Clearing the reference keeps attacks from aiming at the former battleground's boss during
    // the load.
    _location = nullptr;
    _loading->SetState(1);
    _locationLoader->LoadBundleAsync(FindBoss(battle.get()),
                                     framework::Bind<&BossEventLocation::OnLocationLoaded>(this));
}

void BossEventLocation::OnEvent(const BattleHeroesEventData& heroes) {
    LayOut(heroes.team1, heroes.teamWon == 1, heroes.initialSetup);
    // Works on a copy, so that the player's own figure can join the loop without becoming part of
    // `_heroes`.
    Figures attackers = _heroes;
    attackers.push_back(_myHero);
    for (const auto& attacker : attackers)
        if (attacker && IsAttacking(*attacker, heroes.team1, heroes.initialSetup)) Attack(*attacker);
    ForgetAttacks();
    game::model::RaiseEvent<BattleHeroesUpdatedEventData>(heroes.team1, heroes.team2);
}

BattleHero* BossEventLocation::GetHero(std::int64_t id, bool /*isLineOwner*/) {
    // A figure that shows nobody has the id 0, so searching for 0 could return an empty figure.
    if (id == 0) return nullptr;
    return _myHero->FighterId() == id ? _myHero.Get() : FindFigure(_heroes, id);
}

void BossEventLocation::OnDisable() {
    Empty({_heroes, _reserve});
    BattleLocationsBase::OnDisable();
}

void BossEventLocation::OnLocationLoaded(BossEventLocationBundle& bundle) {
    _loading->SetState(0);
    _location = &bundle;
    bundle.Setup(_lineIndex);
    // Stops at the shorter list: with five figures and three places, the last two figures aren't
    // moved.
    for (std::size_t i = 0; i < std::min(_heroes.size(), bundle.Team1().size()); ++i)
        if (_heroes[i] && bundle.Team1()[i]) _heroes[i]->SetupInitialPosition(*bundle.Team1()[i]);
    if (bundle.MyHero()) _myHero->SetupInitialPosition(*bundle.MyHero());
}

void BossEventLocation::LayOut(const Fighters& fighters, bool won, bool initialSetup) {
    /// How many of the best fighters celebrate a victory.
    constexpr std::size_t CELEBRATING = 3;
    const auto emotion = [won, best = std::span(fighters).first(std::min(CELEBRATING, fighters.size()))](
                             const Fighter* fighter) {
        // Compares addresses, so `fighter` must point into `fighters`. Null matches nobody, which
        // keeps the score from being read through it.
        const bool isBest = std::ranges::any_of(best, [fighter](const auto& one) { return &one == fighter; });
        return won && isBest && fighter->currentScore > 0 ? AvatarEmotion::Happy : AvatarEmotion::Normal;
    };
    std::vector<const Fighter*> mates;
    const Fighter* const mine = FindMe(fighters, 0);
    for (const Fighter& fighter : fighters)
        if (&fighter != mine && mates.size() < _heroes.size()) mates.push_back(&fighter);
    // Fills up with null so that there is one entry per figure: two mates for five figures give
    // three nulls.
    mates.resize(_heroes.size());
    SetUp({_heroes, _reserve}, mates, initialSetup, emotion);
    _myHero->Setup(mine, mine ? -1 : 0, initialSetup, emotion(mine));
}

void BossEventLocation::Attack(BattleHero& attacker) {
    // Hits that arrive before the battleground has loaded are dropped with a warning, not played
    // later.
    if (!_location) return WarnOfBoss("loaded location is null");
    BattleBoss* const boss = _location->Boss();
    if (!boss) return WarnOfBoss("loaded boss is null");
    attacker.PerformAttack(0, boss->AttackSpot().WorldPosition(), framework::Bind<&BattleBoss::GetHit>(boss));
}

}  // namespace client
