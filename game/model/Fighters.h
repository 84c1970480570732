#pragma once

#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

namespace game::model {

class PlayerMount;
class PlayerSkin;

/// A player's entry on one line of a battle.
class FighterLog : public framework::NodeOf<FighterLog> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text Name() const;
    bool IsLineOwner() const { return ValueOf(lineOwner) == 1; }
    bool IsInFirstTeam() const { return ValueOf(team) == 1; }

    framework::Leaf<std::int64_t> id;
    framework::Leaf<framework::Text> nameData;
    framework::Leaf<std::int64_t> score;
    framework::Leaf<std::int32_t> team;
    /// 0 for players who only help on someone else's line.
    framework::Leaf<std::int32_t> lineOwner;
    std::shared_ptr<PlayerSkin> skin;
    std::shared_ptr<PlayerMount> mount;
    framework::Leaf<std::int64_t> shieldsCrushed;
    /// When the player last crushed a shield.
    framework::Leaf<std::int64_t> shieldCrushedTimestamp;
    framework::Leaf<framework::Text> countryCode;

protected:
    /// Never lowers the points or the number of crushed shields: an update with lower values was delayed on
    /// its way.
    bool UpdateInternal(const framework::Bridge& other, bool keepDeleted) override;
};

/// The fighters on one line by player id.
class Fighters : public framework::MapFromArray<std::int64_t, FighterLog> {
public:
    /// Null if the player isn't on the line.
    std::shared_ptr<FighterLog> FindFighter(std::int64_t playerId) const;

protected:
    std::int64_t GetKey(const FighterLog& fighter) const override { return ValueOf(fighter.id); }
};

/// The fighters of each line by line index.
class BattleLines : public framework::Map<std::int32_t, Fighters> {};

}  // namespace game::model
