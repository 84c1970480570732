#include "client/battle/line/BattlePanel.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/hud/EventThrottler.h"
#include "client/notices/ErrorNotifier.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleActions.h"
#include "game/model/BattleLog.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;
using GuildBattleRules = game::model::BattleActions;

BattleBasePanel::Fighters ReadTeam(std::int64_t battleId, std::int32_t lineIndex,
                                   const GuildBattleRules::FighterList& team) {
    BattleBasePanel::Fighters fighters;
    for (const auto& log : team)
        fighters.push_back(game::model::BattleData::Fighter::CreateFrom(battleId, lineIndex, *log));
    std::ranges::stable_sort(fighters, std::greater(),
                             [](const auto& f) { return std::pair(f.lineOwner, f.currentScore); });
    return fighters;
}

bool IsPlayed(const framework::PanelConfig* config) {
    const auto* const battle = framework::ConfigAs<BattlePanelConfig>(config);
    return battle && !battle->isPreview;
}

}  // namespace

void BattlePanel::Describe(engine::Descriptor<BattlePanel>& d) {
    using P = BattlePanel;
    d.Base<BattleBasePanel>();
    d.RequiredFields<&P::_playButton, &P::_scoreTeam1, &P::_scoreTeam2, &P::_scoreProgress, &P::_guildBanner1,
                     &P::_guildBanner2, &P::_playButtonSwitch, &P::_dicesSwitch, &P::_isPreviewSwitch,
                     &P::_shareInfo, &P::_attackPoints, &P::_location, &P::_linePointsText,
                     &P::_linePointsSwitch, &P::_totalScore1, &P::_totalScore2, &P::_totalScoreSwitch>();
    d.Fields<&P::_lineTierSwitch, &P::_battlegroundName>();
    d.Methods<&P::ShareLineInChat, &P::OnTapToClose>();
}

void BattlePanel::RequestRefreshedData() {
    _dataUpdate = nullptr;
    _flyingScore = 0;
    _hasBattleData = false;
    FetchBattle();
}

bool BattlePanel::ShouldPlayMusic() const {
    return FindBattle(_battleId) && !IsLineFinished();
}

void BattlePanel::UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                              const Fighters& team2Fighters) {
    game::model::TeamScores shown{team1 - DelayedScore() - _flyingScore, team2};
    // Nobody loses points. An answer that was long on its way may only know of fewer; the final result
    // counts.
    if (!IsLineFinished())
        shown = {std::max(shown.team1, _shownScore.team1), std::max(shown.team2, _shownScore.team2)};
    _shownScore = shown;
    BattleBasePanel::UpdateScore(shown.team1, shown.team2, team1Fighters, team2Fighters);
    _scoreTeam1->SetText(shown.team1);
    _scoreTeam2->SetText(shown.team2);
    const auto sum = static_cast<float>(shown.team1 + shown.team2);
    _scoreProgress->SetValue(sum == 0 ? 0.5f : static_cast<float>(shown.team1) / sum);
}

void BattlePanel::ShareLineInChat() {
    _shareInfo->SetState(false);
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const std::int64_t otherGuild = _battle ? _battle->Actions().GetGuild2(MyGuildId(), true) : 0;
    game->guildActions.ShareBattleLine(_battleId, otherGuild, _lineIndex);
    ErrorNotifier::ShowAlert("I_INFO_SEND_TO_GUILD_CHAT");
}

void BattlePanel::OnTapToClose() {
    if (!_isPreview) return;
    if (auto* const panels = GameServices::GetService<PanelsManager>()) panels->Close(2);
    if (auto* const game = GameServices::Gameplay()) game->battleActions.DeleteBattleObserver(_battleId);
}

void BattlePanel::OnEvent(const ScoreUpdateExecute& event) {
    const auto data = std::exchange(_dataUpdate, nullptr);
    const auto* const line = data ? data->FindLine(_lineIndex) : nullptr;
    if (!line) return;
    UpdateHeroes(_isItMyBattle, line->fullTeam1, line->fullTeam2, false, TeamWon());
    if (event.animationStart == ScoreUpdateExecute::NOWHERE) return UpdateBattleData(*data, false);
    _flyingScore = line->currentScoreTeam1 - line->prevScoreTeam1;
    ScoreAnimator().Animate(event.animationStart, InThisOpening([this, data] {
                                _flyingScore = 0;
                                UpdateBattleData(*data, false);
                            }));
}

void BattlePanel::OnEvent(const game::model::BattleActionEventData& event) {
    const auto& data = event.data;
    if (!data || data->battleId != _battleId || data->lineIndex != _lineIndex) return;
    const auto score = data->TryGetLineScore(_lineIndex);
    if (!score || (_toldScore && data->updateNumber <= _readUpdate)) return;
    _toldScore = score;
    if (data->isMyPlayerData && !event.forceUpdate && _playButton->IsRolling()) {
        _dataUpdate = data;
        return;
    }
    if (data->isMyPlayerData && event.forceUpdate) LogInfo("My player data but is forced move{0}", "");
    UpdateBattleData(*data, true);
}

