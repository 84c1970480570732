/*
 * Shows whether a boss event is on, counts down to its end and opens its panel. Refresh works out
 * the whole state anew on enabling, after a change of the battle log and as the timer's callback.
 * Battle log events are heard only while the component is enabled, so enabling also has to
 * refresh.
 */
#include "client/events/BossEventEntrance.h"

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/events/BossEventConfigs.h"
#include "framework/core/Bind.h"
#include "game/model/BattleLog.h"
#include "game/model/Root.h"

namespace client {

void BossEventEntrance::Describe(engine::Descriptor<BossEventEntrance>& d) {
    d.RequiredFields<&BossEventEntrance::_isOpen, &BossEventEntrance::_timer>();
    d.Methods<&BossEventEntrance::Enter>();
}

void BossEventEntrance::Enter() {
    PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = _eventId});
}

void BossEventEntrance::OnEnable() {
    Listen(this);
    Refresh();
}

void BossEventEntrance::OnDisable() {
    StopListening(this);
}

void BossEventEntrance::Refresh() {
    const auto* const battles = GameServices::Data(&game::model::Root::battleLog);
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    _eventId = battles ? battles->GetCurrentBossEvent(now).value_or(0) : 0;
    // An id other than 0 proves that `battles` isn't null. Without an event, `end` is 0, so the
    // entrance is closed and the timer hidden.
    const auto event = _eventId != 0 ? battles->GetBattle(_eventId) : nullptr;
    const std::int64_t end = event ? event->Actions().GetEndTimestamp() : 0;
    _isOpen->SetState(now < end);
    if (now < end)
        _timer->SetTimer(GameServices::GetCurrentTimestamp, end,
                         framework::Bind<&BossEventEntrance::Refresh>(this));
    else
        _timer->StopAndHideTimer();
}

}  // namespace client
