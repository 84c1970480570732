#include "client/events/BossEventRewardPanel.h"

#include "client/core/GameServices.h"
#include "client/rewards/ItemSlot.h"
#include "game/actions/Gameplay.h"
#include "game/model/Gift.h"

namespace client {

void BossEventRewardPanel::Describe(engine::Descriptor<BossEventRewardPanel>& d) {
    using Panel = BossEventRewardPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_myHero, &Panel::_rank, &Panel::_score, &Panel::_rewards>();
    d.Fields<&Panel::_emotion>();
    d.Methods<&Panel::Claim>();
}

void BossEventRewardPanel::Claim() {
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.CollectGift(_gift ? _gift->id : 0, {});
    ForceClose();
    TellClosed();
}

void BossEventRewardPanel::Setup(const BossEventRewardPanelConfig& config) {
    _gift = config.gift;
    HomePopup::Setup(config);
    _rank->SetText(_gift && _gift->rank ? std::optional(_gift->rank->Value()) : std::nullopt);
    _score->SetText(_gift ? std::optional(_gift->score1) : std::nullopt);
    const game::model::ItemConfigs rewards = _gift ? _gift->GetRewardItems() : game::model::ItemConfigs();
    const auto setup = [&](ItemSlot& slot, int i) { slot.Setup(rewards[static_cast<std::size_t>(i)].get()); };
    _rewards->RebuildSlots<ItemSlot>(static_cast<int>(rewards.size()), setup);
}

void BossEventRewardPanel::OnEnable() {
    _myHero->SetupEmotion(_emotion);
}

}  // namespace client
