#include "client/season/pass/SeasonPassRewardsPopup.h"

#include "client/core/GameServices.h"
#include "client/core/HeldValues.h"
#include "engine/render/View.h"
#include "game/actions/Gameplay.h"
#include "game/model/Gift.h"

namespace client {

using game::model::ItemConfigs;

namespace {

std::string Translate(const std::string& tag) {
    auto* const texts = GameServices::Localization();
    return texts ? texts->Translate(tag) : tag;
}

template <class TItem>
void AddSum(const ItemConfigs& items, ItemConfigs& joined) {
    std::shared_ptr<game::model::ItemConfig> sum;
    for (const auto& item : items)
        if (dynamic_cast<const TItem*>(item.get())) sum = sum ? sum->Add(item.get()) : item;
    if (sum) joined.push_back(std::move(sum));
}

}  // namespace

void SeasonPassRewardsPopup::Describe(engine::Descriptor<SeasonPassRewardsPopup>& d) {
    using Popup = SeasonPassRewardsPopup;
    d.Base<GamePanel>();
    d.RequiredFields<&Popup::_rewards, &Popup::_label, &Popup::_description>();
    d.Methods<&Popup::Claim>();
}

void SeasonPassRewardsPopup::Claim() {
    const auto onCollected = [start = engine::View::Main().ToScreen({})] {
        HeldValues::FlyIn({PlayerValue::Energy, PlayerValue::Xp, PlayerValue::Gems}, start);
    };
    auto* const game = GameServices::Gameplay();
    for (const auto& gift : std::exchange(_gifts, {}))
        if (game && gift) game->guildActions.CollectGift(gift->id, onCollected);
    ForceClose();
    TellClosed();
}

ItemConfigs SeasonPassRewardsPopup::JoinItemConfigs(const ItemConfigs& items) {
    ItemConfigs joined;
    std::ranges::copy_if(items, std::back_inserter(joined), [](const auto& item) {
        return dynamic_cast<const game::model::SkinItemConfig*>(item.get()) != nullptr;
    });
    AddSum<game::model::GemItemConfig>(items, joined);
    AddSum<game::model::EnergyItemConfig>(items, joined);
    AddSum<game::model::XpItemConfig>(items, joined);
    return joined;
}

void SeasonPassRewardsPopup::Setup(const SeasonPassRewardsPopupConfig& config) {
    HomePopup::Setup(config);
    _label->SetText(Translate(config.labelTag));
    _description->SetText(Translate(config.descriptionTag));
    _gifts = config.gifts;
    ItemConfigs items;
    for (const auto& gift : _gifts)
        if (gift) std::ranges::copy(gift->GetRewardItems(), std::back_inserter(items));
    _rewards->Setup(JoinItemConfigs(items));
}

}  // namespace client