void BattlePanel::OnEvent(const game::model::BattleLog&) {
    const auto update = InThisOpening([this] {
        if (!_hasBattleData) return InitialSetup();
        UpdateBattleState();
        UpdateTotalScore();
        if (!IsLineFinished()) return;
        ReadScore();
        UpdateScore(_toldScore->team1, _toldScore->team2, {}, {});
    });
    EventThrottler::OncePerFrame<game::model::BattleLog>(update, *this);
}

void BattlePanel::OnSetup(const framework::PanelConfig* config, int tabIndex) {
    BattleBasePanel::OnSetup(config, tabIndex);
    const auto* const own = framework::ConfigAs<BattlePanelConfig>(config);
    if (!own) ReportForeign(config, typeid(BattlePanelConfig));
    const BattlePanelConfig opened = own ? *own : BattlePanelConfig{.line = -1};
    _battleId = opened.battleId;
    _lineIndex = opened.line;
    _isPreview = opened.isPreview;
    _isPreviewSwitch->SetState(_isPreview);
    _playButton->Setup(own ? std::optional(_battleId) : std::nullopt, _lineIndex);
    _shareInfo->SetState(!_isPreview);
    const auto* const setup = GameServices::Data(&Root::setup);
    ShowLinePoints(setup ? setup->GetLinePoints(_lineIndex) : 0);
    _location->Setup(_lineIndex);
    if (_battlegroundName) _battlegroundName->Setup(_lineIndex);
}

void BattlePanel::OnEnable() {
    GameServices::Subscribe<ScoreUpdateExecute>(this);
    _hasBattleData = false;
    _dataUpdate = nullptr;
    _toldScore.reset();
    _shownScore = {};
    _flyingScore = 0;
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithFrames(1, InThisOpening([this] { StartFollowing(); }));
}

void BattlePanel::OnDisable() {
    BattleBasePanel::OnDisable();
    StopListening(this);
    SetNeverSleeps(false);
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_skirmishRoutine);
}

void BattlePanel::ShowLinePoints(std::int32_t points) {
    _linePointsSwitch->SetState(points > 1);
    if (_lineTierSwitch) _lineTierSwitch->SetState(points);
    if (points > 1) _linePointsText->SetText(points);
}

void BattlePanel::StartFollowing() {
    if (auto* const game = GameServices::Gameplay())
        game->battleActions.ListenToBattle(_battleId, _lineIndex);
    GameServices::Subscribe<game::model::BattleActionEventData>(this);
    GameServices::Subscribe<game::model::BattleLog>(this);
    const auto battle = FindBattle(_battleId);
    if (battle && !battle->wasFullUpdate)
        FetchBattle();
    else
        InitialSetup();
}

void BattlePanel::FetchBattle() {
    auto* const game = GameServices::Gameplay();
    if (!game) return InitialSetup();
    game->battleActions.GetBattle(_battleId, !IsItMyBattle(FindBattle(_battleId).get()),
                                  InThisOpening([this] {
                                      // Whole battles come without telling what is new on the line.
                                      _toldScore.reset();
                                      InitialSetup();
                                  }));
}

void BattlePanel::InitialSetup() {
    _battle = FindBattle(_battleId);
    _isItMyBattle = IsItMyBattle(_battle.get());
    const bool isPlayed = _isItMyBattle && !IsLineFinished();
    _playButtonSwitch->SetState(isPlayed);
    _dicesSwitch->SetState(isPlayed && !_isPreview);
    ShowGuilds();
    SetupAttackPoints();
    if (!_toldScore) ReadScore();
    UpdateScore(_toldScore->team1, _toldScore->team2, {}, {});
    ShowFighters();
    UpdateBattleState();
    UpdateSkirmishModeEnabled();
    UpdateTotalScore();
    if (!_isPreview) SetNeverSleeps(true);
}

void BattlePanel::ShowGuilds() {
    _guildBanner1->Setup(_battle ? _battle->Actions().GetGuild1(MyGuildId(), true) : 0);
    _guildBanner2->Setup(_battle ? _battle->Actions().GetGuild2(MyGuildId(), true) : 0);
}

void BattlePanel::ShowFighters() {
    GuildBattleRules::Teams teams;
    if (_battle) teams = _battle->Actions().GetTeams(MyGuildId(), _lineIndex);
    UpdateHeroes(_isItMyBattle, ReadTeam(_battleId, _lineIndex, teams.team1),
                 ReadTeam(_battleId, _lineIndex, teams.team2), true, TeamWon());
    _hasBattleData = !teams.team1.empty() && !teams.team2.empty();
}

void BattlePanel::SetupAttackPoints() {
    const auto* const battles = GameServices::Data(&Root::battleLog);
    const bool isClosest =
        battles && battles->GetCurrentBattle(MyGuildId(), GameServices::GetCurrentTimestamp()) == _battleId;
    const auto* const rules = _battle ? _battle->GetActions<GuildBattleRules>() : nullptr;
    const std::int64_t me = MyId();
    _attackPoints->Setup(isClosest, rules && rules->LineOwnerIndex(me) == _lineIndex);
}

