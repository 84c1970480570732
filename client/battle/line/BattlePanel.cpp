/*
 * Shows the score, fighters, guilds and remaining time of one guild battle line. The score is
 * first read from the state tree by `ReadScore`, then changed by updates that pass `AcceptUpdate`,
 * and read again after a fetch or once the line is finished. `_latestScore` is empty until the
 * line is known, and much of the code uses this to tell whether there is anything to show. When a
 * line's time runs out, `UpdateBattleState` starts a chain of requests that continues until the
 * line is no longer ending or a request is refused.
 */
#include "client/battle/line/BattlePanel.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/notices/ErrorNotifier.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleActions.h"
#include "game/model/BattleLog.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;
using GuildBattleRules = game::model::BattleActions;

namespace {

/// How long after a line's end its state is still requested. Later, the server may no longer have the battle.
constexpr std::int64_t LONGEST_ENDING_SECONDS = 3600;

}  // namespace

void BattlePanel::Describe(engine::Descriptor<BattlePanel>& d) {
    using P = BattlePanel;
    d.Base<LiveBattlePanel>();
    d.RequiredFields<&P::_scoreTeam1, &P::_scoreTeam2, &P::_scoreProgress, &P::_guildBanner1,
                     &P::_guildBanner2, &P::_isPreviewSwitch, &P::_shareInfo, &P::_location,
                     &P::_linePointsText, &P::_linePointsSwitch, &P::_totalScore1, &P::_totalScore2,
                     &P::_totalScoreSwitch>();
    d.Fields<&P::_lineTierSwitch, &P::_battlegroundName>();
    d.Methods<&P::ShareLineInChat, &P::OnTapToClose>();
}

bool BattlePanel::ShouldPlayMusic() const {
    return FindBattle(_battleId) && !IsLineFinished();
}

void BattlePanel::UpdateScore(std::int64_t team1, std::int64_t team2, const Fighters& team1Fighters,
                              const Fighters& team2Fighters) {
    // Only the first team is reduced, because the held back points belong to the player's side.
    // With 120 points from the server and 20 unshown, the screen shows 100, and the progress bar
    // uses 100 too.
    const game::model::TeamScores shown{team1 - UnshownScore(), team2};
    BattleBasePanel::UpdateScore(shown.team1, shown.team2, team1Fighters, team2Fighters);
    // Leave the score empty if the server hasn't sent the line: it may have refused the request.
    if (!_battle || !(_battle->areLinesLoaded || _battle->Actions().GetAllLines().Find(_lineIndex))) return;
    _scoreTeam1->SetText(shown.team1);
    _scoreTeam2->SetText(shown.team2);
    _scoreProgress->Owner().SetActive(true);
    _scoreProgress->SetValue(shown.OwnShare());
}

void BattlePanel::ShareLineInChat() {
    _shareInfo->SetState(false);
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    // The other guild is 0 if the battle isn't loaded.
    const std::int64_t otherGuild = _battle ? _battle->Actions().GetGuild2(MyGuildId(), true) : 0;
    game->guildActions.ShareBattleLine(_battleId, otherGuild, _lineIndex);
    ErrorNotifier::ShowAlert("I_INFO_SEND_TO_GUILD_CHAT");
}

void BattlePanel::OnTapToClose() {
    // Only a preview is closed by a tap, and only then is the battle's observer removed.
    if (!_isPreview) return;
    if (auto* const panels = GameServices::GetService<PanelsManager>()) panels->Close(2);
    if (auto* const game = GameServices::Gameplay()) game->battleActions.DeleteBattleObserver(_battleId);
}

void BattlePanel::Setup(const BattlePanelConfig& config) {
    ChooseLine(config.battleId, config.line);
    _isPreview = config.isPreview;
    _isPreviewSwitch->SetState(_isPreview);
    _shareInfo->SetState(!_isPreview);
    const auto* const setup = GameServices::Data(&Root::setup);
    ShowLinePoints(setup ? setup->GetLinePoints(config.line) : 0);
    _location->Setup(config.line);
    if (_battlegroundName) _battlegroundName->Setup(config.line);
}

