#pragma once

#include <cstdint>
#include <memory>

namespace game::model {
class Battle;
class StaticBossEvent;
}  // namespace game::model

namespace client {

/// Finds a guild battle or a boss event. Null if the battle log doesn't contain it.
std::shared_ptr<game::model::Battle> FindBattle(std::int64_t id);
/// The guild's current or next battle by schedule, otherwise the one that ended most recently. Null if there
/// is none.
std::shared_ptr<game::model::Battle> FindCurrentBattle(std::int64_t guildId);
/// The current or next boss event. Null if there is none.
std::shared_ptr<game::model::Battle> FindCurrentBossEvent();
/// The boss of a boss event. Null if `bossEvent` is null or its boss isn't known.
std::shared_ptr<game::model::StaticBossEvent> FindBoss(const game::model::Battle* bossEvent);
/// Whether a guild battle is running or a boss event is in its final phase. Flash offers and requests for a
/// rating check this, so that they don't disturb the player then.
bool IsBadMomentForPopups(const game::model::Battle& battle);

}  // namespace client
