/*
 * Shows the guilds and scores of the battle behind a gift and opens the summary panel for that
 * gift.
 */
#include "client/home/BattleRewardSlot.h"

#include "client/core/BattlePreviewConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Gift.h"

namespace client {

void BattleRewardSlot::Describe(engine::Descriptor<BattleRewardSlot>& d) {
    using Slot = BattleRewardSlot;
    d.RequiredFields<&Slot::_scoreGuild1, &Slot::_scoreGuild2, &Slot::_guildBanner1, &Slot::_guildBanner2>();
    d.Methods<&Slot::Claim>();
}

void BattleRewardSlot::Setup(const game::model::Gift* gift) {
    const std::int64_t mine = MyGuildId();
    // Only the id is kept, so `Claim` doesn't need the gift to live on. Without a gift everything
    // becomes 0, which replaces what the slot showed before and makes `Claim` do nothing.
    _giftId = gift ? gift->id : 0;
    _guildBanner1->Setup(gift ? gift->GetGuild1(mine) : 0);
    _guildBanner2->Setup(gift ? gift->GetGuild2(mine) : 0);
    _scoreGuild1->SetText(gift ? gift->GetScore1(mine) : 0);
    _scoreGuild2->SetText(gift ? gift->GetScore2(mine) : 0);
}

void BattleRewardSlot::Claim() {
    if (_giftId > 0)
        PanelsManager::Show(PanelType::BattleSummary, BattleSummaryPanelConfig{.giftId = _giftId});
}

}  // namespace client
