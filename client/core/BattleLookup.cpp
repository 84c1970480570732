/*
 * Answers questions about battles from the battle log and the static boss data in the state tree.
 * Each finder first fetches its table and returns null if that is missing. Whatever depends on the
 * schedule uses the time from GameServices instead of reading a clock itself.
 */
#include "client/core/BattleLookup.h"

#include "client/core/GameServices.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEvents.h"
#include "game/model/Root.h"

namespace client {

std::shared_ptr<game::model::Battle> FindBattle(std::int64_t id) {
    const auto* const battles = GameServices::Data(&game::model::Root::battleLog);
    return battles ? battles->GetBattle(id) : nullptr;
}

std::shared_ptr<game::model::Battle> FindCurrentBattle(std::int64_t guildId) {
    const auto* const battles = GameServices::Data(&game::model::Root::battleLog);
    return battles
               ? battles->GetBattle(battles->GetCurrentBattle(guildId, GameServices::GetCurrentTimestamp()))
               : nullptr;
}

std::shared_ptr<game::model::Battle> FindCurrentBossEvent() {
    const auto* const battles = GameServices::Data(&game::model::Root::battleLog);
    const auto current =
        battles ? battles->GetCurrentBossEvent(GameServices::GetCurrentTimestamp()) : std::nullopt;
    // `current` only has a value if `battles` isn't null, so `battles` needs no second check.
    return current ? battles->GetBattle(*current) : nullptr;
}

std::shared_ptr<game::model::StaticBossEvent> FindBoss(const game::model::Battle* bossEvent) {
    const auto* const bosses = GameServices::Data(&game::model::Root::staticBossEvents);
    return bossEvent && bosses ? bosses->Get(ValueOf(bossEvent->eventId)) : nullptr;
}

bool IsBadMomentForPopups(const game::model::Battle& battle) {
    const std::int32_t lastLine = battle.linesCount ? battle.linesCount->Value() - 1 : 0;
    return battle.Actions().IsSkirmishModeActive(lastLine, GameServices::GetCurrentTimestamp());
}

}  // namespace client
