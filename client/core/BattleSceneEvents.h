#pragma once

#include <cstdint>
#include <vector>

#include "framework/core/IEventData.h"
#include "game/model/BattleData.h"

/// Events between the battle panels and the battle scene.
namespace client {

struct ScheduleHeroAttackEventData final : framework::IEventData {
    ScheduleHeroAttackEventData(std::int64_t attacker, std::int64_t opponent)
        : attackerId(attacker), opponentId(opponent) {}

    const std::int64_t attackerId;
    const std::int64_t opponentId;
};

struct SkipHeroAttackEventData final : framework::IEventData {
    explicit SkipHeroAttackEventData(std::int64_t attacker) : attackerId(attacker) {}

    const std::int64_t attackerId;
};

struct ScoreUpdatedEventData final : framework::IEventData {
    ScoreUpdatedEventData(std::int64_t first, std::int64_t second) : score1(first), score2(second) {}

    const std::int64_t score1;
    const std::int64_t score2;
};

/// The current fighters. `teamWon` is 1 or 2, or 0 if neither team has won.
struct BattleHeroesEventData final : framework::IEventData {
    using Team = std::vector<game::model::BattleData::Fighter>;

    BattleHeroesEventData(std::int64_t battle, Team first, Team second, bool isInitial, std::int32_t winner)
        : battleId(battle),
          team1(std::move(first)),
          team2(std::move(second)),
          initialSetup(isInitial),
          teamWon(winner) {}

    const std::int64_t battleId;
    const Team team1;
    const Team team2;
    const bool initialSetup;
    const std::int32_t teamWon;
};

/// The scene now shows these fighters, or as many of them as it has places for.
struct BattleHeroesUpdatedEventData final : framework::IEventData {
    using Team = BattleHeroesEventData::Team;

    BattleHeroesUpdatedEventData(Team first, Team second)
        : team1(std::move(first)), team2(std::move(second)) {}

    const Team team1;
    const Team team2;
};

}  // namespace client
