#include "client/events/BossEventPanel.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/hud/EventThrottler.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEventActions.h"
#include "game/model/BossEvents.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Player;
using game::model::Root;

void BossEventPanel::Describe(engine::Descriptor<BossEventPanel>& d) {
    using P = BossEventPanel;
    d.Base<BattleBasePanel>();
    d.RequiredFields<&P::_playButton, &P::_streak, &P::_playButtonSwitch, &P::_dicesSwitch, &P::_attackPoints,
                     &P::_location, &P::_rankingText, &P::_rankingPreview>();
    d.Methods<&P::OpenRanking>();
}

void BossEventPanel::RequestRefreshedData() {
    _dataUpdate = nullptr;
    _hasBattleData = false;
    FetchBattle();
}

void BossEventPanel::OpenRanking() {
    if (_battleId != 0)
        PanelsManager::Show(PanelType::BossEventRanking,
                            BossEventRankingPanelConfig{.bossEventId = _battleId});
}

void BossEventPanel::OnEvent(const ScoreUpdateExecute& event) {
    const auto data = std::exchange(_dataUpdate, nullptr);
    const auto* const line = data ? data->FindLine(_lineIndex) : nullptr;
    if (!line) return;
    const std::int32_t teamWon = TeamWon(line->currentScoreTeam1 - line->prevScoreTeam1,
                                         line->currentScoreTeam2 - line->prevScoreTeam2);
    UpdateHeroes(true, line->fullTeam1, {}, false, teamWon);
    UpdateAttackMultiplier();
    ScoreAnimator().Animate(event.animationStart,
                            InThisOpening([this, data] { UpdateBattleData(*data, false); }));
}

void BossEventPanel::OnEvent(const game::model::BattleActionEventData& event) {
    const auto& data = event.data;
    if (!data || data->battleId != _battleId || !data->FindLine(_lineIndex)) return;
    if (data->isMyPlayerData && !event.forceUpdate && _playButton->IsRolling()) {
        _dataUpdate = data;
        return;
    }
    if (data->isMyPlayerData && event.forceUpdate) LogInfo("My player data but is forced move{0}", "");
    UpdateBattleData(*data, true);
}

void BossEventPanel::OnEvent(const game::model::BattleLog&) {
    const auto update = InThisOpening([this] { _hasBattleData ? UpdateBattleState() : InitialSetup(); });
    EventThrottler::OncePerFrame<game::model::BattleLog>(update, *this);
}

void BossEventPanel::OnSetup(const framework::PanelConfig* config, int tabIndex) {
    BattleBasePanel::OnSetup(config, tabIndex);
    const auto* const own = framework::ConfigAs<BossEventPanelConfig>(config);
    if (!own) ReportForeign(config, typeid(BossEventPanelConfig));
    _battleId = own ? own->bossEventId : 0;
    _lineIndex = 0;
    _playButton->Setup(own ? std::optional(_battleId) : std::nullopt, _lineIndex);
    _location->Setup(_battleId, _lineIndex);
}

void BossEventPanel::OnEnable() {
    GameServices::Subscribe<ScoreUpdateExecute>(this);
    _hasBattleData = false;
    _dataUpdate = nullptr;
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithFrames(1, InThisOpening([this] { StartFollowing(); }));
}

void BossEventPanel::OnDisable() {
    BattleBasePanel::OnDisable();
    StopListening(this);
    SetNeverSleeps(false);
}

void BossEventPanel::StartFollowing() {
    auto* const game = GameServices::Gameplay();
    if (game) game->battleActions.ListenToBattle(_battleId, _lineIndex);
    GameServices::Subscribe<game::model::BattleActionEventData>(this);
    GameServices::Subscribe<game::model::BattleLog>(this);
    InitialSetup();
    FetchBattle();
    if (game) game->playerActions.GetBossEventPlayersProfile(_battleId);
}

