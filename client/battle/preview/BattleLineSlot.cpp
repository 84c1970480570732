/*
 * Fills the entry of one battle line: its worth, scores, fighters, result and countdown. ShowLine
 * stores the index, end and scores first, because ShowPoints, ShowFighters and UpdateResult read
 * them from the fields. UpdateTimer then either runs the countdown to the line's end or waits for
 * its start and calls itself again; a server timestamp event also runs it. While the slot belongs
 * to the player's own line, Update reports changes in whether the scroll view shows it.
 */
#include "client/battle/preview/BattleLineSlot.h"

#include <algorithm>

#include "client/core/BattlePanelConfig.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "framework/core/RomanNumerals.h"
#include "game/model/Battle.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

using game::model::FighterLog;
using game::model::Root;

namespace {

/// Returns `Normal` until the line is over. Afterwards only the winners are happy: both sides cry after a
/// draw.
AvatarEmotion EmotionOf(std::int64_t own, std::int64_t other, bool isOver) {
    if (!isOver) return AvatarEmotion::Normal;
    return own > other ? AvatarEmotion::Happy : AvatarEmotion::Crying;
}

}  // namespace

void BattleLineHeroSlot::Describe(engine::Descriptor<BattleLineHeroSlot>& d) {
    d.RequiredFields<&BattleLineHeroSlot::_heroAvatar, &BattleLineHeroSlot::_userAvatar>();
    d.Fields<&BattleLineHeroSlot::_isMyUser>();
}

void BattleLineHeroSlot::Setup(const FighterLog* fighter, AvatarEmotion emotion) {
    // An id of 0 stands for an empty place: the hero avatar gets no name and the user avatar is
    // cleared.
    const std::int64_t id = fighter ? ValueOf(fighter->id) : 0;
    _heroAvatar->Setup(id, fighter ? fighter->Name().value_or("") : "", emotion);
    if (id == 0)
        _userAvatar->Clear();
    else
        _userAvatar->Setup(id, {.countryFlag = true, .online = true});
    if (_isMyUser) _isMyUser->SetState(id == MyId());
}

void BattleLineSlotBase::Side::Describe(engine::Descriptor<Side>& d) {
    d.RequiredFields<&Side::score, &Side::others, &Side::hero1, &Side::hero2>();
}

void BattleLineSlotBase::Side::Setup(const game::model::BattleActionsBase::FighterList& owners,
                                     std::int32_t helpers, AvatarEmotion emotion) const {
    // The signed size matters: with no owners, 0 - 2 is negative and is raised to 0, where an
    // unsigned size would wrap around. With 3 owners and 4 helpers, this gives 4 + 1 and the label
    // reads "+5".
    const std::int64_t more = helpers + std::max<std::int64_t>(std::ssize(owners) - 2, 0);
    others->SetText(more > 0 ? "+" + std::to_string(more) : "");
    others->Owner().SetActive(more > 0);
    hero1->Setup(owners.empty() ? nullptr : owners[0].get(), emotion);
    hero2->Setup(owners.size() < 2 ? nullptr : owners[1].get(), emotion);
}

void BattleLineSlotBase::Describe(engine::Descriptor<BattleLineSlotBase>& d) {
    using Slot = BattleLineSlotBase;
    d.RequiredFields<&Slot::_lineNumber, &Slot::_postSwitch, &Slot::_linePointsReward, &Slot::_leftSwitch,
                     &Slot::_team1, &Slot::_team2, &Slot::_scoreProgressBar, &Slot::_isMyLineSwitch,
                     &Slot::_result>();
}

void BattleLineSlotBase::ShowLine(const Line& line) {
    const auto& rules = line.battle.Actions();
    const game::model::TeamScores scores = rules.GetLineScore(line.myGuildId, line.index);
    // Line only refers to the battle, so what is needed after this call is copied into fields. The
    // timer, for instance, calls UpdateResult later.
    _battleId = line.battle.id;
    _lineIndex = line.index;
    _endTimestamp = rules.GetLineTimestamps(line.index).end;
    _score1 = scores.team1;
    _score2 = scores.team2;

    // Indexes start at 0, so the line with index 3 is shown as IV.
    _lineNumber->SetText(framework::RomanNumerals::ToRoman(static_cast<std::uint32_t>(_lineIndex + 1)));
    _leftSwitch->SetState(_lineIndex % 2 == 0);
    _isMyLineSwitch->SetState(line.isMine);
    _team1.score->SetText(_score1);
    _team2.score->SetText(_score2);
    _scoreProgressBar->SetValue(scores.OwnShare());
    ShowPoints();
    ShowFighters(line);
    UpdateResult();
}

void BattleLineSlotBase::ShowPoints() {
    const auto* const setup = GameServices::Data(&Root::setup);
    // Until the setup data is there, the line shows 0 points.
    const std::int32_t points = setup ? setup->GetLinePoints(_lineIndex) : 0;
    for (const auto& label : _linePointsReward) label->SetText(points);
    _postSwitch->SetState(points);
}

