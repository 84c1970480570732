#pragma once

#include <compare>

#include "game/model/Fighters.h"
#include "game/model/TeamScores.h"

namespace game::model {

class Battle;

/// The rules of a battle: they answer what its screens show. `myGuildId` is the player's guild. Where it
/// fights as the second one, teams and scores are turned so that it comes first.
class BattleActionsBase {
public:
    struct LineTimestamps {
        std::int64_t start = 0;
        std::int64_t end = 0;
    };
    using FighterList = std::vector<std::shared_ptr<FighterLog>>;
    /// Both are empty for a line that isn't there.
    struct Teams {
        FighterList team1;
        FighterList team2;
    };
    /// Those who don't own the line are only counted.
    struct LineFighters : Teams {
        std::int32_t addTeam1 = 0;
        std::int32_t addTeam2 = 0;
    };

    virtual ~BattleActionsBase() = default;

    /// For the battle, when it has changed.
    virtual void ForgetCaches() {}

    virtual std::int64_t GetStartTimestamp() const = 0;
    virtual std::int64_t GetEndTimestamp() const = 0;
    virtual bool IsMyBattle(std::optional<std::int64_t> myGuildId) const = 0;
    virtual bool IsLineFinished(std::int32_t lineIndex, std::int64_t now) const = 0;
    virtual LineTimestamps GetLineTimestamps(std::int32_t lineIndex) const = 0;
    virtual TeamScores GetLineScore(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const = 0;
    /// With `swap` the player's guild comes first.
    virtual std::int64_t GetGuild1(std::optional<std::int64_t> myGuildId, bool swap) const = 0;
    virtual std::int64_t GetGuild2(std::optional<std::int64_t> myGuildId, bool swap) const = 0;
    virtual bool IsSkirmishModeActive(std::int32_t lineIndex, std::int64_t now) const = 0;
    /// In the order of the line.
    virtual Teams GetTeams(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const;

    /// Whether teams and scores are turned for this guild.
    bool IsSecondGuild(std::optional<std::int64_t> myGuildId) const;

    const BattleLines::Entries& GetAllLines() const;
    /// Null when the player isn't on the line.
    std::shared_ptr<FighterLog> GetFighterAtLine(std::int64_t fighterId, std::int32_t lineIndex) const;
    /// From the first line that has the player.
    std::shared_ptr<FighterLog> GetFighterAtRandomLine(std::int64_t id) const;

    /// By score, the highest first.
    LineFighters GetLineFighters(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const;
    /// Everybody, as `CompareFighters` orders them.
    Teams GetRankedFighters(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const;
    /// Less for the one who comes first: line owners, then higher scores.
    static std::strong_ordering CompareFighters(const FighterLog& a, const FighterLog& b);
    /// Place in the own team from 1 on, for the score without the part that isn't shown yet. 0 when the
    /// player isn't on the line or falls behind everybody.
    std::int32_t GetPlace(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex,
                          std::int64_t playerId, std::int64_t delayedScore) const;

protected:
    explicit BattleActionsBase(const Battle& battle) : _battle(battle) {}

    /// Null when the battle doesn't hold it.
    const Fighters* FindLine(std::int32_t lineIndex) const;

    const Battle& _battle;
};

}  // namespace game::model
