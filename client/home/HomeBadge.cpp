#include "client/home/HomeBadge.h"

#include "client/core/GameServices.h"
#include "client/core/GuildBattle.h"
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
    const GuildBattle battle = GuildBattle::Find();
    if (!battle || SkirmishEnergy::IsClaimed()) return;
    if (battle.IsOn()) return _switch->SetState(1);
    const auto switchOn = framework::Bind(this, [this] { _switch->SetState(1); });
    if (runner)
        _switchingOn = runner->ScheduleWithTimestamp(switchOn, battle.Rules().GetStartTimestamp(),
                                                     GameServices::GetCurrentTimestamp);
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
