#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

namespace game::model {

/// What a die can show, and what a roll comes to.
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

/// How the player's critical attack went.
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

/// What the player rolled last.
class BattleMove : public framework::NodeOf<BattleMove> {
public:
    static void Describe(framework::NodeTable& table);

    /// Does nothing during a tutorial, which plays with rolls of its own.
    void Clear() override;

    /// Whether there is a face for each of the three dice, which can't land without.
    bool CanBeShown() const;

    /// The same reply brought a level-up.
    bool wasLevelUp = false;
    /// Set when a popup tells of it.
    bool changedGuildRankingPosition = false;
    /// One for each die.
    std::shared_ptr<framework::Array<RollSlotType>> slots;
    framework::Leaf<RollSlotType> type;
    framework::Leaf<std::int64_t> amount;
    std::shared_ptr<CritResult> critResult;

protected:
    /// A roll that comes to nothing may be told without type and amount, which mustn't be those of the last.
    bool UpdateInternal(const framework::Bridge& other, bool keepDeleted) override;
};

}  // namespace game::model
