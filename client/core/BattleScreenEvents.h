#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "framework/core/IEventData.h"
#include "game/model/BattleData.h"
#include "game/model/BattleMove.h"

/// What the dice, the battle panels and the battle scene tell each other.
namespace client {

/// A roll starts or has failed.
struct DiceRollEventData final : framework::IEventData {
    enum class ActionType : std::int32_t { None = 0, Start = 1, Error = 2 };

    explicit DiceRollEventData(ActionType a) : action(a) {}

    const ActionType action;
};

struct DiceAnimationFinishedEventData final : framework::IEventData {
    explicit DiceAnimationFinishedEventData(std::shared_ptr<const game::model::BattleMove> m)
        : move(std::move(m)) {}

    const std::shared_ptr<const game::model::BattleMove> move;
};

/// The dice have come to where the roll's result may be told.
struct ShowRollResultEventData final : framework::IEventData {
    explicit ShowRollResultEventData(std::shared_ptr<const game::model::BattleMove> m) : move(std::move(m)) {}

    const std::shared_ptr<const game::model::BattleMove> move;
};

/// What a roll came to, as the screens show it.
struct RollResultEventData final : framework::IEventData {
    std::vector<game::model::RollSlotType> slots;
    game::model::RollSlotType rewardType = game::model::RollSlotType::None;
    std::int64_t value = 0;
    /// Only for a critical attack.
    std::shared_ptr<const game::model::CritResult> critResult;
    /// Of the update that brought the roll.
    std::int32_t updateNumber = 0;
    bool wasLevelUp = false;
    std::optional<std::int64_t> battleId;
    std::optional<std::int32_t> lineNo;
    /// Seconds that the popup for a new level waits.
    float showLevelUpDelay = 0;
};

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

/// Who fights now. `teamWon` is 0 as long as none has.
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

/// The heroes stand in their places.
struct BattleHeroesUpdatedEventData final : framework::IEventData {
    using Team = BattleHeroesEventData::Team;

    BattleHeroesUpdatedEventData(Team first, Team second)
        : team1(std::move(first)), team2(std::move(second)) {}

    const Team team1;
    const Team team2;
};

/// The popup with what a purchase brought was closed.
struct PurchaseRewardsClaimedEventData final : framework::IEventData {
    explicit PurchaseRewardsClaimedEventData(bool canShow) : canShowChainedOffer(canShow) {}

    const bool canShowChainedOffer;
};

}  // namespace client
