/*
 * Runs the boss battle screen on top of LiveBattlePanel, which calls the overrides here. Setup
 * chooses the battle, OnFollowing requests its data and the profiles of its players, and
 * ShowBattle fills the screen. Later changes update just the parts concerned: the state of the
 * battle, the attack bonus or the ranking. The timer and the skirmish routine bring updates that
 * depend on time alone.
 */
#include "client/events/BossEventPanel.h"

#include <algorithm>

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEventActions.h"
#include "game/model/BossEvents.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void BossEventPanel::Describe(engine::Descriptor<BossEventPanel>& d) {
    using P = BossEventPanel;
    d.Base<LiveBattlePanel>();
    d.RequiredFields<&P::_streak, &P::_location, &P::_rankingText, &P::_rankingPreview>();
    d.Methods<&P::OpenRanking>();
}

void BossEventPanel::OpenRanking() {
    if (_battleId != 0)
        PanelsManager::Show(PanelType::BossEventRanking,
                            BossEventRankingPanelConfig{.bossEventId = _battleId});
}

void BossEventPanel::OnEvent(const ScoreUpdateExecute& event) {
    LiveBattlePanel::OnEvent(event);
    UpdateAttackMultiplier();
}

// ChooseLine has to come first, because the location is set up with the battle and line that it
// selects.
void BossEventPanel::Setup(const BossEventPanelConfig& config) {
    ChooseLine(config.bossEventId, 0);
    _location->Setup(_battleId, _lineIndex);
}

// Ends the wait for the skirmish mode too, so that it doesn't update a closed panel.
void BossEventPanel::OnDisable() {
    LiveBattlePanel::OnDisable();
    StopRoutine(_skirmishRoutine);
}

void BossEventPanel::OnFollowing() {
    InitialSetup();
    FetchBattle();
    if (auto* const game = GameServices::Gameplay())
        game->playerActions.GetBossEventPlayersProfile(_battleId);
}

void BossEventPanel::ShowBattle() {
    ShowFighters(TeamWon());
    UpdateBattleState();
    UpdateAttackMultiplier();
    AwaitSkirmishMode();
    UpdateRanking(true);
}

// Fighters are shown again only once the line is finished, when the result can change how they
// look.
void BossEventPanel::OnBattleChanged() {
    UpdateBattleState();
    if (IsLineFinished()) ShowFighters(TeamWon());
}

// Without a battle, `end` is 0, so it counts as over: the play button switches and the timer
// stops.
void BossEventPanel::UpdateBattleState() {
    const auto battle = FindBattle(_battleId);
    const std::int64_t end = battle ? battle->Actions().GetEndTimestamp() : 0;
    const bool isOn = GameServices::GetCurrentTimestamp() < end;
    _playButtonSwitch->SetState(isOn);
    if (!isOn) return StopTimer();
    // When the time is up, OnBattleChanged leads back here. The battle is then over, so the timer
    // isn't started again.
    StartTimer(end, InThisOpening([this] {
                   OnBattleChanged();
                   UpdateAttackMultiplier();
               }));
}

// Stops the previous wait first, so that there is at most one. If the mode has already begun, no
// wait is needed, because ShowBattle has just updated the bonus. Without rules, `start` is 0 and
// counts as past.
void BossEventPanel::AwaitSkirmishMode() {
    StopRoutine(_skirmishRoutine);
    const auto* const rules = _battle ? _battle->GetActions<game::model::BossEventActions>() : nullptr;
    const std::int64_t start = rules ? rules->GetSkirmishModeTimestamp() : 0;
    if (GameServices::GetCurrentTimestamp() < start)
        _skirmishRoutine =
            GameServices::CallAt(start, framework::Bind<&BossEventPanel::UpdateAttackMultiplier>(this));
}

// Passes itself to the streak display as a callback, so that the display and the bonus are updated
// together. Without a streak, the bonus is 0.
void BossEventPanel::UpdateAttackMultiplier() {
    _streak->Setup(_battleId, framework::Bind<&BossEventPanel::UpdateAttackMultiplier>(this));
    const auto* const streaks = GameServices::Data(&Root::bossEventStreaks);
    const auto streak =
        streaks ? streaks->GetBossEventStreak(_battleId, GameServices::GetCurrentTimestamp()) : nullptr;
    ShowAttackBonus(streak ? ValueOf(streak->multiplier) : 0);
}

void BossEventPanel::UpdateRanking(bool initialSetup) {
    // Stays null until the fighters are loaded. The ranking is then empty, the text is blank and
    // the preview gets null, so a player whose rank isn't known yet isn't told that they have
    // none.
    const auto* const battle = _battle && _battle->AreFightersLoaded() ? _battle.get() : nullptr;
    const auto* const rules = battle ? battle->GetActions<game::model::BossEventActions>() : nullptr;
    // Leave out the player's points that aren't shown yet, as the preview does.
    game::model::BossEventActions::FighterList ranking;
    if (rules) ranking = rules->GetFighters(MyId(), UnshownScore());
    const auto me = std::ranges::find(ranking, MyId(), [](const auto& f) { return ValueOf(f->id); });
    // Places count from 1, and 0 means that the player isn't in the ranking. At index 2, for
    // example, the place is 3.
    const auto place = me == ranking.end() ? 0 : static_cast<std::int32_t>(me - ranking.begin()) + 1;
    if (battle) {
        _rankingText->Setup(place > 0 ? "T_BOSS_PLACE" : "T_BOSS_NO_PLACE", "");
        // Also pass the points that aren't shown yet, because translations may contain them.
        _rankingText->SetText(place, UnshownScore());
    } else {
        _rankingText->Setup("", "");
        _rankingText->SetText();
    }
    _rankingPreview->Refresh(battle, UnshownScore(), initialSetup);
}

}  // namespace client
