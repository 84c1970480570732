#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/model/TeamScores.h"

namespace game::model {

class FighterLog;

/// What one reply changes in the battle that a screen follows, and in the player by a roll: taken before the
/// reply is merged, while the old values are still known.
class BattleData {
public:
    /// A fighter as it was when the data was taken.
    struct Fighter {
        static Fighter CreateFrom(std::int64_t battleId, std::int32_t lineIndex, const FighterLog& log);
        /// Line owners, then the others; the highest score first.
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

    /// Team 1 is the player's side, where the player takes part.
    struct Line {
        std::string ToString() const;

        std::int32_t lineIndex = -1;
        std::int64_t prevScoreTeam1 = 0;
        std::int64_t prevScoreTeam2 = 0;
        std::int64_t currentScoreTeam1 = 0;
        std::int64_t currentScoreTeam2 = 0;
        /// Only those whom the reply mentions.
        std::vector<Fighter> fightersTeam1;
        std::vector<Fighter> fightersTeam2;
        /// Everybody as they stand after it, by rank.
        std::vector<Fighter> fullTeam1;
        std::vector<Fighter> fullTeam2;
    };

    BattleData(std::int32_t update, std::int32_t request) : updateNumber(update), requestId(request) {}

    /// Null when the reply doesn't mention the line.
    const Line* FindLine(std::int32_t index) const;
    std::optional<TeamScores> TryGetLineScore(std::int32_t index) const;
    std::optional<TeamScores> TryGetLineScoreChange(std::int32_t index) const;
    std::string ToString() const;

    /// The merge that brings these changes.
    std::int32_t updateNumber;
    /// The latest roll that had been sent by then.
    std::int32_t requestId;
    /// Such changes may have to wait until the dice have shown them.
    bool isMyPlayerData = false;

    /// Missing when there is only a roll's result.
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
