/*
 * Announces a boss event on the home screen and leads to its panel. The opener decides whether
 * there is something to announce and passes the battle on in the config. The panel keeps this
 * battle for its countdown, its background and the button. Which event has been announced is
 * stored in the local data, and only after the panel has opened.
 */
#include "client/events/EventInfoPanel.h"

#include <algorithm>

#include "client/core/BattleLookup.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Battle.h"
#include "game/model/BossEvents.h"

namespace client {

void EventInfoPanel::Describe(engine::Descriptor<EventInfoPanel>& d) {
    using Panel = EventInfoPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_background, &Panel::_timer, &Panel::_eventEndedSwitch>();
    d.Methods<&Panel::GoToEvent>();
}

void EventInfoPanel::GoToEvent() {
    Close();
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = _battle ? _battle->id : 0});
}

void EventInfoPanel::Setup(const EventInfoConfig& config) {
    HomePopup::Setup(config);
    // Undoes the state that `onEnd` may have left behind in an earlier use of the panel.
    _eventEndedSwitch->SetState(false);
    _battle = config.eventBattle;
    // Without a battle, the timer and the background stay as they are, and `GoToEvent` passes 0 as
    // the id.
    if (!_battle) return;
    const auto onEnd = [this] { _eventEndedSwitch->SetState(true); };
    _timer->SetTimer(GameServices::GetCurrentTimestamp, ValueOf(_battle->endTimestamp),
                     framework::Bind(this, onEnd));
    const auto boss = FindBoss(_battle.get());
    _background->Setup(boss ? ValueOf(boss->popupBackgroundAssetId) : 0);
}

void EventInfoOpener::OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) {
    const auto battle = GameServices::IsAnyTutorialActive() ? nullptr : FindCurrentBossEvent();
    // Also covers the case without a battle, so `battle` can be dereferenced below.
    if (!FindBoss(battle.get())) return onOpen(false);
    const auto* const localData = GameServices::LocalData();
    if (localData && std::ranges::count(localData->seenSeasonEventPopups.Get(), battle->id) > 0)
        return onOpen(false);
    // Remembers the event only if the popup has opened, so that a failed attempt can be repeated
    // later. `Set` replaces the whole list: after events 501 and 502, it contains just 502.
    const auto remember = [onOpen = std::move(onOpen), id = battle->id](bool isOpened) {
        auto* const localData = GameServices::LocalData();
        if (isOpened && localData) localData->seenSeasonEventPopups.Set({id});
        onOpen(isOpened);
    };
    Open(PanelType::EventInfo, framework::MakeConfig(EventInfoConfig{battle, std::move(onClose)}), remember);
}

}  // namespace client