void BattleLineSlotBase::ShowFighters(const Line& line) {
    const auto fighters = line.battle.Actions().GetLineFighters(line.myGuildId, _lineIndex);
    const bool isOver = GameServices::GetCurrentTimestamp() >= _endTimestamp;
    _team1.Setup(fighters.team1, fighters.addTeam1, EmotionOf(_score1, _score2, isOver));
    // The scores are swapped because EmotionOf takes a side's own score first. At 5 to 3 after the
    // end, team 1 is happy and team 2 cries.
    _team2.Setup(fighters.team2, fighters.addTeam2, EmotionOf(_score2, _score1, isOver));
}

void BattleLineSlotBase::UpdateResult() {
    // The end itself counts as over, as in ShowFighters. BattleLineSlot also has its timer call
    // this, so the result can appear without another Setup.
    if (GameServices::GetCurrentTimestamp() < _endTimestamp) return _result->SetState(0);
    _result->SetState(_score1 > _score2 ? 1 : _score1 == _score2 ? 2 : 3);
}

void BattleLineSlot::Describe(engine::Descriptor<BattleLineSlot>& d) {
    using Slot = BattleLineSlot;
    d.Base<BattleLineSlotBase>();
    d.RequiredFields<&Slot::_timer, &Slot::_timerNearEndSwitch, &Slot::_scoringUsers>();
    d.Fields<&Slot::_onEnteredViewport>();
    d.Methods<&Slot::EnterBattle>();
}

void BattleLineSlot::Setup(const Line& line, Updates updates) {
    _isPreview = line.isPreview;
    _lineDuration = ValueOf(line.battle.lineDurationSec);
    _startTimestamp = line.battle.Actions().GetLineTimestamps(line.index).start;
    // When the slot changes between the player's line and another one, forget the last visibility,
    // so that Update raises the event again even if the slot hasn't moved.
    if (std::exchange(_isMyLine, line.isMine) != line.isMine) _isInViewport.reset();
    // This must come before the next two calls: UpdateTimer needs the new end and ShowScorers the
    // new index.
    ShowLine(line);
    UpdateTimer();
    ShowScorers(updates);
}

void BattleLineSlot::EnterBattle() {
    PanelsManager::Show(PanelType::Battle, BattlePanelConfig{BattleId(), LineIndex(), _isPreview});
}

void BattleLineSlot::UpdateTimer() {
    // Drop a call that is still waiting for the start, so that repeated updates don't pile up.
    StopRoutine(_updateCoroutine);
    const std::int64_t left = EndTimestamp() - GameServices::GetCurrentTimestamp();
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    const std::int64_t margin = settings ? settings->battleEndSecondsMargin : 0;
    const bool isNearEnd = left > 0 && left <= margin;
    // In the last seconds the switch is left alone, because a reset would undo what
    // HideTimerNearEnd has set.
    if (!isNearEnd) _timerNearEndSwitch->SetState(0);

    // Less time left than the line lasts means that it has begun. For a line of 600 seconds, 700
    // left means waiting for the start, and 500 left means counting down. Lines that are over come
    // here as well, but get no threshold.
    if (left < _lineDuration) {
        _timer->SetTimer(GameServices::GetCurrentTimestamp, EndTimestamp(),
                         framework::Bind<&BattleLineSlot::UpdateResult>(this));
        if (left > 0 && margin > 0)
            _timer->AddThreshold(margin, framework::Bind<&BattleLineSlot::HideTimerNearEnd>(this));
        return;
    }
    _timer->StopAndHideTimer();
    _updateCoroutine =
        GameServices::CallAt(_startTimestamp, framework::Bind<&BattleLineSlot::UpdateTimer>(this));
}

void BattleLineSlot::OnEnable() {
    Listen(this);
    _isInViewport.reset();
}

void BattleLineSlot::OnDisable() {
    StopListening(this);
    StopRoutine(_updateCoroutine);
}

void BattleLineSlot::Update() {
    if (!_isMyLine) return;
    const auto* const scroll = Owner().GetInParents<engine::ScrollRect>();
    if (!scroll) return;
    const bool isInViewport = Owner().WorldBounds().Overlaps(scroll->Viewport().WorldBounds());
    // An empty optional differs from both true and false, so the first check raises the event even
    // if the slot is out of view.
    if (std::exchange(_isInViewport, isInViewport) != isInViewport) _onEnteredViewport.Raise(isInViewport);
}

void BattleLineSlot::ShowScorers(Updates updates) {
    for (const auto& update : updates) {
        // An update may be null or may not concern this line; both are skipped.
        const auto* const line = update ? update->FindLine(LineIndex()) : nullptr;
        if (line) _scoringUsers->AddScores(line->fullTeam1, line->fullTeam2);
    }
}

}  // namespace client
