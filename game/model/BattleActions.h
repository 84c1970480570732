#pragma once

#include <span>

#include "game/model/BattleActionsBase.h"

namespace game::model {

/// The rules of a battle between two guilds. Its lines end one after another, and players can attack on any
/// line that hasn't ended.
class BattleActions final : public BattleActionsBase {
public:
    /// A player's points and crushed shields over all lines.
    struct PlayerScore {
        std::int64_t champion = 0;
        std::int64_t shields = 0;
    };
    struct BestPlayer {
        /// 0 if no player has a score above 0.
        std::int64_t playerId = 0;
        std::int64_t score = 0;
    };

    explicit BattleActions(const Battle& battle) : BattleActionsBase(battle) {}

    void ForgetCaches() override { _cachedScores.Clear(); }

    std::int64_t GetStartTimestamp() const override;
    std::int64_t GetEndTimestamp() const override;
    bool IsMyBattle(std::optional<std::int64_t> myGuildId) const override;
    bool IsLineFinished(std::int32_t lineIndex, std::int64_t now) const override;
    LineTimestamps GetLineTimestamps(std::int32_t lineIndex) const override;
    TeamScores GetLineScore(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const override;
    std::int64_t GetGuild1(std::optional<std::int64_t> myGuildId, bool swap) const override;
    std::int64_t GetGuild2(std::optional<std::int64_t> myGuildId, bool swap) const override;
    bool IsSkirmishModeActive(std::int32_t lineIndex, std::int64_t now) const override;

    /// Return the ids of the players whose pictures represent the first and the second side. The player's
    /// side is the first if it takes part.
    std::span<const std::int64_t> GetHeroPreviews1(std::optional<std::int64_t> myGuildId) const;
    std::span<const std::int64_t> GetHeroPreviews2(std::optional<std::int64_t> myGuildId) const;

    /// The number of lines for which the battle has data.
    std::int32_t GetDetailedLinesCount() const;
    std::int32_t GetLinesCount() const;
    /// Returns the indexes of the lines for which the battle has data, largest first.
    std::vector<std::int32_t> GetLinesOrder() const;
    /// Returns when the next line ends, among those for which the battle has data. Empty if all of them are
    /// over.
    std::optional<std::int64_t> TryGetNextLineEndTimestamp(std::int64_t now) const;
    std::int64_t GetSkirmishModeTimestampForLine(std::int32_t lineIndex) const;
    std::int64_t GetSkirmishModeTimestampForBattle() const { return GetStartTimestamp(); }

    /// The score of the whole battle.
    TeamScores GetResult(std::optional<std::int64_t> myGuildId) const;
    /// Returns the index of the line that the player owns, or -1.
    std::int32_t LineOwnerIndex(std::int64_t playerId) const;
    PlayerScore GetMyScore(std::int64_t playerId) const;
    BestPlayer GetBestChampionScore() const;
    /// Returns the player with the most crushed shields. In a tie, the one who crushed their last shield
    /// earlier.
    BestPlayer GetBestTankScore() const;

private:
    struct CachedScore : PlayerScore {
        std::int64_t latestCrushTimestamp = 0;
    };
    using CachedScores = framework::OrderedMap<std::int64_t, CachedScore>;

    bool IsFirstGuild(std::optional<std::int64_t> myGuildId) const;
    const CachedScores& GetScores() const;

    /// Filled when first needed after a change.
    mutable CachedScores _cachedScores;
};

}  // namespace game::model
