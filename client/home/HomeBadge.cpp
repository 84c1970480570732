#include "client/home/HomeBadge.h"

#include "client/core/GameServices.h"
#include "client/home/SkirmishEnergy.h"
#include "framework/core/Bind.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"

namespace client {

void HomeBadge::Refresh() {
    _switch->SetState(0);
    auto* const runner = GameServices::CoroutineRunner();
    if (runner) runner->Stop(_switchingOn);
    if (GameServices::IsAnyTutorialActive()) return;
    const auto time = SkirmishEnergy::FindBattleTime();
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    if (!time || SkirmishEnergy::IsClaimed() || now >= time->end) return;
    if (time->start < now) return _switch->SetState(1);
    const auto switchOn = framework::Bind(this, [this] { _switch->SetState(1); });
    if (runner)
        _switchingOn =
            runner->ScheduleWithTimestamp(switchOn, time->start, GameServices::GetCurrentTimestamp);
}

void HomeBadge::OnEnable() {
    Listen(this);
    Refresh();
}

void HomeBadge::OnDisable() {
    StopListening(this);
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_switchingOn);
}

}  // namespace client
