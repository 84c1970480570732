#include "client/battle/scene/BattleLocationsBase.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Logger.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void BattleLocationsBase::OnEvent(const ScheduleHeroAttackEventData& attack) {
    _scheduledAttacks.push_back(attack);
}

void BattleLocationsBase::OnEvent(const SkipHeroAttackEventData& attack) {
    _skippedAttacks.push_back(attack.attackerId);
}

void BattleLocationsBase::OnEvent(const RollResultEventData& /*roll*/) {
    _skippedAttacks.clear();
}

void BattleLocationsBase::OnEnable() {
    Listen(this);
    GameServices::AddService<IBattleHeroesProvider>(this);
}

void BattleLocationsBase::OnDisable() {
    StopListening(this);
    // The next scene may have come before this one goes.
    if (GameServices::GetService<IBattleHeroesProvider>() == this)
        GameServices::RemoveService<IBattleHeroesProvider>();
}

BattleHero* BattleLocationsBase::FindFigure(const Figures& figures, std::int64_t fighterId) {
    const auto found = std::ranges::find_if(figures, [fighterId](const engine::Ref<BattleHero>& figure) {
        return figure && figure->FighterId() == fighterId;
    });
    return found == figures.end() ? nullptr : found->Get();
}

const BattleHero::Fighter* BattleLocationsBase::FindMe(const Fighters& fighters, std::size_t firstLeft) {
    const auto left = std::span(fighters).subspan(firstLeft);
    const auto mine = std::ranges::find(left, MyId(), &Fighter::id);
    return mine == left.end() ? nullptr : &*mine;
}

void BattleLocationsBase::Empty(const Figures& figures) {
    for (const auto& figure : figures)
        if (figure) figure->Setup(nullptr, 0, false, AvatarEmotion::Normal);
}

bool BattleLocationsBase::IsAttacking(const BattleHero& figure, const Fighters& fighters, bool initialSetup) {
    const auto fighter = std::ranges::find(fighters, figure.FighterId(), &Fighter::id);
    if (initialSetup || fighter == fighters.end() || fighter->ScoreDiff() <= 0) return false;
    const auto skipped = std::ranges::find(_skippedAttacks, fighter->id);
    if (skipped == _skippedAttacks.end()) return true;
    if (auto* const log = framework::Services::Log())
        log->Info("skipping hero attack id: " + std::to_string(fighter->id));
    _skippedAttacks.erase(skipped);
    return false;
}

void BattleLocationsBase::ForgetAttacks() {
    _scheduledAttacks.clear();
    _skippedAttacks.clear();
}

}  // namespace client
