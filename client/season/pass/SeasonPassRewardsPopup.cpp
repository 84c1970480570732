/*
 * Turns a list of gifts into one popup. `Setup` collects the ids of the gifts and joins their
 * items into one sorted list for the grid. `Claim` later collects the gifts by the stored ids and
 * closes the popup, so it has nothing to collect before `Setup` has run.
 */
#include "client/season/pass/SeasonPassRewardsPopup.h"

#include "client/core/GameServices.h"
#include "client/core/HeldValues.h"
#include "client/core/TranslateOr.h"
#include "client/rewards/RewardSlots.h"
#include "engine/render/View.h"
#include "game/actions/Gameplay.h"
#include "game/model/Gift.h"

namespace client {

using game::model::ItemConfigs;

namespace {

/// Returns the items of the given types, sorted in the order of these types.
template <class... TItems>
ItemConfigs Choose(const ItemConfigs& items) {
    ItemConfigs chosen;
    // Goes through all items once per type, so the template arguments set the order, and items of
    // one type keep theirs: gem, skin A, skin B becomes skin A, skin B, gem.
    const auto add = [&]<class TItem>(std::type_identity<TItem>) {
        for (const auto& item : items)
            if (dynamic_cast<const TItem*>(item.get())) chosen.push_back(item);
    };
    (add(std::type_identity<TItems>()), ...);
    return chosen;
}

}  // namespace

void SeasonPassRewardsPopup::Describe(engine::Descriptor<SeasonPassRewardsPopup>& d) {
    using Popup = SeasonPassRewardsPopup;
    d.Base<GamePanel>();
    d.RequiredFields<&Popup::_rewards, &Popup::_label, &Popup::_description>();
    d.Methods<&Popup::Claim>();
}

void SeasonPassRewardsPopup::Claim() {
    const auto flyIn = HeldValues::FlyInIfGiven(engine::View::Main().ToScreen({}));
    auto* const game = GameServices::Gameplay();
    // The list is emptied before the first gift is collected, so a second call finds no ids and
    // collects nothing twice.
    for (const std::int64_t id : std::exchange(_giftIds, {}))
        if (game) game->guildActions.CollectGift(id, flyIn);
    ForceCloseAndNotify();
}

ItemConfigs SeasonPassRewardsPopup::JoinItemConfigs(const ItemConfigs& items) {
    using namespace game::model;
    return Choose<SkinItemConfig, GemItemConfig, EnergyItemConfig, XpItemConfig>(SumRewards(items));
}

void SeasonPassRewardsPopup::Setup(const SeasonPassRewardsPopupConfig& config) {
    HomePopup::Setup(config);
    _label->SetText(TranslateOr(config.labelTag, config.labelTag));
    _description->SetText(TranslateOr(config.descriptionTag, config.descriptionTag));
    // Otherwise a popup that is set up again would also claim the gifts of the previous config.
    _giftIds.clear();
    ItemConfigs items;
    for (const auto& gift : config.gifts) {
        if (!gift) continue;
        _giftIds.push_back(gift->id);
        std::ranges::copy(gift->GetRewardItems(), std::back_inserter(items));
    }
    _rewards->Setup(JoinItemConfigs(items));
}

}  // namespace client
