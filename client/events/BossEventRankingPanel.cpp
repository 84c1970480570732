#include "client/events/BossEventRankingPanel.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/hud/EventThrottler.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEventActions.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void BossEventRankingPanel::Describe(engine::Descriptor<BossEventRankingPanel>& d) {
    using Panel = BossEventRankingPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_scroll, &Panel::_slots, &Panel::_timer, &Panel::_hasFighters, &Panel::_ownRow,
                     &Panel::_hasOwnRow, &Panel::_isOn>();
    d.Fields<&Panel::_rowHeight>();
    d.Methods<&Panel::EnterBattle, &Panel::OnScroll>();
}

void BossEventRankingPanel::OnEvent(const game::model::BattleLog&) {
    const auto refresh = [this] { Setup(); };
    EventThrottler::OncePerFrame<game::model::BattleLog>(framework::Bind(this, refresh), *this);
}

void BossEventRankingPanel::EnterBattle() {
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = _battleId});
}

void BossEventRankingPanel::Setup(const BossEventRankingPanelConfig& config) {
    _battleId = config.bossEventId;
    AskServer();
    _scroll->SetNormalizedPosition(1, 1);
    Setup();
}

void BossEventRankingPanel::OnEnable() {
    Listen(this);
}

void BossEventRankingPanel::OnDisable() {
    StopListening(this);
}

void BossEventRankingPanel::AskServer() const {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    if (_battleId > 0) game->battleActions.GetBattle(_battleId, false);
    game->playerActions.GetBossEventPlayersProfile(_battleId);
}

void BossEventRankingPanel::Setup() {
    const auto event = FindBattle(_battleId);
    const auto* const rules = event ? event->GetActions<game::model::BossEventActions>() : nullptr;
    _fighters.clear();
    if (rules) _fighters = rules->GetFighters(0, 0);
    ShowTimeLeft(event ? ValueOf(event->endTimestamp) : 0);
    _hasFighters->SetState(!_fighters.empty());
    engine::Node& content = *_scroll->Content();
    content.SetSizeDelta({content.SizeDelta().x, _rowHeight * static_cast<float>(_fighters.size())});
    ShowRows(true);
    ShowOwnRow();
}

void BossEventRankingPanel::ShowTimeLeft(std::int64_t end) {
    const bool isOn = GameServices::GetCurrentTimestamp() < end;
    _isOn->SetState(isOn);
    if (!isOn) return _timer->StopAndHideTimer();
    const auto showEnd = [this, end] { ShowTimeLeft(end); };
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end, framework::Bind(this, showEnd));
}

void BossEventRankingPanel::ShowOwnRow() {
    const std::int64_t id = GameServices::Data(&Root::player, &game::model::Player::id);
    const auto own =
        std::ranges::find(_fighters, id, [](const auto& fighter) { return ValueOf(fighter->id); });
    _hasOwnRow->SetState(own != _fighters.end());
    if (own != _fighters.end()) SetupRow(*_ownRow, static_cast<int>(own - _fighters.begin()));
}

void BossEventRankingPanel::ShowRows(bool refreshAll) {
    const float scrolled = std::max(0.0f, _scroll->Content()->AnchoredPosition().y);
    const int fighters = static_cast<int>(_fighters.size());
    const int rows = std::min(fighters, static_cast<int>(_scroll->Viewport().Size().y / _rowHeight) + 2);
    const int first = std::clamp(static_cast<int>(scrolled / _rowHeight), 0, fighters - rows);
    const auto show = [&](BossEventRankingSlot& row, int i) {
        // Each row jumps over all the others when it has left the view.
        const int index = first + (i - first % rows + rows) % rows;
        if (!refreshAll && row.Place() == index + 1) return;
        SetupRow(row, index);
        row.Owner().SetAnchoredPosition({0, -_rowHeight * static_cast<float>(index)});
    };
    _slots->RebuildSlots<BossEventRankingSlot>(rows, show);
}

void BossEventRankingPanel::SetupRow(BossEventRankingSlot& row, int index) {
    row.Setup(index + 1, _fighters[static_cast<std::size_t>(index)]);
}

}  // namespace client
