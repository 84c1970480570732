/*
 * Fills one row for a way to earn rewards, with a slot for each amount the player got from it.
 * `BattleRewards::Setup` collects the amounts, drops those that are zero or less, and lets every
 * slot it builds show one of them through `BattleReward::Setup`.
 */
#include "client/battle/preview/BattleRewards.h"

#include "client/core/GameServices.h"

namespace client {
namespace {

std::string TranslateIfAny(std::string_view tag) {
    auto* const localization = GameServices::Localization();
    return tag.empty() || !localization ? "" : localization->Translate(tag);
}

}  // namespace

void BattleReward::Describe(engine::Descriptor<BattleReward>& d) {
    d.RequiredFields<&BattleReward::_switch, &BattleReward::_amount>();
}

void BattleReward::Setup(std::int64_t amount, Kind kind) {
    // The enum's number is the switch's state, so the values of `Kind` must match the order of the
    // states.
    _switch->SetState(kind);
    _amount->SetText(amount);
}

void BattleRewards::Describe(engine::Descriptor<BattleRewards>& d) {
    d.RequiredFields<&BattleRewards::_name, &BattleRewards::_description, &BattleRewards::_rewards,
                     &BattleRewards::_hasRewardsSwitch, &BattleRewards::_waySwitch>();
}

void BattleRewards::Setup(const game::model::GiftDetailsReward& reward, int way) {
    using Kind = BattleReward::Kind;
    std::vector<std::pair<std::int64_t, Kind>> amounts = {{ValueOf(reward.xp), Kind::Experience},
                                                          {ValueOf(reward.energy), Kind::Energy},
                                                          {ValueOf(reward.seasonPoints), Kind::SeasonPoints}};
    // Xp 50, energy 0 and season points 5 leave two slots, in that order. If nothing is left, the
    // row stays but its switch gets state 0.
    std::erase_if(amounts, [](const auto& amount) { return amount.first <= 0; });
    _name->SetText(TranslateIfAny(reward.TypeTag()));
    _description->SetText(TranslateIfAny(reward.DescriptionTag()));
    // Tests the label's own text, so the text must be set first.
    _description->Owner().SetActive(!_description->Text().empty());
    _hasRewardsSwitch->SetState(!amounts.empty());
    _waySwitch->SetState(way);
    _rewards->RebuildSlots<BattleReward>(
        amounts, [](BattleReward& slot, const auto& amount) { slot.Setup(amount.first, amount.second); });
}

}  // namespace client
