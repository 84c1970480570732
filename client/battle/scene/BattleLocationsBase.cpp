/*
 * Collects requests about attacks, offers the scene as the provider of heroes, and matches
 * fighters with figures. Requests arrive as events and wait in two lists until a derived class has
 * chosen its attacks with `IsAttacking` and calls `ForgetAttacks`. `SetUp` first lets `Arrange`
 * move figures to the new places of their fighters, then gives each figure its fighter.
 */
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
    // Skips left over from before this roll no longer count. Scheduled attacks stay until
    // `ForgetAttacks`.
    _skippedAttacks.clear();
}

void BattleLocationsBase::OnEnable() {
    Listen(this);
    // Replace the previous scene, which may not have been disabled yet.
    if (GameServices::GetService<IBattleHeroesProvider>())
        GameServices::RemoveService<IBattleHeroesProvider>();
    GameServices::AddService<IBattleHeroesProvider>(this);
}

void BattleLocationsBase::OnDisable() {
    StopListening(this);
    // Another scene may have taken over the service in `OnEnable` already. Its registration must
    // stay.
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
    // `firstLeft` may equal the number of fighters. Then nothing is left and the result is null.
    // Otherwise the result points into `fighters` and is valid only as long as that list is
    // unchanged.
    const auto left = std::span(fighters).subspan(firstLeft);
    const auto mine = std::ranges::find(left, MyId(), &Fighter::id);
    return mine == left.end() ? nullptr : &*mine;
}

void BattleLocationsBase::SetUp(const Side& side, const std::vector<const Fighter*>& fighters,
                                bool initialSetup,
                                const std::function<AvatarEmotion(const Fighter*)>& emotion) {
    // Must come first: it compares the fighters shown until now with the new ones, and `Setup`
    // overwrites that. `fighters` may not be longer than `side.figures`, because both are read
    // with the same index.
    Arrange(side, fighters);
    for (std::size_t i = 0; i < fighters.size(); ++i)
        if (side.figures[i])
            side.figures[i]->Setup(fighters[i], static_cast<std::int32_t>(i) + 1, initialSetup,
                                   emotion(fighters[i]));
    if (side.reserve) side.reserve->Setup(nullptr, 0, initialSetup, AvatarEmotion::Normal);
}

void BattleLocationsBase::Empty(const Side& side) {
    SetUp(side, std::vector<const Fighter*>(side.figures.size()), true,
          [](const Fighter*) { return AvatarEmotion::Normal; });
}

// For example, the figures show A and B, and the new fighters are B and C. The first loop swaps
// the figures, so B keeps its figure at the first place. The second finds A where C belongs and
// swaps A's figure with the empty reserve, which then takes the place for C.
void BattleLocationsBase::Arrange(const Side& side, const std::vector<const Fighter*>& fighters) {
    const auto exchange = [](engine::Ref<BattleHero>& one, engine::Ref<BattleHero>& other) {
        if (!one || !other || one == other) return;
        // Swap the places in the scene and the entries in the lists together, so that an index
        // still stands for the same place.
        one->ExchangePlaces(*other);
        std::swap(one, other);
    };
    const auto shows = [](const engine::Ref<BattleHero>& figure, const Fighter* fighter) {
        return figure && fighter && figure->FighterId() == fighter->id;
    };
    for (std::size_t i = 0; i < fighters.size(); ++i) {
        const auto present = std::ranges::find_if(
            side.figures, [&](const auto& figure) { return shows(figure, fighters[i]); });
        if (present != side.figures.end())
            exchange(side.figures[i], *present);
        else if (shows(side.reserve, fighters[i]))
            exchange(side.figures[i], side.reserve);
    }
    // Only after the first loop is it certain that a fighter who doesn't match their place has
    // lost it.
    for (std::size_t i = 0; i < fighters.size(); ++i) {
        auto& figure = side.figures[i];
        if (!figure || !fighters[i] || figure->FighterId() == 0 || shows(figure, fighters[i])) continue;
        // The reserve holds one fighter. Any others who lose their place have their figure given
        // directly to the successor.
        if (!side.reserve || side.reserve->FighterId() != 0) continue;
        exchange(figure, side.reserve);
        // After the exchange, `reserve` is the figure of the fighter who leaves and `figure` is
        // the one for the successor.
        side.reserve->LeaveAfter(*figure);
    }
}

bool BattleLocationsBase::IsAttacking(const BattleHero& figure, const Fighters& fighters, bool initialSetup) {
    const auto fighter = std::ranges::find(fighters, figure.FighterId(), &Fighter::id);
    if (initialSetup || fighter == fighters.end() || fighter->ScoreDiff() <= 0) return false;
    // Checked last, so that only a fighter who would have attacked uses up a skip.
    const auto skipped = std::ranges::find(_skippedAttacks, fighter->id);
    if (skipped == _skippedAttacks.end()) return true;
    if (auto* const log = framework::Services::Log())
        log->Info("skipping hero attack id: " + std::to_string(fighter->id));
    _skippedAttacks.erase(skipped);
    return false;
}

// Call this after the attacks of both teams have been chosen. A request that stayed would affect a
// later score.
void BattleLocationsBase::ForgetAttacks() {
    _scheduledAttacks.clear();
    _skippedAttacks.clear();
}

}  // namespace client
