#include "client/home/HomeBadge.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void HomeBadge::Refresh() {
    using game::model::Root;
    _switch->SetState(0);
    auto* const runner = GameServices::CoroutineRunner();
    if (runner) runner->Stop(_switchingOn);
    if (GameServices::IsAnyTutorialActive()) return;
    const auto* const player = GameServices::Data(&Root::player);
    if (player && player->energySkirmishCanBeClaimed && player->energySkirmishCanBeClaimed->Value() <= 0)
        return;
    const auto* const log = GameServices::Data(&Root::battleLog);
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto battle =
        log ? log->GetBattle(log->GetCurrentBattle(player ? ValueOf(player->guildId) : 0, now)) : nullptr;
    if (!battle) return;
    const std::int64_t start = battle->Actions().GetStartTimestamp();
    const std::int64_t end = battle->Actions().GetEndTimestamp();
    if (start < 1 || end < 1 || now >= end) return;
    if (start < now) return _switch->SetState(1);
    const auto switchOn = framework::Bind(this, [this] { _switch->SetState(1); });
    if (runner)
        _switchingOn = runner->ScheduleWithTimestamp(switchOn, start, GameServices::GetCurrentTimestamp);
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