void BattlePanel::OnEnable() {
    LiveBattlePanel::OnEnable();
    // While this is empty, `AcceptUpdate` refuses updates and `OnTimeUp` leaves the heroes alone.
    // It also makes `ShowBattle` read the score again, as the screen may now show another line.
    _latestScore.reset();
    ClearLine();
}

void BattlePanel::OnDisable() {
    LiveBattlePanel::OnDisable();
    // Only this routine is stopped here. The line's timer may go on, which `OnTimeUp` takes into
    // account.
    StopRoutine(_skirmishRoutine);
}

void BattlePanel::OnFollowing() {
    InitialSetup();
    // A battle that has never had a full update may lack lines or fighters, so the whole of it is
    // requested.
    if (!_battle || !_battle->wasFullUpdate) FetchBattle();
}

void BattlePanel::ShowBattle() {
    ShowGuilds();
    // Reads the state tree only for the first score. A later read could include a roll that hasn't
    // been presented yet.
    if (!_latestScore && IsLineKnown()) ReadScore();
    if (_latestScore) {
        UpdateScore(_latestScore->team1, _latestScore->team2, {}, {});
        ShowFighters(TeamWon());
    }
    UpdateBattleState();
    UpdateSkirmishModeEnabled();
    UpdateTotalScore();
}

void BattlePanel::OnBattleChanged() {
    UpdateBattleState();
    UpdateTotalScore();
    if (!IsLineFinished()) return;
    // A finished line takes its result from the state tree, whatever the events said before. This
    // must come before the next line, which dereferences `_latestScore`.
    ReadScore();
    UpdateScore(_latestScore->team1, _latestScore->team2, {}, {});
    ShowFighters(TeamWon());
}

void BattlePanel::ShowScores(const game::model::BattleData::Line& line) {
    // Scores count as 0 to 0 if none has been read yet.
    const game::model::TeamScores score = _latestScore.value_or(game::model::TeamScores());
    UpdateScore(score.team1, score.team2, line.fullTeam1, line.fullTeam2);
}

bool BattlePanel::AcceptUpdate(const game::model::BattleData& data) {
    // Ignore the update if the score already includes it, or will include it when it is first read from the
    // state tree.
    if (!_latestScore || data.updateNumber <= _readUpdate) return false;
    // For example, after a read at update 50, updates 49 and 50 are ignored and 51 replaces the
    // score.
    _latestScore = data.TryGetLineScore(_lineIndex);
    return true;
}

void BattlePanel::OnFetched() {
    // The whole battle may have changed, so read everything again.
    _battle = FindBattle(_battleId);
    // Needed because `ShowBattle` keeps a score that is already set, even if the fetched battle
    // has a different one.
    ReadScore();
    InitialSetup();
}

bool BattlePanel::IsObserver() const {
    // A missing battle is one of the guild's own: reloads drop no others from the state tree.
    const auto battle = FindBattle(_battleId);
    return battle && !IsItMyBattle(battle.get());
}

bool BattlePanel::OwnsLine() const {
    // Without a battle, or with one that has other rules, the result is false.
    const auto* const rules = _battle ? _battle->GetActions<GuildBattleRules>() : nullptr;
    return rules && rules->LineOwnerIndex(MyId()) == _lineIndex;
}

bool BattlePanel::IsLineKnown() const {
    if (!_battle) return false;
    const auto teams = _battle->Actions().GetTeams({}, _lineIndex);
    return _battle->wasFullUpdate || (!teams.team1.empty() && !teams.team2.empty());
}

void BattlePanel::ClearLine() {
    _scoreTeam1->SetText("");
    _scoreTeam2->SetText("");
    _scoreProgress->Owner().SetActive(false);
    UpdateHeroes(false, {}, {}, false, 0);
}

void BattlePanel::ShowLinePoints(std::int32_t points) {
    // Lines worth 0 or 1 point show no number, but the tier switch still gets the exact value.
    _linePointsSwitch->SetState(points > 1);
    if (_lineTierSwitch) _lineTierSwitch->SetState(points);
    if (points > 1) _linePointsText->SetText(points);
}

void BattlePanel::ShowGuilds() {
    _guildBanner1->Setup(_battle ? _battle->Actions().GetGuild1(MyGuildId(), true) : 0);
    _guildBanner2->Setup(_battle ? _battle->Actions().GetGuild2(MyGuildId(), true) : 0);
}

