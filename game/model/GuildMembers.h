#pragma once

#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/NodesById.h"

namespace game::model {

class GameSettings;
class PlayerMount;
class PlayerSkin;

/// A player as a member of a guild; negative ids are bots.
class GuildMember : public framework::NodeOf<GuildMember> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text Name() const;
    /// When the member was last seen, by the latest that the server told; 0 when that isn't known.
    std::int64_t LastTimestamp() const;
    /// Holds until the server tells of this member again.
    void SetOnlineTimestamp(std::int64_t timestamp) { _onlineTimestamp = timestamp; }
    bool IsOnline(std::int64_t currentTimestamp, const GameSettings& settings) const;

    std::int64_t id = 0;
    framework::Leaf<framework::Text> nameData;
    framework::Leaf<std::int64_t> lastTimestampData;
    framework::Leaf<std::int32_t> level;
    framework::Leaf<bool> guildMaster;
    framework::Leaf<bool> deputy;
    framework::Leaf<std::int64_t> xp;
    std::shared_ptr<PlayerSkin> skin;
    framework::Leaf<std::int64_t> avatarTimestamp;
    framework::Leaf<framework::Text> countryCode;
    std::shared_ptr<PlayerMount> mount;
    framework::Leaf<std::int64_t> levelUpTimestamp;

private:
    std::int64_t _onlineTimestamp = 0;
};

/// The members of one guild by player id.
class GuildMembers : public NodesById<GuildMember> {
public:
    using Member = std::shared_ptr<GuildMember>;

    Member GetMember(std::int64_t id) const { return Get(id); }
    Member GetGuildMaster() const;
    std::vector<Member> GetDeputies() const;
    /// The highest ranked first.
    std::vector<Member> GetMembers() const;
    /// Bots count only when there is nobody else.
    Member GetTheBestMember(bool ignoreMyself, std::int64_t playerId) const;

    /// Whether x ranks before y: by level, then by who reached it earlier.
    static bool GuildMembersComparer(const Member& x, const Member& y);
};

}  // namespace game::model
