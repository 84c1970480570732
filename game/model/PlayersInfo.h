#pragma once

#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/NodesById.h"
#include "game/model/PlayersHistory.h"

namespace game::model {

class GameSettings;
class PlayerMount;
class PlayerSeasonPassData;
class PlayerSkin;

/// A player's profile, usually another player's.
class PlayerInfo : public framework::NodeOf<PlayerInfo> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text Name() const;
    /// When the player was last online; 0 if that isn't known.
    std::int64_t LastTimestamp() const;
    /// Replaces the last online time until the server sends a later one.
    void SetOnlineTimestamp(std::int64_t timestamp) { _lastTimestamp = timestamp; }
    bool IsOnline(std::int64_t currentTimestamp, const GameSettings& settings) const;

    std::int64_t id = 0;
    framework::Leaf<std::int64_t> guildId;
    framework::Leaf<framework::Text> nameData;
    framework::BufferedLeaf<std::int64_t> energy;
    framework::BufferedLeaf<std::int32_t> shields;
    framework::BufferedLeaf<std::int64_t> xp;
    /// The XP at which the current level began.
    framework::BufferedLeaf<std::int64_t> xpForCurrentLevel;
    framework::Leaf<std::int64_t> xpForNextLevel;
    framework::Leaf<std::int64_t> xpSaveTimestamp;
    framework::Leaf<std::int32_t> level;
    framework::BufferedLeaf<std::int64_t> gems;
    std::shared_ptr<PlayerSkin> skin;
    framework::Leaf<framework::Text> infoMessage;
    framework::Leaf<std::int64_t> lastTimestampData;
    framework::Leaf<std::int64_t> avatarTimestamp;
    framework::Leaf<framework::Text> countryCode;
    std::shared_ptr<PlayerMount> mount;
    std::shared_ptr<PlayerSeasonPassData> seasonPassData;

protected:
    void BeforeUpdate() override;
    void OnUpdate() override;

private:
    std::int64_t _lastTimestamp = 0;
};

class PlayersInfo : public NodesById<PlayerInfo> {
public:
    PlayersInfo();

    std::shared_ptr<PlayerInfo> GetPlayer(std::int64_t id) const { return Get(id); }
};

}  // namespace game::model
