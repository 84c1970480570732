#pragma once

#include <cstdint>
#include <memory>

namespace game::model {
class Battle;
class StaticBossEvent;
}  // namespace game::model

namespace client {

/// Of either kind. Null for a battle that isn't known.
std::shared_ptr<game::model::Battle> FindBattle(std::int64_t id);
/// The guild's battle that is on, or else the next one. Null when there is none.
std::shared_ptr<game::model::Battle> FindCurrentBattle(std::int64_t guildId);
/// The boss event that is on, or else the next one. Null when there is none.
std::shared_ptr<game::model::Battle> FindCurrentBossEvent();
/// Whom a boss event is about. Null when that isn't known.
std::shared_ptr<game::model::StaticBossEvent> FindBoss(const game::model::Battle* bossEvent);
/// The heat of the battle's end, in which nobody wants to be disturbed.
bool IsLastLineInSkirmish(const game::model::Battle& battle);

}  // namespace client
