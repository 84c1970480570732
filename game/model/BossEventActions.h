#pragma once

#include "game/model/BattleActionsBase.h"

namespace game::model {

/// The rules of a boss event: all players fight on one line and in one team.
class BossEventActions final : public BattleActionsBase {
public:
    explicit BossEventActions(const Battle& battle) : BattleActionsBase(battle) {}

    std::int64_t GetStartTimestamp() const override;
    std::int64_t GetEndTimestamp() const override;
    bool IsMyBattle(std::optional<std::int64_t>) const override { return true; }
    /// Still false at the end time itself, and true from the next second on.
    bool IsLineFinished(std::int32_t lineIndex, std::int64_t now) const override;
    LineTimestamps GetLineTimestamps(std::int32_t lineIndex) const override;
    TeamScores GetLineScore(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const override;
    std::int64_t GetGuild1(std::optional<std::int64_t> myGuildId, bool swap) const override;
    std::int64_t GetGuild2(std::optional<std::int64_t> myGuildId, bool swap) const override;
    bool IsSkirmishModeActive(std::int32_t lineIndex, std::int64_t now) const override;
    Teams GetTeams(std::optional<std::int64_t> myGuildId, std::int32_t lineIndex) const override;

    /// Returns when attacks become stronger.
    std::int64_t GetSkirmishModeTimestamp() const;
    /// Returns the ranking. The player is placed without the points in `delayedScore`, which aren't shown
    /// yet.
    FighterList GetFighters(std::int64_t playerId, std::int64_t delayedScore) const;
};

}  // namespace game::model
