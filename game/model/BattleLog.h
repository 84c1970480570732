#pragma once

#include "game/model/Battle.h"
#include "game/model/NodesById.h"

namespace game::model {

/// The battles of the player's guild, other battles that the player watches, and the boss events, by id.
/// `now` is the server's time.
class BattleLog : public NodesById<Battle> {
public:
    using Battles = std::vector<std::shared_ptr<Battle>>;

    BattleLog();

    /// Finds guild battles and boss events. Null for an unknown id.
    std::shared_ptr<Battle> GetBattle(std::int64_t id) const { return Get(id); }
    /// Returns guild battles and boss events.
    Battles GetAllBattles() const;

    /// The guild's current and future battles, sorted by start.
    Battles GetActiveBattles(std::int64_t myGuildId, std::int64_t now) const;
    /// Latest first.
    Battles GetFinishedBattles(std::int64_t myGuildId, std::int64_t now) const;
    /// Returns the ids of the guild's active battles, and then of the one that has ended most recently.
    std::vector<std::int64_t> GetBattlesOrder(std::int64_t myGuildId, std::int64_t now) const;
    /// The first id of `GetBattlesOrder`, or 0 if there is none.
    std::int64_t GetCurrentBattle(std::int64_t myGuildId, std::int64_t now) const;

    Battles GetBossEvents() const;
    Battles GetActiveBossEvents(std::int64_t now) const;
    std::vector<std::int64_t> GetBossEventsOrder(std::int64_t now) const;
    std::optional<std::int64_t> GetCurrentBossEvent(std::int64_t now) const;
    Battles GetFinishedBossEvents(std::int64_t now) const;
    /// Boss events that haven't started, sorted by start.
    Battles GetFutureEvents(std::int64_t now) const;

    /// Returns the player's entry from any battle or boss event, or null.
    std::shared_ptr<FighterLog> GetAnyBattleFighter(std::int64_t playerId) const;
    /// Called before a reload: the next full update of each battle removes the fighters that it doesn't
    /// contain.
    void MarkAllBattleFightersDirty() const;
    /// Call this once the server has listed the guild's battles. Removes the boss events and the guild's
    /// battles that no update has mentioned since `BeginMentions`. Other battles that the player watches
    /// stay.
    void DropUnmentionedBattles(std::int64_t myGuildId);

    void Clear() override;

    /// Whether the server has listed the guild's battles. Until then, the guild may have battles that are
    /// missing here.
    bool areGuildBattlesLoaded = false;
    /// Grows with each update that contains the start time of a battle, or no battles at all. Updates that
    /// only report what happens in battles, such as scores, don't count.
    std::int32_t listUpdates = 0;

protected:
    void OnUpdate() override;
};

}  // namespace game::model
