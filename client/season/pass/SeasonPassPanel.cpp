/*
 * Shows the tiers of the season pass with the player's progress, and a separate slot for a special
 * tier further down the list. `Setup` loads `_tiers` and builds one slot for each, so an index in
 * `_tiers` is also the index of its slot; scrolling and the special tier rely on this.
 * `_specialTier` holds the tier in the separate slot, which a click on it glides to. Opening the
 * panel also stores what the player has seen, and requests the player ranking.
 */
#include "client/season/pass/SeasonPassPanel.h"

#include <algorithm>
#include <cctype>

#include "client/core/PanelsManager.h"
#include "client/core/SeasonLookup.h"
#include "client/core/TranslateOr.h"
#include "client/rewards/FindSkin.h"
#include "client/season/pass/SeasonPassBar.h"
#include "client/season/pass/SeasonPassTierSlot.h"
#include "game/actions/Gameplay.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "game/model/Skins.h"
#include "game/rules/PlayerSeasonPass.h"

namespace client {

using game::model::ItemConfig;
using game::model::SeasonPassTier;

namespace {

/// Returns the premium reward that represents a tier: its first skin, or otherwise its first reward. Null if
/// there is none.
std::shared_ptr<ItemConfig> MainReward(const SeasonPassTier& tier) {
    const auto rewards = tier.GetRewards(true);
    const auto skin =
        std::ranges::find_if(rewards, [](const auto& item) { return SkinIdOf(item.get()) != 0; });
    // Skins go first wherever they stand in the list: with gems, energy and a skin, the skin is
    // returned.
    if (skin != rewards.end()) return *skin;
    return rewards.empty() ? nullptr : rewards.front();
}

// Returns the translation key for a kind of reward, or an empty string if there is none. Null is
// allowed, as `dynamic_cast` then gives null for each type.
std::string TagOf(const ItemConfig* reward) {
    if (dynamic_cast<const game::model::SkinItemConfig*>(reward)) {
        const auto skin = FindSkin(reward);
        // A skin that isn't found has no quality or group to build a key from.
        if (!skin) return {};
        std::string tag = "T_" + std::string(skin->GetFormattedQuality()) + "_" +
                          std::string(engine::EnumName(ValueOf(skin->group)));
        // The keys are in capitals: a quality "Epic" and a group "Elf" would give "T_EPIC_ELF".
        // The parameter is an `unsigned char` because `std::toupper` is undefined for negative
        // values.
        std::ranges::transform(tag, tag.begin(), [](unsigned char c) { return std::toupper(c); });
        return tag;
    }
    if (dynamic_cast<const game::model::EnergyItemConfig*>(reward)) return "T_SEASON_PASS_ENERGY";
    if (dynamic_cast<const game::model::GemItemConfig*>(reward)) return "T_SEASON_PASS_GEMS";
    if (dynamic_cast<const game::model::XpItemConfig*>(reward)) return "T_SEASON_PASS_XP";
    return {};
}

}  // namespace

void SeasonPassPanel::Describe(engine::Descriptor<SeasonPassPanel>& d) {
    using Panel = SeasonPassPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_slots, &Panel::_points, &Panel::_havePremiumPassSwitch,
                     &Panel::_progressBarBackground, &Panel::_progressBarForeground, &Panel::_tabs,
                     &Panel::_waiting, &Panel::_specialTierLabel, &Panel::_specialTierReward,
                     &Panel::_specialTierSwitch>();
    d.Methods<&Panel::RequestRefreshedData, &Panel::OnScrollValueChanged, &Panel::OnSpecialTierClick,
              &Panel::OnClickBuyPass>();
}

void SeasonPassPanel::RequestRefreshedData() {
    const auto* const ranking = GameServices::Data(&game::model::Root::playersSeasonRanking);
    if (auto* const game = GameServices::Gameplay())
        game->seasonActions.GetPlayersSeasonRanking(
            _waiting->Until({}, ranking && !ranking->Value().empty()));
}

void SeasonPassPanel::OnSpecialTierClick() {
    // Without a special tier this searches for null, finds nothing, and the click is ignored.
    const auto tier = std::ranges::find(_tiers, _specialTier);
    if (tier != _tiers.end()) _slots->GlideTo(static_cast<int>(tier - _tiers.begin()));
}

void SeasonPassPanel::OnClickBuyPass() {
    // Without any season pass data it isn't certain that the player lacks the premium pass, so
    // nothing is offered.
    if (MySeasonPass() && !HasPremiumPass()) PanelsManager::Show(PanelType::SeasonPassBuyPanel);
}

std::string SeasonPassPanel::GetRewardInfo(const ItemConfig* reward) {
    return TranslateOr(TagOf(reward), "");
}

void SeasonPassPanel::OnEnable() {
    Listen(this);
    // `Setup` has to come before `ScrollToPlayer`, which looks up its tier in `_tiers` and scrolls
    // to a slot that must exist by then.
    Setup();
    MarkAsSeen();
    RequestRefreshedData();
    _tabs->SetState(0);
    ScrollToPlayer();
}

void SeasonPassPanel::OnDisable() {
    StopListening(this);
}

void SeasonPassPanel::Setup() {
    const auto* const all = GameServices::Data(&game::model::Root::staticSeasonPass);
    _tiers = all ? all->Get(CurrentSeason()) : game::model::StaticSeasonPass::Tiers();
    const auto showTier = [this](SeasonPassTierSlot& slot, int index) {
        const auto i = static_cast<std::size_t>(index);
        // The last tier has no successor and uses itself. The subtraction can't wrap around, as
        // this runs only for an existing tier.
        const std::size_t next = std::min(i + 1, _tiers.size() - 1);
        slot.Setup(_tiers[i]);
        // Each bar is given the points of the tiers before and after its own. With tiers at 100,
        // 200 and 300 points, the slots get 0 to 200, 100 to 300 and 200 to 300.
        slot.SetupProgressBar(i > 0 ? _tiers[i - 1]->points : 0, _tiers[next]->points, MySeasonPoints());
    };
    _slots->RebuildSlots<SeasonPassTierSlot>(static_cast<int>(_tiers.size()), showTier);
    UpdateProgress();
    // This asks the slots what is below the view, so they must have been rebuilt for the new
    // tiers.
    UpdateSpecialTierSlot();
    // Do this even if the special tier is still the same, as its text may now be in another language.
    ShowSpecialTier();
}

void SeasonPassPanel::UpdateProgress() const {
    const std::int32_t points = MySeasonPoints();
    _points->SetText(points);
    _havePremiumPassSwitch->SetState(HasPremiumPass());
    // This bar covers the way to half of the first tier's points. If that tier needs 100, the bar
    // is half full at 25 points and full from 50. Without tiers the end is 0, which `FillBar` can
    // handle.
    const std::int32_t end = _tiers.empty() ? 0 : _tiers.front()->points / 2;
    FillBar(*_progressBarBackground, *_progressBarForeground, 0, end, points);
}

void SeasonPassPanel::MarkAsSeen() const {
    auto* const localData = GameServices::LocalData();
    auto* const game = GameServices::Gameplay();
    // Store both values or neither, so that the time and the tier describe the same visit.
    if (!localData || !game) return;
    localData->seasonPassPanelSeenTs.Set(GameServices::GetCurrentTimestamp());
    const auto last = game->PlayerSeasonPass().GetLastToClaim(false);
    // 0 is stored if there is no such tier.
    localData->seasonPassLastReachedMilestoneNo.Set(last ? last->no : 0);
}

void SeasonPassPanel::ScrollToPlayer() {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    // A reward that waits to be claimed comes first, and only without one does the list go to the
    // next tier to reach.
    auto tier = game->PlayerSeasonPass().GetFirstToClaim(true);
    if (!tier) tier = game->PlayerSeasonPass().GetFirstToReach();
    // Shared pointers are compared by address, so this finds a tier only if the rules return the
    // same objects that `_tiers` holds. Null or a tier from elsewhere leaves the list where it is.
    const auto place = std::ranges::find(_tiers, tier);
    if (place != _tiers.end()) _slots->ScrollTo(static_cast<int>(place - _tiers.begin()));
}

void SeasonPassPanel::UpdateSpecialTierSlot() {
    const auto* const pass = MySeasonPass();
    // Looks for a special tier whose premium reward isn't taken and whose slot is below the
    // visible part. The parameter must stay a reference: the index comes from the address of the
    // element inside `_tiers`, and a copy would have another address.
    const auto isAhead = [&](const auto& tier) {
        return tier->IsSpecial() && pass && !pass->IsTaken(tier->no, true) &&
               _slots->IsBelowView(static_cast<int>(&tier - _tiers.data()));
    };
    const auto ahead = std::ranges::find_if(_tiers, isAhead);
    const auto tier = ahead == _tiers.end() ? nullptr : *ahead;
    // `std::exchange` stores the new tier and returns the old one, so the slot is redrawn only if
    // the tier has changed.
    if (std::exchange(_specialTier, tier) != tier) ShowSpecialTier();
}

void SeasonPassPanel::ShowSpecialTier() const {
    _specialTierSwitch->SetState(_specialTier != nullptr);
    // The reward and the label keep their former content here, and only the switch tells that
    // there is no tier.
    if (!_specialTier) return;
    // This may be null for a tier without premium rewards. `GetRewardInfo` then falls back to an
    // empty text.
    const auto reward = MainReward(*_specialTier);
    _specialTierReward->Setup(reward.get());
    _specialTierLabel->SetText(_specialTier->points, GetRewardInfo(reward.get()));
}

}  // namespace client
