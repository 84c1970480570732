#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/NodesById.h"

namespace game::model {

/// A player's achievements for one guild in one season.
class PlayerHistoryData : public framework::NodeOf<PlayerHistoryData> {
public:
    static void Describe(framework::NodeTable& table);

    bool GuildTrophyWon() const { return guildTrophies == 1; }
    bool PlayerTrophyWon() const { return playerTrophies == 1; }

    std::int32_t wonLines = 0;
    std::int32_t wonBattles = 0;
    std::int32_t guildTrophies = 0;
    std::int32_t bosses = 0;
    /// Battles in which the player crushed the most shields.
    std::int32_t tanks = 0;
    std::int32_t playerTrophies = 0;
};

class PlayerHistoryStats : public framework::NodeOf<PlayerHistoryStats> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::int64_t> guildId;
    framework::Leaf<std::int32_t> season;
    std::shared_ptr<PlayerHistoryData> data;
};

/// One player's seasons. A season can have several entries, each for another guild.
class PlayerHistory : public framework::Array<PlayerHistoryStats> {
public:
    using Season = std::vector<std::shared_ptr<PlayerHistoryStats>>;

    /// Newest season first.
    std::vector<Season> GetHistoryBySeason() const;

    std::int64_t id = 0;
};

class PlayersHistory : public NodesById<PlayerHistory> {
public:
    std::shared_ptr<PlayerHistory> GetPlayerHistory(std::int64_t id) const { return Get(id); }
};

}  // namespace game::model
