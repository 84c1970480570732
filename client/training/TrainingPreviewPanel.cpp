/*
 * Shows a training battle before it is entered: header, info, and a slot for each line, grouped by
 * what the lines are worth. Setup finds the battle by its id and rebuilds all of this, and it also
 * copes with a battle that doesn't exist. The remaining calls direct the player's eye: Bump lifts
 * and pulses the header, ScrollUp moves through the lines, and AddCanvasToOutpost lifts a single
 * line after putting the header back.
 */
#include "client/training/TrainingPreviewPanel.h"

#include "client/battle/preview/LinesByWorth.h"
#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/training/TrainingLineSlot.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/ui/ResourceManager.h"

namespace client {

namespace {

// The index of the line to lift; slots with another index ignore the call.
constexpr std::int32_t OUTPOST = 9;
/// In front of the guild master's message, which darkens the screen, but behind alerts.
constexpr int HEADER_ORDER = 6;
constexpr float BUMP_SCALE = 1.1f;
constexpr float BUMP_SECONDS = 0.25f;
/// Where `ScrollUp` ends: slightly below the top.
constexpr float SCROLL_END = 0.9f;
constexpr int VERTICAL = 1;

}  // namespace

void TrainingPreviewPanel::Describe(engine::Descriptor<TrainingPreviewPanel>& d) {
    using Panel = TrainingPreviewPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_scroll, &Panel::_slots1Pts, &Panel::_slots2Pts, &Panel::_slots3Pts,
                     &Panel::_otherWorth, &Panel::_header, &Panel::_info, &Panel::_headerRect>();
    d.Fields<&Panel::_curve>();
}

void TrainingPreviewPanel::Bump(int times) {
    if (times < 1) return;
    // Repeated bumps share one canvas. It stays after the animation and keeps the header in front
    // until PutHeaderBack.
    if (!_headerCanvas) _headerCanvas = &_headerRect->Add<engine::Canvas>();
    _headerCanvas->SetOverrideSorting(true);
    _headerCanvas->SetSortingOrder(HEADER_ORDER);
    engine::Tween bump = engine::tween::Scale(*_headerRect, BUMP_SCALE, BUMP_SECONDS);
    // Each bump is one pass up and one down, so 2 bumps take 4 passes of 0.25 seconds, 1 second in
    // all.
    bump.SetYoyo(2 * times).SetRealTime();
}

void TrainingPreviewPanel::ScrollUp(float duration) {
    // The previous run leaves the scroll view disabled, so it has to be enabled again before it
    // moves.
    _scroll->SetEnabled(true);
    // Position 0 is the bottom and 1 the top, so each run starts from the lowest lines.
    _scroll->SetNormalizedPosition(VERTICAL, 0);
    engine::Tween scrolling = engine::tween::Value<float>(
        *_scroll, [this] { return _scroll->NormalizedPosition(VERTICAL); },
        [this](float position) { _scroll->SetNormalizedPosition(VERTICAL, position); }, SCROLL_END, duration);
    // Once disabled, the view stays where it stopped; Setup doesn't enable it again, but the next
    // ScrollUp does.
    scrolling.SetEase(_curve).OnComplete(this, [this] { _scroll->SetEnabled(false); });
}

void TrainingPreviewPanel::AddCanvasToOutpost() {
    PutHeaderBack();
    _slots3Pts->ExecuteOnEach<TrainingLineSlot>([](TrainingLineSlot& slot) { slot.AddCanvas(OUTPOST); });
}

void TrainingPreviewPanel::RemoveCanvasToOutpost() {
    _slots3Pts->ExecuteOnEach<TrainingLineSlot>([](TrainingLineSlot& slot) { slot.RemoveCanvas(OUTPOST); });
}

void TrainingPreviewPanel::Setup(const TrainingPreviewPanelConfig& config) {
    // The header may still be lifted from an earlier bump when the panel is set up again.
    PutHeaderBack();
    const auto battle = FindBattle(config.battleId);
    RefreshSlots(battle.get());
    const std::int64_t guild1 = battle ? battle->Actions().GetGuild1(MyGuildId(), true) : 0;
    const std::int64_t guild2 = battle ? battle->Actions().GetGuild2(MyGuildId(), true) : 0;
    _header->Setup(battle, MyGuildId(), GuildNameOf(guild1), GuildNameOf(guild2));
    const bool isMine = battle && battle->Actions().IsMyBattle(MyGuildId());
    _info->Owner().SetActive(isMine);
    // For a battle of other guilds the info is hidden and keeps its old contents.
    if (isMine) _info->Setup(battle);
}

void TrainingPreviewPanel::PutHeaderBack() {
    if (_headerCanvas) framework::ResourceManager::Destroy(*_headerCanvas);
    // Lets the next Bump add a new canvas, and makes repeated calls harmless.
    _headerCanvas = nullptr;
}

void TrainingPreviewPanel::RefreshSlots(const game::model::Battle* battle) {
    const auto* const rules = battle ? battle->GetActions<game::model::BattleActions>() : nullptr;
    // Without a battle the order is empty, so no group has lines and SetupLines hides them all.
    const LinesByWorth kinds(rules ? rules->GetLinesOrder() : Lines());
    SetupLines(battle, *_slots3Pts, kinds.three);
    SetupLines(battle, *_slots2Pts, kinds.two);
    SetupLines(battle, *_slots1Pts, kinds.others);
    // The last group takes all remaining lines, even if they aren't worth one point; the switch
    // marks that case.
    _otherWorth->SetState(!kinds.areOthersWorthOne);
}

void TrainingPreviewPanel::SetupLines(const game::model::Battle* battle, framework::Slots& slots,
                                      const Lines& lines) {
    const auto* const rules = battle ? battle->GetActions<game::model::BattleActions>() : nullptr;
    // -1 matches no line, so without rules no slot is marked as the player's.
    const std::int32_t myLine = rules ? rules->LineOwnerIndex(MyId()) : -1;
    slots.Owner().SetActive(!lines.empty());
    slots.RebuildSlots<TrainingLineSlot>(lines, [&](TrainingLineSlot& slot, std::int32_t line) {
        // Dereferences the battle for each line, so `lines` has to be empty whenever `battle` is
        // null. RefreshSlots ensures this by starting from an empty order.
        slot.Setup({*battle, line, line == myLine, MyGuildId()});
    });
}

}  // namespace client