void BossEventPanel::FetchBattle() {
    if (auto* const game = GameServices::Gameplay())
        game->battleActions.GetBattle(_battleId, false, InThisOpening([this] { InitialSetup(); }));
}

void BossEventPanel::InitialSetup() {
    _battle = FindBattle(_battleId);
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const bool isOn = _battle && !_battle->Actions().IsLineFinished(_lineIndex, now);
    _playButtonSwitch->SetState(isOn);
    _dicesSwitch->SetState(isOn);
    const auto* const battles = GameServices::Data(&Root::battleLog);
    const std::int64_t guild = GameServices::Data(&Root::player, &Player::guildId);
    _attackPoints->Setup(battles && battles->GetCurrentBattle(guild, now) == _battleId, true);
    ShowFighters();
    UpdateBattleState();
    UpdateAttackMultiplier();
    UpdateRanking(true);
    SetNeverSleeps(true);
}

void BossEventPanel::ShowFighters() {
    Fighters fighters;
    if (_battle)
        for (const auto& log : _battle->Actions().GetTeams({}, _lineIndex).team1)
            fighters.push_back(game::model::BattleData::Fighter::CreateFrom(_battleId, _lineIndex, *log));
    std::ranges::stable_sort(fighters, std::greater(), &Fighters::value_type::currentScore);
    _hasBattleData = !fighters.empty();
    UpdateHeroes(true, std::move(fighters), {}, true, 0);
}

void BossEventPanel::UpdateBattleState() {
    const auto battle = FindBattle(_battleId);
    const std::int64_t end = battle ? battle->Actions().GetEndTimestamp() : 0;
    const bool isOn = GameServices::GetCurrentTimestamp() < end;
    _playButtonSwitch->SetState(isOn);
    if (!isOn) return _timer->StopAndHideTimer();
    StartTimer(end, framework::Bind<&BossEventPanel::UpdateBattleState>(this));
}

void BossEventPanel::UpdateAttackMultiplier() {
    _streak->Setup(_battleId, framework::Bind<&BossEventPanel::UpdateAttackMultiplier>(this));
    const auto* const streaks = GameServices::Data(&Root::bossEventStreaks);
    const auto streak =
        streaks ? streaks->GetBossEventStreak(_battleId, GameServices::GetCurrentTimestamp()) : nullptr;
    ShowAttackBonus(streak ? ValueOf(streak->multiplier) : 0);
}

void BossEventPanel::UpdateRanking(bool initialSetup) {
    const auto* const rules = _battle ? _battle->GetActions<game::model::BossEventActions>() : nullptr;
    const auto* const player = GameServices::Data(&Root::player);
    const std::int32_t place =
        rules && player ? rules->GetPlace(ValueOf(player->guildId), _lineIndex, ValueOf(player->id), 0) : 0;
    _rankingText->Setup(place > 0 ? "T_BOSS_PLACE" : "T_BOSS_NO_PLACE", "");
    _rankingText->SetText(place, DelayedScore());
    _rankingPreview->Refresh(_battle.get(), DelayedScore(), initialSetup);
}

void BossEventPanel::UpdateBattleData(const game::model::BattleData& data, bool updateHeroes) {
    UpdateRanking(false);
    const auto* const line = updateHeroes ? data.FindLine(_lineIndex) : nullptr;
    if (!line || !_battle) return;
    const game::model::TeamScores score = _battle->Actions().GetLineScore({}, _lineIndex);
    UpdateHeroes(true, line->fullTeam1, {}, false, TeamWon(score.team1, score.team2));
}

std::int32_t BossEventPanel::TeamWon(std::int64_t score1, std::int64_t score2) const {
    const bool isOver =
        _battle && _battle->Actions().IsLineFinished(_lineIndex, GameServices::GetCurrentTimestamp());
    if (!isOver || score1 == score2) return 0;
    return score1 > score2 ? 1 : 2;
}

}  // namespace client
