/*
 * Shows the report of a battle and lets the player collect its rewards. The panel keeps only the
 * gift's id and looks the gift up whenever it needs it, because the gift can vanish while the
 * panel is open. `Setup` passes the gift, or null, to the parts that draw it. `Claim` sends the
 * request and closes the panel once the rewards are known to be collected.
 */
#include "client/battle/preview/BattleSummaryPanel.h"

#include "client/battle/preview/BattleTimes.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/HeldValues.h"
#include "client/core/PeopleLookup.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

using game::model::Gift;
using game::model::GiftType;
using game::model::Root;

namespace {

template <class TItem, class TConfig>
void ShowItem(TItem& item, const TConfig& config) {
    // `config` may be a temporary that ends with the caller's statement, so an item must not keep
    // this pointer for later use.
    item.Setup(&config);
    item.Owner().SetActive(true);
}

}  // namespace

void BattleSummaryDetails::Describe(engine::Descriptor<BattleSummaryDetails>& d) {
    d.RequiredFields<&BattleSummaryDetails::_rewards>();
}

void BattleSummaryDetails::Setup(const Gift* gift) {
    const auto rewards =
        gift && gift->details ? gift->details->GetAllOrDefaults() : game::model::GiftDetails::Rewards();
    // Every entry gets a row, even one that earned nothing. The row's index also serves as `way`,
    // so the order of the entries decides the pictures.
    _rewards->RebuildSlots<BattleRewards>(
        static_cast<int>(rewards.size()),
        [&rewards](BattleRewards& row, int way) { row.Setup(*rewards[static_cast<std::size_t>(way)], way); });
}

void BattleSummaryPanel::Describe(engine::Descriptor<BattleSummaryPanel>& d) {
    using Panel = BattleSummaryPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_info, &Panel::_details, &Panel::_skirmishNumber, &Panel::_guildBanner1,
                     &Panel::_guildBanner2, &Panel::_guildName1, &Panel::_guildName2, &Panel::_score1,
                     &Panel::_score2, &Panel::_isWinSwitch, &Panel::_xpItem, &Panel::_energyItem,
                     &Panel::_gemItem, &Panel::_seasonPointsItem, &Panel::_seasonPointsAmount,
                     &Panel::_tooltipSwitch, &Panel::_closeTooltipButtonSwitch>();
    d.Methods<&Panel::Claim, &Panel::ShowTooltip, &Panel::CloseTooltip>();
}

void BattleSummaryPanel::Claim() {
    auto* const game = GameServices::Gameplay();
    if (_giftId <= 0 || !game) return;
    // The report is already gone, so there is nothing to request.
    if (!FindReport()) return Close();
    const engine::Vec2 start = engine::View::Main().ToScreen(Owner().WorldPosition());
    // `id` is a copy because `Setup` may change `_giftId` before the answer arrives. If report 7
    // was claimed and report 8 is open by then, the rewards of 7 still reach `flyIn`, but the
    // panel stays.
    const auto finish = [this, id = _giftId, flyIn = HeldValues::FlyInIfGiven(start)](bool success) {
        flyIn(success);
        // Don't close the next report, which the player may be reading by now.
        if (success && id == _giftId) Close();
    };
    const auto look = [this, finish](bool success) {
        // Having fetched the gifts isn't enough: the claim counts as successful only if the panel
        // is still active and the report is missing from them. Otherwise `finish` gets false and
        // the panel stays open.
        finish(success && Owner().IsActive() && !FindReport());
    };
    // Called after the next login if the request was lost. The login's response may not contain the gifts, so
    // request them to see whether the report has been collected.
    const auto onLost = [game, look = framework::Bind(this, look)] { game->guildActions.GetGifts(look); };
    game->guildActions.CollectGift(_giftId,
                                   game->Await(framework::Bind(this, finish), framework::Bind(this, onLost)));
}

void BattleSummaryPanel::Setup(const BattleSummaryPanelConfig& config) {
    // Must come first, since `FindReport` searches for this id.
    _giftId = config.giftId;
    // The shared pointer keeps the gift alive while the raw pointer is passed around below.
    const auto gift = FindReport();
    _info->Setup(gift.get());
    _details->Setup(gift.get());
    _skirmishNumber->SetText(gift ? ValueOf(gift->seasonDay) : 0, DaysOfSeason());
    ShowOutcome(gift.get());
    ShowRewards(gift.get());
    CloseTooltip();
}

std::shared_ptr<const Gift> BattleSummaryPanel::FindReport() const {
    const auto* const gifts = GameServices::Data(&Root::gifts);
    return gifts ? gifts->Get(_giftId) : nullptr;
}

void BattleSummaryPanel::ShowOutcome(const Gift* gift) const {
    const std::int64_t mine = MyGuildId();
    const std::int64_t guild1 = gift ? gift->GetGuild1(mine) : 0;
    const std::int64_t guild2 = gift ? gift->GetGuild2(mine) : 0;
    const std::int64_t score1 = gift ? gift->GetScore1(mine) : 0;
    const std::int64_t score2 = gift ? gift->GetScore2(mine) : 0;
    _guildBanner1->Setup(guild1);
    _guildBanner2->Setup(guild2);
    _guildName1->SetText(GuildNameOf(guild1));
    _guildName2->SetText(GuildNameOf(guild2));
    _score1->SetText(score1);
    _score2->SetText(score2);
    // Equal scores give state 0, just like a defeat.
    _isWinSwitch->SetState(score1 > score2);
}

void BattleSummaryPanel::ShowRewards(const Gift* gift) const {
    // Hides everything first, because `ShowReward` only ever turns items on and the previous
    // report may have shown others.
    _gemItem->Owner().SetActive(false);
    _xpItem->Owner().SetActive(false);
    _energyItem->Owner().SetActive(false);
    _seasonPointsItem->SetState(0);
    if (!gift) return;
    // A gift has up to three rewards. If two had the same type, the later would set up the same
    // item again; the amounts aren't added.
    ShowReward(ValueOf(gift->type), ValueOf(gift->amount));
    ShowReward(ValueOf(gift->type2), ValueOf(gift->amount2));
    ShowReward(ValueOf(gift->type3), ValueOf(gift->amount3));
}

void BattleSummaryPanel::ShowReward(GiftType type, std::int64_t amount) const {
    // Must precede the cast: as an unsigned number, -1 would become 18446744073709551615. It also
    // leaves out rewards that aren't used.
    if (amount <= 0) return;
    const auto count = static_cast<std::uint64_t>(amount);
    if (type == GiftType::Xp) ShowItem(*_xpItem, game::model::XpItemConfig(count));
    if (type == GiftType::Energy) ShowItem(*_energyItem, game::model::EnergyItemConfig(count));
    if (type == GiftType::Gems) ShowItem(*_gemItem, game::model::GemItemConfig(count));
    if (type != GiftType::SeasonPassPoints) return;
    _seasonPointsItem->SetState(1);
    _seasonPointsAmount->SetText(amount);
}

void BattleSummaryPanel::SwitchTooltip(bool isShown) const {
    // Both switches change together, so the button that closes the tooltip follows the tooltip's
    // state.
    _tooltipSwitch->SetState(isShown);
    _closeTooltipButtonSwitch->SetState(isShown);
}

}  // namespace client
