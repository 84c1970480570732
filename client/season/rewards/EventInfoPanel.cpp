/*
 * Shows a boss event in a popup with a timer and background, and decides whether to open that
 * popup. The opener looks for the current event in the battle log, skips it during tutorials or if
 * it was already seen, and passes the battle on in the config. The panel keeps that battle so that
 * GoToEvent can open the event's own panel after closing the popup.
 */
#include "client/season/rewards/EventInfoPanel.h"

#include <algorithm>

#include "client/core/BossEventConfigs.h"
#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEvents.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

// Returns null if there is no battle log or no boss event is current at this moment.
std::shared_ptr<game::model::Battle> FindCurrentEvent() {
    const auto* const log = GameServices::Data(&Root::battleLog);
    const auto current = log ? log->GetCurrentBossEvent(GameServices::GetCurrentTimestamp()) : std::nullopt;
    return current ? log->GetBattle(*current) : nullptr;
}

}  // namespace

void EventInfoPanel::Describe(engine::Descriptor<EventInfoPanel>& d) {
    using Panel = EventInfoPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_background, &Panel::_timer, &Panel::_eventEndedSwitch>();
    d.Methods<&Panel::GoToEvent>();
}

void EventInfoPanel::GoToEvent() {
    Close();
    // Without a battle, the panel gets the event id 0.
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = _battle ? _battle->id : 0});
}

std::shared_ptr<game::model::StaticBossEvent> EventInfoPanel::GetAssociatedBossEvent(
    const game::model::Battle& battle) {
    const auto* const events = GameServices::Data(&Root::staticBossEvents);
    return events ? events->Get(ValueOf(battle.eventId)) : nullptr;
}

void EventInfoPanel::Setup(const EventInfoConfig& config) {
    HomePopup::Setup(config);
    // Clears the state that an earlier event's timer may have left behind.
    _eventEndedSwitch->SetState(false);
    _battle = config.eventBattle;
    if (!_battle) return;
    const auto onEnd = [this] { _eventEndedSwitch->SetState(true); };
    _timer->SetTimer(GameServices::GetCurrentTimestamp, ValueOf(_battle->endTimestamp),
                     framework::Bind(this, onEnd));
    const auto event = GetAssociatedBossEvent(*_battle);
    // An event that isn't in the static data gets the asset id 0.
    _background->Setup(event ? ValueOf(event->popupBackgroundAssetId) : 0);
}

void EventInfoOpener::OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) {
    const auto battle = GameServices::IsAnyTutorialActive() ? nullptr : FindCurrentEvent();
    const auto event = battle ? EventInfoPanel::GetAssociatedBossEvent(*battle) : nullptr;
    // Covers the tutorial, no current event and an event without static data, as each leaves this
    // null.
    if (!event) return onOpen(false);
    const auto* const localData = GameServices::LocalData();
    if (localData && std::ranges::count(localData->seenSeasonEventPopups.Get(), battle->id) > 0)
        return onOpen(false);
    // Takes over onOpen, so the returns that call it directly must stay above this line. The id is
    // copied for use when the popup's result arrives.
    const auto remember = [onOpen = std::move(onOpen), id = battle->id](bool isOpened) {
        auto* const localData = GameServices::LocalData();
        // Only a popup that really opened is remembered, so a failed attempt can be repeated. The
        // new list holds just this id.
        if (isOpened && localData) localData->seenSeasonEventPopups.Set({id});
        onOpen(isOpened);
    };
    Open(PanelType::EventInfo, framework::MakeConfig(EventInfoConfig{battle, std::move(onClose)}), remember);
}

}  // namespace client
