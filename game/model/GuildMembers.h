#pragma once

#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/NodesById.h"

namespace game::model {

class GameSettings;
class PlayerMount;
class PlayerSkin;

/// A player as a member of a guild. Bots have negative ids.
class GuildMember : public framework::NodeOf<GuildMember> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text Name() const;
    /// When the member was last online; 0 if that isn't known.
    std::int64_t LastTimestamp() const;
    /// Replaces the last online time until the next update of this member.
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
    /// Returns all members, sorted by `GuildMembersComparer`.
    std::vector<Member> GetMembers() const;
    /// Returns the first of `GetMembers`, but a bot only if there is no other member. Null if there is no one
    /// to return.
    Member GetTheBestMember(bool ignoreMyself, std::int64_t playerId) const;

    /// Sorts by level, highest first, and then by who reached that level earlier.
    static bool GuildMembersComparer(const Member& x, const Member& y);
};

}  // namespace game::model
