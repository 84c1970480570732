/*
 * Shows a battle from the state tree at once and asks the server for the rest. Setup draws what is
 * known and sends the request; OnBattle then draws the lines again and starts following all of
 * them. Battle log events redraw everything, while action events are only collected in
 * _dataUpdates until ShowLines hands them to the slots. The first time a battle is shown, the
 * panel scrolls to the player's own line, and the loading state is held until that is done.
 */
#include "client/battle/preview/BattlePreviewPanel.h"

#include <algorithm>

#include "client/battle/preview/LinesByWorth.h"
#include "client/core/BattleLookup.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Bind.h"
#include "framework/ui/Positioning.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/BattleLog.h"
#include "game/model/Events.h"

namespace client {

namespace {

/// With this many known lines, the battle is shown before the server has responded.
constexpr std::size_t ENOUGH_LINES = 10;

/// Returns whether the state tree contains all of the battle's lines. Other screens may have requested only
/// some.
bool AreAllLinesKnown(const game::model::Battle* battle) {
    const auto* const rules = battle ? battle->GetActions<game::model::BattleActions>() : nullptr;
    // The first test matters when both counts are 0, as 0 >= 0 would pass for complete. With 10 of
    // 12 lines the answer is false, with 12 of 12 true.
    return rules && rules->GetDetailedLinesCount() > 0 &&
           rules->GetDetailedLinesCount() >= rules->GetLinesCount();
}

std::vector<std::int32_t> KnownLines(const game::model::Battle* battle) {
    const auto* const rules = battle ? battle->GetActions<game::model::BattleActions>() : nullptr;
    return rules ? rules->GetLinesOrder() : std::vector<std::int32_t>();
}

}  // namespace

void BattlePreviewPanel::Describe(engine::Descriptor<BattlePreviewPanel>& d) {
    using Panel = BattlePreviewPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_scroll, &Panel::_slots3Pts, &Panel::_slots2Pts, &Panel::_slots1Pts,
                     &Panel::_otherWorth, &Panel::_header, &Panel::_info, &Panel::_isPreviewSwitch,
                     &Panel::_loading>();
    d.Fields<&Panel::_topArrow, &Panel::_bottomArrow>();
    d.Methods<&Panel::OnMySlotEnteredViewport>();
}

void BattlePreviewPanel::Close() {
    if (auto* const game = GameServices::Gameplay()) game->battleActions.DeleteBattleObserver(_battleId);
    PanelWith::Close();
}

void BattlePreviewPanel::RequestRefreshedData() {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    // The id is captured because the panel may have been set up for another battle by the time the
    // answer comes. OnBattle compares the two.
    const auto finish = [this, battleId = _battleId](bool success) { OnBattle(battleId, success); };
    game->battleActions.GetBattle(_battleId, _addObserver, framework::Bind(this, finish));
}

bool BattlePreviewPanel::ShouldPlayMusic() const {
    const Battle battle = FindBattle(_battleId);
    return battle && GameServices::GetCurrentTimestamp() < battle->Actions().GetEndTimestamp();
}

void BattlePreviewPanel::OnMySlotEnteredViewport(bool entered) {
    if (!_myLine || !_topArrow || !_bottomArrow) return;
    // The distance from the middle of the view to the middle of the line. At 300 the line lies
    // above and the top arrow shows, at -300 the bottom one; once the slot is in view, both are
    // hidden.
    const float way =
        _myLine->Owner().WorldBounds().Center().y - _scroll->Viewport().WorldBounds().Center().y;
    _topArrow->SetActive(!entered && way > 0);
    _bottomArrow->SetActive(!entered && way < 0);
}

void BattlePreviewPanel::OnEvent(const game::model::BattleActionEventData& event) {
    // Kept for the next ShowLines. Changes to other battles would otherwise be credited to lines
    // here with the same index.
    if (event.data && event.data->battleId == _battleId) _dataUpdates.push_back(event.data);
}

void BattlePreviewPanel::Setup(const BattlePreviewPanelConfig& config) {
    _battleId = config.battleId;
    _addObserver = config.addObserver;
    _isPreview = config.isPreview;
    _isPreviewSwitch->SetState(_isPreview);
    // Changes collected for the previous battle must go before Refresh passes them to the new
    // slots.
    _dataUpdates.clear();
    // Also reset before Refresh, or ShowLines would take the lines known so far as final.
    _isAnswered = false;
    Refresh();
    // Set after Refresh, because ShowLines may end the loading state. With 6 known lines the panel
    // stays in it for now, with 10 they are shown right away.
    if (KnownLines(FindBattle(_battleId).get()).size() < ENOUGH_LINES) _loading->SetState(1);
    RequestRefreshedData();
}

void BattlePreviewPanel::OnEnable() {
    Listen(this);
    _dataUpdates.clear();
    Refresh();
}

void BattlePreviewPanel::OnDisable() {
    StopListening(this);
    // Stop observing here, too, because another screen may replace this popup without calling `Close`.
    auto* const game = GameServices::Gameplay();
    if (_isPreview && game) game->battleActions.DeleteBattleObserver(_battleId);
}

void BattlePreviewPanel::Refresh() {
    const Battle battle = FindBattle(_battleId);
    ShowLines(battle);
    ShowHeader(battle);
    ShowInfo(battle);
}

void BattlePreviewPanel::ShowLines(const Battle& battle) {
    const Lines lines = KnownLines(battle.get());
    const LinesByWorth kinds(lines);
    // Read before ScrollToMyLine records the battle, because FinishLoading below must still know
    // whether this is the first time.
    const bool hadScrolled = HasScrolled();
    // SetupLines sets this only when it meets the player's line, so an old slot would otherwise
    // remain here.
    _myLine = nullptr;
    SetupLines(battle, *_slots3Pts, kinds.three);
    SetupLines(battle, *_slots2Pts, kinds.two);
    SetupLines(battle, *_slots1Pts, kinds.others);
    _otherWorth->SetState(!kinds.areOthersWorthOne);
    // The slots have shown these changes; keeping them would show the same scorers again at the
    // next refresh.
    _dataUpdates.clear();
    // More lines may still arrive and move the slots, so don't scroll or end the loading state
    // yet.
    if (!_isAnswered && !AreAllLinesKnown(battle.get())) return;
    if (!hadScrolled && _myLine) ScrollToMyLine();
    if (!lines.empty()) FinishLoading(!hadScrolled);
}

void BattlePreviewPanel::SetupLines(const Battle& battle, framework::Slots& slots, const Lines& lines) {
    const auto* const rules = battle ? battle->GetActions<game::model::BattleActions>() : nullptr;
    const std::int64_t myId = MyId();
    const std::int32_t myLine = rules ? rules->LineOwnerIndex(myId) : -1;
    slots.Owner().SetActive(!lines.empty());
    slots.RebuildSlots<BattleLineSlot>(lines, [&](BattleLineSlot& slot, std::int32_t line) {
        if (line == myLine) _myLine = &slot;
        // KnownLines returns nothing without a battle, so there is no slot to fill when the
        // pointer is null.
        slot.Setup({*battle, line, line == myLine, MyGuildId(), _isPreview}, _dataUpdates);
    });
}

void BattlePreviewPanel::ShowHeader(const Battle& battle) const {
    const std::int64_t guild = MyGuildId();
    const std::int64_t guild1 = battle ? battle->Actions().GetGuild1(guild, true) : 0;
    const std::int64_t guild2 = battle ? battle->Actions().GetGuild2(guild, true) : 0;
    _header->Setup(battle, guild, GuildNameOf(guild1), GuildNameOf(guild2));
}

void BattlePreviewPanel::ShowInfo(const Battle& battle) const {
    // The info is filled only for battles of the player's guild; for others it is just hidden.
    const bool isMine = battle && battle->Actions().IsMyBattle(MyGuildId());
    _info->Owner().SetActive(isMine);
    if (isMine) _info->Setup(battle);
}

void BattlePreviewPanel::FinishLoading(bool isScrolling) {
    // Does nothing unless the panel is loading, so repeated calls are harmless.
    if (_loading->State() != 1) return;
    auto* const runner = GameServices::CoroutineRunner();
    if (!isScrolling || !runner) return _loading->SetState(0);
    const auto show = [this] { _loading->SetState(0); };
    // ScrollToMyLine moves the list after one frame, so waiting for two keeps the jump hidden.
    runner->ScheduleWithFrames(2, framework::Bind(this, show));
}

void BattlePreviewPanel::OnBattle(std::int64_t battleId, bool success) {
    // Ignore an answer for a battle that the panel no longer shows, or one that comes while it is
    // inactive.
    if (battleId != _battleId || !Owner().IsActive()) return;
    const Battle battle = FindBattle(_battleId);
    const bool isEmpty = KnownLines(battle.get()).empty();
    // A failed request closes the panel only if there is nothing to show. Lines that are already
    // known stay.
    if (isEmpty && !success) return Close();
    // Must be set before ShowLines, which otherwise returns early while lines are missing.
    _isAnswered = true;
    ShowLines(battle);
    // Don't wait for lines: a battle that hasn't started may have none yet.
    if (isEmpty) FinishLoading(false);
    // By now the player may have opened a line, whose screen follows only that line. Following all lines
    // would replace that.
    const bool isCovered = PanelsManager::GetShowedPanel<GamePanel>(PanelType::Battle) != nullptr;
    if (!isCovered) GameServices::Gameplay()->battleActions.ListenToBattleAllLines(battleId);
}

bool BattlePreviewPanel::HasScrolled() const {
    const auto* const local = GameServices::LocalData();
    // Without local data, the battle counts as not scrolled to yet.
    return local && std::ranges::find(local->scrolledToLines, _battleId) != local->scrolledToLines.end();
}

void BattlePreviewPanel::ScrollToMyLine() {
    // Recorded before the scroll happens, so that another refresh within the same frame doesn't
    // schedule a second one.
    if (auto* const local = GameServices::LocalData()) local->scrolledToLines.push_back(_battleId);
    auto* const runner = GameServices::CoroutineRunner();
    if (!runner) return;
    // Wait for the next frame, in which the new slots have their positions.
    runner->ScheduleWithFrames(1, framework::Bind(this, [this] {
                                   // Checked again, as a refresh in the meantime may have left the
                                   // player without a slot.
                                   if (_myLine)
                                       framework::Positioning::ScrollToCenterTarget(
                                           _scroll.Get(), &_myLine->Owner(),
                                           framework::Positioning::Axis::Vertical);
                               }));
}

}  // namespace client
