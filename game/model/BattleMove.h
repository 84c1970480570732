#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

namespace game::model {

/// The faces of a die, and the possible results of a roll.
enum class RollSlotType : std::int32_t { None, Attack, Crit, Energy, Xp, BigXp, Shield, Gift };

}  // namespace game::model

namespace engine {
template <>
struct EnumNames<game::model::RollSlotType> {
    using enum game::model::RollSlotType;
    static constexpr std::pair<std::string_view, game::model::RollSlotType> VALUES[] = {
        {"None", None}, {"Attack", Attack}, {"Crit", Crit},     {"Energy", Energy},
        {"Xp", Xp},     {"BigXp", BigXp},   {"Shield", Shield}, {"Gift", Gift}};
};
}  // namespace engine

namespace game::model {

class CritResult : public framework::NodeOf<CritResult> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsBlocked() const { return blocked == 1; }

    std::int32_t blocked = 0;
    std::int64_t opponentId = 0;
    std::int64_t score = 0;
    std::int32_t opponentShieldsLeft = 0;
    std::int64_t xp = 0;
    std::int64_t xpKill = 0;
};

/// The player's latest roll.
class BattleMove : public framework::NodeOf<BattleMove> {
public:
    static void Describe(framework::NodeTable& table);

    /// Keeps the roll while a tutorial is running.
    void Clear() override;

    /// Whether there is a face for each of the three dice. Without the faces, the dice can't land.
    bool CanBeShown() const;

    /// Whether the update with this roll also contained a level-up. Reset when the player collects the new
    /// level's rewards.
    bool wasLevelUp = false;
    /// Set if the player has left the line or rolled again. Dice that haven't begun to show the result ignore
    /// it.
    bool wasMissed = false;
    /// Set when a popup shows the player's new position in the guild.
    bool changedGuildRankingPosition = false;
    /// The face that each die shows.
    std::shared_ptr<framework::Array<RollSlotType>> slots;
    framework::Leaf<RollSlotType> type;
    framework::Leaf<std::int64_t> amount;
    std::shared_ptr<CritResult> critResult;

protected:
    /// Resets type and amount if there is a new roll. The server may leave them out if the dice brought
    /// nothing, and the previous roll's values mustn't remain.
    bool UpdateInternal(const framework::Bridge& other, bool keepDeleted) override;
};

}  // namespace game::model