void BattlePanel::UpdateSkirmishModeEnabled() {
    ShowAttackBonus();
    auto* const runner = GameServices::CoroutineRunner();
    if (!runner) return;
    runner->Stop(_skirmishRoutine);
    const auto* const rules = _battle ? _battle->GetActions<GuildBattleRules>() : nullptr;
    const std::int64_t start = rules ? rules->GetSkirmishModeTimestampForBattle() : 0;
    if (start > 0)
        _skirmishRoutine =
            runner->ScheduleWithTimestamp(framework::Bind<&BattlePanel::UpdateSkirmishModeEnabled>(this),
                                          start, GameServices::GetCurrentTimestamp);
}

void BattlePanel::ReadScore() {
    _toldScore = LineScore();
    const Root* const data = GameServices::Data();
    _readUpdate = data ? data->UpdateNumber() : 0;
}

void BattlePanel::UpdateBattleData(const game::model::BattleData& data, bool updateHeroes) {
    const auto* const line = data.FindLine(_lineIndex);
    if (!line) return;
    if (data.critAttackerId != 0 && data.critOpponentId != 0)
        ScheduleHeroAttack(data.critAttackerId, data.critOpponentId);
    const game::model::TeamScores score = _toldScore.value_or(game::model::TeamScores());
    UpdateScore(score.team1, score.team2, line->fullTeam1, line->fullTeam2);
    if (updateHeroes) UpdateHeroes(_isItMyBattle, line->fullTeam1, line->fullTeam2, false, TeamWon());
}

void BattlePanel::UpdateBattleState() {
    const auto battle = FindBattle(_battleId);
    if (!battle) {
        HideTimer();
        _playButtonSwitch->SetState(false);
        _totalScoreSwitch->SetState(false);
        return;
    }
    if (ValueOf(battle->finishedLinesCount) > _lineIndex) {
        HideTimer();
        _playButtonSwitch->SetState(false);
        _totalScoreSwitch->SetState(true);
        return;
    }
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const std::int64_t end = battle->Actions().GetLineTimestamps(_lineIndex).end;
    if (now < end)
        ShowTimer(end);
    else
        HideTimer();
    _playButtonSwitch->SetState(_isItMyBattle && now < end);
    _totalScoreSwitch->SetState(now >= battle->Actions().GetStartTimestamp());
}

void BattlePanel::ShowTimer(std::int64_t lineEnd) {
    StartTimer(lineEnd, framework::Bind(this, [this, line = Line(_battleId, _lineIndex)] {
                   UpdateBattleState();
                   if (_endingLines.insert(line).second) GetLineState(line);
               }));
}

void BattlePanel::HideTimer() {
    _timer->StopAndHideTimer();
    _nearEndSwitch->SetState(false);
}

void BattlePanel::UpdateTotalScore() {
    const auto battle = FindBattle(_battleId);
    const auto* const rules = battle ? battle->GetActions<GuildBattleRules>() : nullptr;
    const game::model::TeamScores total = rules ? rules->GetResult(MyGuildId()) : game::model::TeamScores();
    _totalScore1->SetText(std::to_string(total.team1));
    _totalScore2->SetText(std::to_string(total.team2));
}

void BattlePanel::GetLineState(Line line) {
    if (auto* const game = GameServices::Gameplay())
        game->battleActions.GetLineState(line.first, line.second,
                                         framework::Bind(this, [this, line] { OnLineState(line); }));
}

void BattlePanel::OnLineState(Line line) {
    const auto battle = FindBattle(line.first);
    auto* const runner = GameServices::CoroutineRunner();
    const bool isOpen =
        battle && battle->finishedLinesCount && ValueOf(battle->finishedLinesCount) <= line.second;
    if (isOpen && runner)
        runner->ScheduleWithSeconds(framework::Bind(this, [this, line] { GetLineState(line); }), 1);
    else
        _endingLines.erase(line);
}

bool BattlePanel::IsItMyBattle(const Battle* battle) {
    const std::int64_t guild = MyGuildId();
    return battle && (battle->Actions().GetGuild1(guild, true) == guild ||
                      battle->Actions().GetGuild2(guild, true) == guild);
}

bool BattlePanel::IsLineFinished() const {
    const auto battle = FindBattle(_battleId);
    return battle && battle->Actions().IsLineFinished(_lineIndex, GameServices::GetCurrentTimestamp());
}

game::model::TeamScores BattlePanel::LineScore() const {
    return _battle ? _battle->Actions().GetLineScore(MyGuildId(), _lineIndex) : game::model::TeamScores();
}

std::int32_t BattlePanel::TeamWon() const {
    const game::model::TeamScores score = LineScore();
    if (!IsLineFinished() || score.team1 == score.team2) return 0;
    return score.team1 > score.team2 ? 1 : 2;
}

bool BattlePanelIsFullScreenCondition::GetCondition(const framework::PanelConfig* config) const {
    return IsPlayed(config);
}

bool BattlePanelShowBottomMenuCondition::GetCondition(const framework::PanelConfig* config) const {
    return IsPlayed(config);
}

}  // namespace client
