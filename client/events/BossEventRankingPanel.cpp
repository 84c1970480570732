/*
 * Shows the full ranking of a boss event, the player's own row and the time left. Setup with a
 * config requests the battle and the profiles, then draws what is already known. Each change of
 * the battle log draws it all again through Setup without arguments. `_fighters` is the shared
 * state: the rows, the own row and the record of requested profiles are all taken from it.
 */
#include "client/events/BossEventRankingPanel.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/hud/EventThrottler.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/BossEventActions.h"

namespace client {

void BossEventRankingPanel::Describe(engine::Descriptor<BossEventRankingPanel>& d) {
    using Panel = BossEventRankingPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_scroll, &Panel::_slots, &Panel::_timer, &Panel::_hasFighters, &Panel::_ownRow,
                     &Panel::_hasOwnRow, &Panel::_isOn, &Panel::_waiting>();
    d.Methods<&Panel::EnterBattle>();
}

// Rebuilding all rows is costly, so several events in one frame lead to one refresh.
void BossEventRankingPanel::OnEvent(const game::model::BattleLog&) {
    const auto refresh = [this] { Setup(); };
    EventThrottler::OncePerFrame<game::model::BattleLog>(framework::Bind(this, refresh), *this);
}

void BossEventRankingPanel::EnterBattle() {
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = _battleId});
}

// The id is stored first, because both the request and the drawing read it.
void BossEventRankingPanel::Setup(const BossEventRankingPanelConfig& config) {
    _battleId = config.bossEventId;
    RequestRanking();
    _scroll->SetNormalizedPosition(1, 1);
    Setup();
}

void BossEventRankingPanel::RequestRanking() {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    // Closes the panel if the battle still can't be found after the request. The id is copied to
    // compare it later: an answer for a former event mustn't close a panel that now shows another.
    const auto leave = [this, battleId = _battleId] {
        if (battleId == _battleId && Owner().IsActive() && !FindBattle(battleId)) Close();
    };
    const auto event = FindBattle(_battleId);
    if (_battleId > 0)
        game->battleActions.GetBattle(
            _battleId, false,
            _waiting->Until(framework::Bind(this, leave), event && event->AreFightersLoaded()));
    // Notes whose profiles the common request covered, so that they aren't requested one by one.
    // The result is ignored, so a failed request counts too.
    const auto remember = [this](bool) {
        _requestedProfiles.emplace();
        for (const auto& fighter : _fighters) _requestedProfiles->insert(ValueOf(fighter->id));
    };
    // No value means that the common request is still under way, which holds back requests for
    // single profiles.
    _requestedProfiles.reset();
    game->playerActions.GetBossEventPlayersProfile(_battleId, framework::Bind(this, remember));
}

// `_fighters` and `_areFightersLoaded` have to be updated before the rows are built, because those
// read them.
void BossEventRankingPanel::Setup() {
    const auto event = FindBattle(_battleId);
    const auto* const rules = event ? event->GetActions<game::model::BossEventActions>() : nullptr;
    _fighters.clear();
    if (rules) _fighters = rules->GetFighters(0, 0);
    ShowTimeLeft(event ? ValueOf(event->endTimestamp) : 0);
    _areFightersLoaded = event && event->AreFightersLoaded();
    // Hide the waiting sign as soon as the fighters have arrived, even in response to another screen's
    // request.
    if (_areFightersLoaded) _waiting->Hide();
    // State 2 means that the fighters aren't loaded yet, 1 that there are some and 0 that there
    // are none.
    _hasFighters->SetState(_areFightersLoaded ? !_fighters.empty() : 2);
    _slots->RebuildSlots<BossEventRankingSlot>(
        static_cast<int>(_fighters.size()), [this](BossEventRankingSlot& row, int i) { SetupRow(row, i); });
    ShowOwnRow();
}

// Also the timer's callback, with the same end. By then the time is up, so that call switches the
// state and hides the timer.
void BossEventRankingPanel::ShowTimeLeft(std::int64_t end) {
    const bool isOn = GameServices::GetCurrentTimestamp() < end;
    _isOn->SetState(isOn);
    if (!isOn) return _timer->StopAndHideTimer();
    const auto showEnd = [this, end] { ShowTimeLeft(end); };
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end, framework::Bind(this, showEnd));
}

void BossEventRankingPanel::ShowOwnRow() {
    const std::int64_t id = MyId();
    const auto own =
        std::ranges::find(_fighters, id, [](const auto& fighter) { return ValueOf(fighter->id); });
    // The same three states as for the list: 2 while loading, then 1 or 0 for whether the player
    // takes part.
    _hasOwnRow->SetState(_areFightersLoaded ? own != _fighters.end() : 2);
    if (own != _fighters.end()) SetupRow(*_ownRow, static_cast<int>(own - _fighters.begin()));
}

// Shared by the list and the own row, so both show the same place. Index 4, for example, is shown
// as place 5.
void BossEventRankingPanel::SetupRow(BossEventRankingSlot& row, int index) {
    row.Setup(index + 1, _fighters[static_cast<std::size_t>(index)]);
    RequestMissingProfile(row);
}

// Requests the profile of a fighter whom the common request didn't cover, such as one who joined
// later.
void BossEventRankingPanel::RequestMissingProfile(BossEventRankingSlot& row) {
    const std::int64_t id = row.FighterId();
    // Checked now and also passed along with the request, because things can change in the
    // meantime: the row may show another fighter, the panel may be closed or the profile may have
    // arrived. A level of 0 marks a person whose profile isn't known.
    const auto isMissing = [this, &row, id] {
        return Owner().IsActive() && row.FighterId() == id && _requestedProfiles &&
               !_requestedProfiles->contains(id) && FindPerson(id).level == 0;
    };
    // Remembers the id whatever the result, so that redrawing the rows doesn't repeat the request.
    // The set may have been reset by a new setup, hence the check.
    const auto remember = [this, id](bool) {
        if (_requestedProfiles) _requestedProfiles->insert(id);
    };
    if (isMissing())
        RequestProfileInBackground(id, framework::Bind(&row, isMissing), framework::Bind(this, remember));
}

}  // namespace client
