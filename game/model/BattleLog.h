#pragma once

#include "game/model/Battle.h"
#include "game/model/NodesById.h"

namespace game::model {

/// The battles of the player's guild, those that the player watches, and the boss events, by id. `now` is the
/// server's time.
class BattleLog : public NodesById<Battle> {
public:
    using Battles = std::vector<std::shared_ptr<Battle>>;

    BattleLog();

    /// Either kind; null when there is none.
    std::shared_ptr<Battle> GetBattle(std::int64_t id) const { return Get(id); }
    /// Both kinds.
    Battles GetAllBattles() const;

    /// The guild's battles that aren't over, also those to come, in the order of their start.
    Battles GetActiveBattles(std::int64_t myGuildId, std::int64_t now) const;
    /// The latest first.
    Battles GetFinishedBattles(std::int64_t myGuildId, std::int64_t now) const;
    /// What the home screen lists: ids of the active battles, then of the one that finished last.
    std::vector<std::int64_t> GetBattlesOrder(std::int64_t myGuildId, std::int64_t now) const;
    /// The first of them, or 0.
    std::int64_t GetCurrentBattle(std::int64_t myGuildId, std::int64_t now) const;

    Battles GetBossEvents() const;
    Battles GetActiveBossEvents(std::int64_t now) const;
    std::vector<std::int64_t> GetBossEventsOrder(std::int64_t now) const;
    std::optional<std::int64_t> GetCurrentBossEvent(std::int64_t now) const;
    Battles GetFinishedBossEvents(std::int64_t now) const;
    /// Those that haven't started, in the order of their start.
    Battles GetFutureEvents(std::int64_t now) const;

    /// Null when the player fights nowhere.
    std::shared_ptr<FighterLog> GetAnyBattleFighter(std::int64_t playerId) const;
    /// For a reload: the next full update of each battle drops those whom it doesn't mention.
    void MarkAllBattleFightersDirty() const;
    /// For when the guild's battles have been told: removes its others, and the boss events, that no update
    /// has mentioned since `BeginMentions`. What the player watches elsewhere stays.
    void DropForgottenBattles(std::int64_t myGuildId);

    void Clear() override;

    /// Until then a guild without a battle may have one.
    bool isListed = false;
    /// Grows whenever the server tells which battles there are, not only what happens in them.
    std::int32_t listings = 0;

protected:
    void OnUpdate() override;
};

}  // namespace game::model
