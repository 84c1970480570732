#pragma once

#include <compare>

#include "game/model/Fighters.h"
#include "game/model/TeamScores.h"

namespace game::model {

class Battle;

/// The rules of a battle, which calculate what screens show of it. `myGuildId` is the player's guild. If it
/// is the battle's second guild, teams and scores are swapped, so that the player's side comes first.
class BattleActionsBase {
public:
    struct LineTimestamps {
        std::int64_t start = 0;
        std::int64_t end = 0;
    };
    using FighterList = std::vector<std::shared_ptr<FighterLog>>;
    /// Both teams are empty if the battle has no data for the line.
    struct Teams {
        FighterList team1;
        FighterList team2;
    };
    /// The owners of a line. The other fighters are only counted, in `addTeam1` and `addTeam2`.
    struct LineFighters : Teams {
        std::int32_t addTeam1 = 0;
        std::int32_t addTeam2 = 0;
    };

    virtual ~BattleActionsBase() = default;

    /// Called by the battle when its data has changed.
    virtual void ForgetCaches() {}

    virtual std::int64_t GetStartTimestamp() const = 0;
    virtual std::int64_t GetEndTimestamp() const = 0;
    virtual bool IsMyBattle(std::optional<std::int64_t> myGuildId) const = 0;
    virtual bool IsLineFinished(std::int32_t lineIndex, std::int64_t now) const = 0;
    virtual LineTimestamps GetLineTimestamps(std::int32_t lineIndex) const = 0;
    virtual TeamScores GetLineScore(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const = 0;
    /// With `swap`, the player's guild comes first if it takes part.
    virtual std::int64_t GetGuild1(std::optional<std::int64_t> myGuildId, bool swap) const = 0;
    virtual std::int64_t GetGuild2(std::optional<std::int64_t> myGuildId, bool swap) const = 0;
    virtual bool IsSkirmishModeActive(std::int32_t lineIndex, std::int64_t now) const = 0;
    /// Returns the fighters in the order in which they were added to the line.
    virtual Teams GetTeams(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const;

    /// Whether teams and scores are swapped for this guild.
    bool IsSecondGuild(std::optional<std::int64_t> myGuildId) const;

    const BattleLines::Entries& GetAllLines() const;
    /// Null if the player isn't on the line.
    std::shared_ptr<FighterLog> GetFighterAtLine(std::int64_t fighterId, std::int32_t lineIndex) const;
    /// Returns the player's entry on one of the lines, or null.
    std::shared_ptr<FighterLog> GetFighterAtRandomLine(std::int64_t id) const;

    /// Sorted by score, highest first.
    LineFighters GetLineFighters(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const;
    /// Returns all fighters, sorted by `CompareFighters`.
    Teams GetRankedFighters(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const;
    /// Returns "less" if `a` ranks before `b`. Line owners come first, and then higher scores.
    static std::strong_ordering CompareFighters(const FighterLog& a, const FighterLog& b);
    /// Returns the player's place in their team, counted from 1, or 0 if the player isn't on the line.
    /// `delayedScore` is the part of the player's score that isn't shown yet. If it isn't 0, returns the
    /// place of the first fighter behind the player who has no more points than the player's shown score, or
    /// 0 if there is none.
    std::int32_t GetPlace(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex,
                          std::int64_t playerId, std::int64_t delayedScore) const;

protected:
    explicit BattleActionsBase(const Battle& battle) : _battle(battle) {}

    /// Null if the battle has no data for the line.
    const Fighters* FindLine(std::int32_t lineIndex) const;

    const Battle& _battle;
};

}  // namespace game::model
