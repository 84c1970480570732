/*
 * Shows a tier of the season pass and claims its rewards. `Setup` compares a snapshot of the tier
 * and the player's state with the one last shown, and redraws only if they differ. A tap passes
 * the claim check, for premium rewards also the check for the pass, and in some cases a
 * confirmation, before `ClaimNow` sends the claim and calls `Setup` again. `Setup` has to come
 * before the progress bar or a claim, as both read `_tier`.
 */
#include "client/season/pass/SeasonPassTierSlot.h"

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/SeasonLookup.h"
#include "client/rewards/ItemExtensions.h"
#include "client/season/pass/SeasonPassBar.h"
#include "engine/canvas/Button.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::ItemConfigs;

namespace {

bool HasAttackPoints(const ItemConfigs& rewards) {
    return std::ranges::any_of(rewards, [](const auto& item) {
        return dynamic_cast<const game::model::AttackPointsItemConfig*>(item.get()) != nullptr;
    });
}

}  // namespace

void SeasonPassTierSlot::Describe(engine::Descriptor<SeasonPassTierSlot>& d) {
    using Slot = SeasonPassTierSlot;
    d.RequiredFields<&Slot::_required, &Slot::_normalRewards, &Slot::_premiumRewards,
                     &Slot::_claimNormalSwitch, &Slot::_claimPremiumSwitch, &Slot::_lockSwitch,
                     &Slot::_reachedSwitch, &Slot::_progressBarBackground, &Slot::_progressBarForeground>();
    // This switch isn't a required field, which is why `Setup` tests it before use.
    d.Fields<&Slot::_specialSwitch>();
    d.Methods<&Slot::OnClaimNormal, &Slot::OnClaimPremium>();
}

void SeasonPassTierSlot::Setup(Tier tier) {
    _tier = std::move(tier);
    State state = CurrentState();
    // Tiers are compared by pointer, so a reloaded tier is drawn again even if its values are the
    // same. After `OnDisable`, `_shown` is empty and never equal.
    if (_shown == state) return;
    _shown = std::move(state);
    engine::Button::SetDecision(Owner(), {_tier->no});

    const ItemConfigs normal = _tier->GetRewards(false);
    const ItemConfigs premium = _tier->GetRewards(true);
    _required->SetText(_tier->points);
    // Without rewards of a kind, its claim switch stays at 0 whatever the claim check says.
    _claimNormalSwitch->SetState(CanRewardBeClaimed(false) && !normal.empty());
    _claimPremiumSwitch->SetState(CanRewardBeClaimed(true) && !premium.empty());
    _lockSwitch->SetState(_shown->isLocked);
    _reachedSwitch->SetState(_shown->isReached);
    if (_specialSwitch) _specialSwitch->SetState(_tier->IsSpecial());
    SetupRewards(_normalRewards, normal, _shown->isNormalTaken);
    SetupRewards(_premiumRewards, premium, _shown->isPremiumTaken);
}

void SeasonPassTierSlot::SetupProgressBar(std::int32_t previousTierPoints, std::int32_t nextTierPoints,
                                          std::int32_t points) {
    const std::int32_t own = _tier->points;
    // For tiers at 100, 200 and 400, the middle one's section runs from 150 to 300, so 180 points
    // fill a fifth of it. A previous value of 0 or less counts as 0.
    const std::int32_t lower = previousTierPoints > 0 ? (previousTierPoints + own) / 2 : own / 2;
    const std::int32_t upper = (nextTierPoints + own) / 2;
    // The last tier has nothing after it, so `upper` equals its own points and the bar fills at
    // most half of the background. With tiers at 200 and 400, the section runs from 300 to 400,
    // and 400 points fill exactly that half.
    const bool isLast = nextTierPoints == own;
    FillBar(*_progressBarBackground, *_progressBarForeground, lower, upper, points, isLast ? 0.5f : 1);
}

bool SeasonPassTierSlot::CanRewardBeClaimed(bool premium) const {
    const auto* const pass = MySeasonPass();
    return pass && pass->IsClaimable(*_tier, premium);
}

void SeasonPassTierSlot::OnClaimNormal() {
    if (CanRewardBeClaimed(false)) Claim(false);
}

void SeasonPassTierSlot::OnClaimPremium() {
    if (!CanRewardBeClaimed(true)) return;
    // Checked after the claim check, so the pass is only offered for a tier whose premium reward
    // could be claimed.
    if (!HasPremiumPass()) return PanelsManager::Show(PanelType::SeasonPassBuyPanel);
    Claim(true);
}

auto SeasonPassTierSlot::CurrentState() const -> State {
    const auto* const pass = MySeasonPass();
    // While nothing is known of the pass, all flags are false, so the tier shows neither as
    // reached nor as locked.
    return {
        .tier = _tier,
        .isReached = pass && pass->points && pass->points->Value() >= _tier->points,
        .isLocked = pass && !HasPremiumPass(),
        .isNormalTaken = pass && pass->IsTaken(_tier->no, false),
        .isPremiumTaken = pass && pass->IsTaken(_tier->no, true),
        .nextLevel = GameServices::Data(&game::model::Root::player, &game::model::Player::xpForNextLevel)};
}

void SeasonPassTierSlot::Claim(bool premium) {
    // The number is copied now, because the slot may show another tier by the time the player
    // confirms.
    const auto claim = [this, no = _tier->no, premium] { ClaimNow(no, premium); };
    const bool isFirstVariant = GameServices::GameName() == GameServices::GameCodeName::Tarnwick;
    if (!isFirstVariant || !HasAttackPoints(_tier->GetRewards(premium))) return claim();
    PanelsManager::Show(PanelType::UseAttackPointsPanel,
                        UseAttackPointsPanelConfig{framework::Bind(this, claim)});
}

void SeasonPassTierSlot::ClaimNow(std::int32_t no, bool premium) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto& slots = premium ? _premiumRewards : _normalRewards;
    // The rewards fly from the first slot, so the list needs at least one.
    const engine::Vec2 start = engine::View::Main().ToScreen(slots.front()->Owner().WorldPosition());
    // If the slot is no longer on screen, the counters change without an animation.
    const auto onClaimed = [this, flyIn = HeldValues::FlyInIfGiven(start)](bool success) {
        flyIn(success && Owner().IsActive());
    };
    // The number for the kind that isn't claimed is 0: for tier 7, a premium claim passes 0 and 7,
    // a normal one 7 and 0.
    game->seasonActions.ClaimSeasonPassRewards(premium ? 0 : no, premium ? no : 0,
                                               framework::Bind(this, onClaimed));
    // Doesn't wait for the callback. If the player's data hasn't changed yet, the snapshots are
    // equal and this returns early.
    Setup(_tier);
    for (const auto& reward : slots)
        if (reward) reward->GetExtension<ItemAnimatorExtension>()->PlayCollected();
}

}  // namespace client