void BattlePanel::UpdateSkirmishModeEnabled() {
    ShowAttackBonus();
    // The function schedules itself again, so the earlier routine is stopped first. Otherwise each
    // extra call from `ShowBattle` would add another running chain. A start of 0 ends the chain.
    StopRoutine(_skirmishRoutine);
    const auto* const rules = _battle ? _battle->GetActions<GuildBattleRules>() : nullptr;
    const std::int64_t start = rules ? rules->GetSkirmishModeTimestampForBattle() : 0;
    if (start > 0)
        _skirmishRoutine =
            GameServices::CallAt(start, framework::Bind<&BattlePanel::UpdateSkirmishModeEnabled>(this));
}

void BattlePanel::ReadScore() {
    _latestScore = LineScore();
    const Root* const data = GameServices::Data();
    // Stored together with the score, so that `AcceptUpdate` can tell which updates the score
    // already contains.
    _readUpdate = data ? data->UpdateNumber() : 0;
}

void BattlePanel::UpdateBattleState() {
    const auto battle = FindBattle(_battleId);
    const bool isOpen = battle && !IsLineFinished();
    if (isOpen)
        StartTimer(battle->Actions().GetLineTimestamps(_lineIndex).end,
                   framework::Bind<&BattlePanel::OnTimeUp>(this));
    else
        StopTimer();
    const Line line(_battleId, _lineIndex);
    // `insert` succeeds only if the line isn't in the set yet, so repeated calls for the same line
    // don't start a second chain of requests.
    if (IsEnding(line) && _endingLines.insert(line).second) GetLineState(line);
    _playButtonSwitch->SetState(_isItMyBattle && isOpen);
    _totalScoreSwitch->SetState(battle &&
                                GameServices::GetCurrentTimestamp() >= battle->Actions().GetStartTimestamp());
}

void BattlePanel::OnTimeUp() {
    // Runs even if the screen is closed, because it stops the timer and starts requesting the
    // ended line's state.
    UpdateBattleState();
    // The timer also runs while the screen is closed, and while it is loading another line.
    if (IsActiveAndEnabled() && _latestScore) ShowFighters(TeamWon());
}

void BattlePanel::UpdateTotalScore() {
    const auto battle = FindBattle(_battleId);
    const auto* const rules = battle ? battle->GetActions<GuildBattleRules>() : nullptr;
    const game::model::TeamScores total = rules ? rules->GetResult(MyGuildId()) : game::model::TeamScores();
    _totalScore1->SetText(std::to_string(total.team1));
    _totalScore2->SetText(std::to_string(total.team2));
}

void BattlePanel::GetLineState(Line line) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto goOn = framework::Bind(this, [this, line] { OnLineState(line); });
    // Don't ask again after a refusal.
    const auto finish = [goOn](bool success) {
        if (success) goOn();
    };
    // The line is passed along by value, because `_battleId` and `_lineIndex` may change before
    // the answer arrives. After a refusal it stays in `_endingLines`, which keeps
    // `UpdateBattleState` from asking again.
    game->battleActions.GetLineState(line.first, line.second, game->Await(finish, goOn));
}

void BattlePanel::OnLineState(Line line) {
    auto* const runner = GameServices::CoroutineRunner();
    if (IsEnding(line) && runner)
        runner->ScheduleWithSeconds(framework::Bind(this, [this, line] { GetLineState(line); }), 1);
    else
        _endingLines.erase(line);
}

bool BattlePanel::IsEnding(Line line) {
    const auto* const battles = GameServices::Data(&Root::battleLog);
    // After a reload, ignore the battle until an update mentions it again: the server may no longer have it.
    const auto battle =
        battles && battles->IsMentioned(line.first) ? battles->GetBattle(line.first) : nullptr;
    if (!battle || !battle->liveTimestamp || ValueOf(battle->finishedLinesCount) > line.second) return false;
    const std::int64_t end = battle->Actions().GetLineTimestamps(line.second).end;
    const std::int64_t secondsSince = GameServices::GetCurrentTimestamp() - end;
    // True from the second in which the line ends up to 3599 seconds later.
    return secondsSince >= 0 && secondsSince < LONGEST_ENDING_SECONDS;
}

}  // namespace client
