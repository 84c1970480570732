/*
 * Puts name plates on the heroes of both teams and counts the fighters who can't be seen. Each
 * heroes event replaces the fighter lists, moves the player to a separate plate if needed, fills
 * the plates by rank and updates the counters. Between events, `Update` only follows whether
 * heroes are hidden, and `OnCameraMove` only counts again.
 */
#include "client/battle/line/BattlePlayers.h"

#include "client/battle/line/BattleBasePanel.h"
#include "client/battle/scene/BattleHero.h"
#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "game/model/BattleLog.h"

namespace client {
namespace {

/// Returns the player's points that the open battle screen holds back.
std::int64_t HeldBackScore(const game::model::Battle* battle) {
    // Boss events have their own screen. A missing battle is treated as a guild battle, and
    // without an open screen nothing is held back.
    const PanelType type = battle && battle->IsBossEvent() ? PanelType::BossEvent : PanelType::Battle;
    const auto* const panel = PanelsManager::GetShowedPanel<BattleBasePanel>(type);
    return panel ? panel->DelayedScore() : 0;
}

}  // namespace

void BattlePlayerVisualization::Describe(engine::Descriptor<BattlePlayerVisualization>& d) {
    using Plate = BattlePlayerVisualization;
    d.RequiredFields<&Plate::_name, &Plate::_score, &Plate::_userAvatar, &Plate::_follower>();
    d.Fields<&Plate::_place, &Plate::_placeSign, &Plate::_myHero>();
}

// A null fighter, or one without a hero, clears the follower and hides the plate. Its texts then
// keep their old values, which nobody sees.
void BattlePlayerVisualization::Setup(const Fighter* fighter, std::size_t place) {
    auto* const heroes = GameServices::GetService<IBattleHeroesProvider>();
    _hero = heroes && fighter ? heroes->GetHero(fighter->id, fighter->lineOwner) : nullptr;
    IBattleHeroPosition* const position = _hero ? _hero->BattleHeroPosition() : nullptr;
    _follower->Setup(position ? position->Transform() : nullptr, position ? position->Camera() : nullptr);
    // Shown only after the follower knows the hero, so that the plate has the right position from its first
    // frame.
    Appear();
    if (!_hero) return;

    const bool isMe = fighter->id == MyId();
    _name->SetText(isMe ? FindPerson(fighter->id).name : fighter->name);
    if (_myHero) _myHero->SetState(isMe);
    ShowScore(*fighter, isMe);
    // `place` is an index from 0, so the first fighter gets the number 1.
    if (_place) _place->SetText(std::to_string(place + 1));
    // Fighters who don't own the line rank behind all owners, whatever their score, so they get no place
    // number.
    if (_placeSign) _placeSign->SetActive(fighter->lineOwner);
    _userAvatar->Setup(fighter->id, {.countryFlag = true, .online = true});
}

void BattlePlayerVisualization::Appear() {
    Owner().SetActive(_hero && !_hero->IsHidden());
}

bool BattlePlayerVisualization::IsVisible() const {
    return _hero && _hero->BattleHeroPosition()->IsVisible();
}

void BattlePlayerVisualization::ShowScore(const Fighter& fighter, bool isMe) {
    const auto battle = FindBattle(fighter.battleId);
    const std::int64_t heldBack = isMe ? HeldBackScore(battle.get()) : 0;
    std::int64_t score = 0;
    // Tutorials take the score from the fighter itself, other battles from the battle's log. A
    // fighter missing from the log has 0.
    if (GameServices::IsAnyTutorialActive()) {
        score = fighter.currentScore;
    } else if (battle) {
        const auto log = battle->Actions().GetFighterAtLine(fighter.id, fighter.lineIndex);
        score = log ? ValueOf(log->score) : 0;
    }
    // If the log has 300 points for the player and 40 are held back, the plate shows 260, so it
    // doesn't reveal a roll early.
    _score->SetText(score - heldBack);
}

void BattlePlayers::Describe(engine::Descriptor<BattlePlayers>& d) {
    d.RequiredFields<&BattlePlayers::_team1, &BattlePlayers::_team2, &BattlePlayers::_addTeam1,
                     &BattlePlayers::_addTeam2>();
    d.Fields<&BattlePlayers::_myPlate>();
    d.Methods<&BattlePlayers::OnCameraMove>();
}

void BattlePlayers::OnEvent(const BattleHeroesUpdatedEventData& heroes) {
    _fighters1 = heroes.team1;
    _fighters2 = heroes.team2;
    // Must come before the plates are set up, because it may remove the player from `_fighters1`.
    // Otherwise the player could get two plates or be counted as unseen.
    ShowMe();
    SetUp(_team1, _fighters1);
    SetUp(_team2, _fighters2);
    // The position is ignored, so any value triggers the count.
    OnCameraMove(0);
}

void BattlePlayers::OnCameraMove(float /*position*/) {
    Count(_team1, _fighters1, *_addTeam1);
    Count(_team2, _fighters2, *_addTeam2);
}

void BattlePlayers::Update() {
    for (const Plates* const plates : {&_team1, &_team2})
        for (const auto& plate : *plates)
            if (plate) plate->Appear();
    if (_myPlate) _myPlate->Appear();
}

void BattlePlayers::ShowMe() {
    if (!_myPlate) return;
    const auto mine = std::ranges::find(_fighters1, MyId(), &Fighters::value_type::id);
    const auto place = static_cast<std::size_t>(mine - _fighters1.begin());
    // The player is apart if they don't own the line or rank beyond the plates. With 5 plates,
    // index 4 still fits and index 5 doesn't.
    const bool isApart = mine != _fighters1.end() && (!mine->lineOwner || place >= _team1.size());
    // A `battleId` of 0 means that the player hasn't fought on this line yet. The plate stays hidden then,
    // because there are no points and no place to show.
    _myPlate->Setup(isApart && mine->battleId != 0 ? &*mine : nullptr, place);
    // Erased only now, because `Setup` has used a pointer to this element. This happens even if
    // the plate stays hidden, so the player isn't counted among the unseen.
    if (isApart) _fighters1.erase(mine);
}

void BattlePlayers::SetUp(const Plates& plates, const Fighters& fighters) {
    // Plates beyond the last fighter get null, which clears what an earlier, longer list left on
    // them.
    for (std::size_t i = 0; i < plates.size(); ++i)
        if (plates[i]) plates[i]->Setup(i < fighters.size() ? &fighters[i] : nullptr, i);
}

void BattlePlayers::Count(const Plates& plates, const Fighters& fighters, framework::TextSetter& counter) {
    // The sizes are compared first because an unsigned subtraction would wrap around. With 8
    // fighters, 5 plates and 2 of those out of view, the counter shows 3 + 2 = 5.
    std::size_t unseen = fighters.size() > plates.size() ? fighters.size() - plates.size() : 0;
    for (std::size_t i = 0; i < std::min(plates.size(), fighters.size()); ++i)
        if (plates[i] && !plates[i]->IsVisible()) ++unseen;
    counter.SetText(static_cast<std::int64_t>(unseen));
    counter.Owner().SetActive(unseen > 0);
}

}  // namespace client
