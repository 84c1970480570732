#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/model/TeamScores.h"

namespace game::model {

class FighterLog;

/// The changes that one update makes to the battle that a screen follows, and to the player if the update
/// contains a roll. Collected before the update is merged, while the old values are still available.
class BattleData {
public:
    /// A copy of a fighter's data.
    struct Fighter {
        static Fighter CreateFrom(std::int64_t battleId, std::int32_t lineIndex, const FighterLog& log);
        /// Line owners come first, and then higher scores.
        static void SortByRank(std::vector<Fighter>& team);

        std::int64_t ScoreDiff() const { return currentScore - previousScore; }
        std::string ToString() const;

        std::int64_t id = 0;
        std::int64_t battleId = 0;
        std::int32_t lineIndex = 0;
        std::int64_t currentScore = 0;
        std::int64_t previousScore = 0;
        std::string name;
        bool lineOwner = false;
    };

    /// Team 1 is the player's side if the player's guild takes part.
    struct Line {
        std::string ToString() const;

        std::int32_t lineIndex = -1;
        std::int64_t prevScoreTeam1 = 0;
        std::int64_t prevScoreTeam2 = 0;
        std::int64_t currentScoreTeam1 = 0;
        std::int64_t currentScoreTeam2 = 0;
        /// Only the fighters that the update contains.
        std::vector<Fighter> fightersTeam1;
        std::vector<Fighter> fightersTeam2;
        /// All fighters after the update, sorted by rank.
        std::vector<Fighter> fullTeam1;
        std::vector<Fighter> fullTeam2;
    };

    BattleData(std::int32_t update, std::int32_t request) : updateNumber(update), requestId(request) {}

    /// Null if the update doesn't contain the line.
    const Line* FindLine(std::int32_t index) const;
    std::optional<TeamScores> TryGetLineScore(std::int32_t index) const;
    std::optional<TeamScores> TryGetLineScoreChange(std::int32_t index) const;
    std::string ToString() const;

    /// The number of the update that contains these changes; see `Bridge::UpdateNumber`.
    std::int32_t updateNumber;
    /// The id of the latest roll request that was sent before the update arrived.
    std::int32_t requestId;
    /// Whether the changes involve the player. Screens may then have to hold them back until the dice have
    /// landed.
    bool isMyPlayerData = false;

    /// Missing if there is only the result of a roll.
    std::optional<std::int64_t> battleId;
    std::vector<Line> lines;
    std::int64_t critAttackerId = 0;
    std::int64_t critOpponentId = 0;

    std::optional<std::int64_t> playerId;
    std::int64_t playerCurrentXp = 0;
    std::int64_t playerPreviousXp = 0;
    std::int64_t playerCurrentEnergy = 0;
    std::int64_t playerPreviousEnergy = 0;
};

}  // namespace game::model
