/*
 * Collects the attack points that the player can claim from gifts and from season pass tiers, and
 * turns a click on an entry into the matching claim. `Setup` stores two flags, closes the list and
 * calls `Refresh`, which rebuilds both groups of slots and derives the button and the list's
 * length from their total. Each slot keeps a closure in `_onUse` that is set together with its
 * contents, so `OnClickUse` needn't know where the points come from.
 */
#include "client/battle/line/AttackPointsTooltip.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/SeasonLookup.h"
#include "engine/canvas/Button.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"
#include "game/model/SeasonPass.h"

namespace client {
namespace {

using game::model::AttackPointsItemConfig;
using game::model::GiftType;
using game::model::Root;
using game::model::SeasonPassTier;

// The flag is stored next to the tier because one tier can give two entries, one for its free
// reward and one for its premium reward.
struct PassReward {
    std::shared_ptr<SeasonPassTier> tier;
    bool isPremium;
};

/// Returns the attack points among the tier's free or premium rewards, or null if there are none.
std::shared_ptr<const AttackPointsItemConfig> FindAttackPoints(const SeasonPassTier& tier, bool premium) {
    // The first match wins, so a second attack points item in the same tier wouldn't add to the
    // amount shown.
    for (const auto& item : tier.GetRewards(premium))
        if (auto points = std::dynamic_pointer_cast<const AttackPointsItemConfig>(item)) return points;
    return nullptr;
}

// Goes through the current season's tiers and checks the free reward before the premium one, so a
// tier with both gives two neighbouring entries. The result is empty while the static tiers or the
// player's pass are missing.
std::vector<PassReward> FindPassRewards() {
    const auto* const allTiers = GameServices::Data(&Root::staticSeasonPass);
    const auto* const pass = MySeasonPass();
    std::vector<PassReward> rewards;
    if (!allTiers || !pass) return rewards;
    for (const auto& tier : allTiers->Get(CurrentSeason()))
        for (const bool isPremium : {false, true})
            if (pass->IsClaimable(*tier, isPremium) && FindAttackPoints(*tier, isPremium))
                rewards.push_back({tier, isPremium});
    return rewards;
}

// A premium reward without the premium pass opens the purchase panel instead. Otherwise
// `IsClaimable` is checked again, because the state may have changed since the entry was built.
void Claim(const SeasonPassTier& tier, bool premium) {
    if (premium && !HasPremiumPass()) return PanelsManager::Show(PanelType::SeasonPassBuyPanel);
    const auto* const pass = MySeasonPass();
    if (!pass || !pass->IsClaimable(tier, premium)) return;
    // The tier number goes into one argument and 0 into the other: tier 7 is claimed with (7, 0)
    // if free and with (0, 7) if premium.
    if (auto* const game = GameServices::Gameplay())
        game->seasonActions.ClaimSeasonPassRewards(premium ? 0 : tier.no, premium ? tier.no : 0);
}

}  // namespace

void AttackPointsSlot::Describe(engine::Descriptor<AttackPointsSlot>& d) {
    d.RequiredFields<&AttackPointsSlot::_reward, &AttackPointsSlot::_seasonPassRewardSwitch,
                     &AttackPointsSlot::_isLocked, &AttackPointsSlot::_tutorialTag>();
    d.Methods<&AttackPointsSlot::OnClickUse>();
}

void AttackPointsSlot::Setup(const game::model::Gift& gift) {
    _seasonPassRewardSwitch->SetState(false);
    _isLocked->SetState(false);
    const std::pair<GiftType, std::int64_t> amounts[] = {{ValueOf(gift.type), ValueOf(gift.amount)},
                                                         {ValueOf(gift.type2), ValueOf(gift.amount2)},
                                                         {ValueOf(gift.type3), ValueOf(gift.amount3)}};
    // Only the first pair with attack points is shown. If the second is `Score` and the third
    // `SuperScore`, the entry shows `amount2`. Without a match `_reward` would stay as it was, so
    // `ShowGifts` filters the gifts first.
    for (const auto& [type, amount] : amounts) {
        if (type != GiftType::Score && type != GiftType::SuperScore) continue;
        _reward->Setup(type, amount);
        break;
    }
    _tutorialTag->SetupTag("_" + std::to_string(gift.id));
    engine::Button::SetDecision(Owner(), {gift.id});
    // Captures the id alone, because the gift is passed by reference and needn't outlive this
    // call.
    _onUse = [id = gift.id] {
        if (auto* const game = GameServices::Gameplay()) game->guildActions.CollectGift(id);
    };
}

void AttackPointsSlot::Setup(const std::shared_ptr<SeasonPassTier>& tier, bool premium) {
    _seasonPassRewardSwitch->SetState(true);
    engine::Button::SetDecision(Owner(), {tier->no, premium});
    // A locked entry still gets its `_onUse`, through which `Claim` offers the premium pass.
    _isLocked->SetState(premium && !HasPremiumPass());
    const auto points = FindAttackPoints(*tier, premium);
    _reward->Setup(premium ? GiftType::SuperScore : GiftType::Score,
                   points ? static_cast<std::int64_t>(points->amount) : 0);
    // The closure shares ownership of the tier, so it stays valid until the click even if the
    // season data is replaced.
    _onUse = [tier, premium] { Claim(*tier, premium); };
}

void AttackPointsSlot::OnClickUse() {
    // Copied in case the call rebuilds the list, which would replace `_onUse`.
    if (const auto use = _onUse) use();
}

void AttackPointsTooltip::Describe(engine::Descriptor<AttackPointsTooltip>& d) {
    using Tooltip = AttackPointsTooltip;
    d.RequiredFields<&Tooltip::_buttonSwitch, &Tooltip::_attackPointsContentSwitch, &Tooltip::_length,
                     &Tooltip::_gifts, &Tooltip::_seasonPass>();
    d.Methods<&Tooltip::UseAttackPoints>();
}

void AttackPointsTooltip::Setup(bool theClosestBattle, bool myLine) {
    _theClosestBattle = theClosestBattle;
    _myLine = myLine;
    _attackPointsContentSwitch->SetState(0);
    Refresh();
}

void AttackPointsTooltip::UseAttackPoints() {
    // The comparison gives 1 for state 0, and 0 for state 1 or above, so each call toggles the
    // list.
    _attackPointsContentSwitch->SetState(_attackPointsContentSwitch->State() < 1);
}

void AttackPointsTooltip::Refresh() {
    // The flags change only in `Setup`, which has already closed the list, so hiding the button is
    // enough here.
    if (!_myLine || !_theClosestBattle) return _buttonSwitch->SetState(false);
    // Both calls run even if the first finds nothing, because each also rebuilds its own slots and
    // so removes outdated entries.
    const int sources = ShowGifts() + ShowSeasonPass();
    _buttonSwitch->SetState(sources > 0);
    // For example, 2 gifts and 2 pass rewards make 4 sources, which select state 3.
    _length->SetState(std::min(sources, 3));
    // The button that closes the list is hidden now, so close it here.
    if (sources == 0) _attackPointsContentSwitch->SetState(0);
}

int AttackPointsTooltip::ShowGifts() {
    const auto* const gifts = GameServices::Data(&Root::gifts);
    game::model::Gifts::List sources;
    if (gifts) sources = gifts->GetGifts();
    // Filters the local list. If there is no gift data it is empty, and the rebuild below leaves
    // no gift entries.
    std::erase_if(sources, [](const auto& gift) { return !gift->HasAttackPoints(); });
    _gifts->RebuildSlots<AttackPointsSlot>(
        sources, [](AttackPointsSlot& slot, const auto& gift) { slot.Setup(*gift); });
    return static_cast<int>(sources.size());
}

int AttackPointsTooltip::ShowSeasonPass() {
    const std::vector<PassReward> sources = FindPassRewards();
    _seasonPass->RebuildSlots<AttackPointsSlot>(
        sources,
        [](AttackPointsSlot& slot, const PassReward& source) { slot.Setup(source.tier, source.isPremium); });
    return static_cast<int>(sources.size());
}

}  // namespace client
