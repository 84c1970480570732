#pragma once

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/GuildBannerLook.h"
#include "game/model/GuildMembers.h"
#include "game/model/NodesById.h"

namespace game::model {

/// Players can join an open guild at once. For a closed one (`Close`), they have to apply or be invited.
enum class GuildType : std::int32_t { Close, Open };

class Guild : public framework::NodeOf<Guild> {
public:
    static void Describe(framework::NodeTable& table);

    /// Open unless the server says otherwise.
    model::GuildType GuildType() const;

    std::int64_t id = 0;
    framework::Leaf<framework::Text> name;
    std::shared_ptr<framework::Array<std::int64_t>> battleIds;
    framework::Leaf<framework::Text> description;
    framework::Leaf<std::int64_t> power;
    framework::Leaf<framework::Text> country;
    std::shared_ptr<GuildMembers> members;
    /// The server also sends this without `members`.
    framework::Leaf<std::int32_t> membersCount;
    std::shared_ptr<GuildBannerLook> banner;
    framework::Leaf<std::int32_t> reqLevel;
    /// Until this time, the guild master and the deputies can't write to all members again.
    framework::Leaf<std::int64_t> gmMessageCooldownTs;
    framework::Leaf<std::int64_t> pinExpiredTs;
    framework::Leaf<framework::Text> pinMessage;
    framework::Leaf<std::int32_t> division;
    framework::Leaf<std::int32_t> isOpen;
    framework::Leaf<std::int32_t> membersFromMyCountryCount;
    /// Grows with each further update of this guild.
    std::int32_t updates = 0;

protected:
    void OnUpdate() override { ++updates; }
};

/// The guilds that the client has data about, by id.
class Guilds : public NodesById<Guild> {
public:
    Guilds();

    std::shared_ptr<Guild> GetGuild(std::int64_t guildId) const { return Get(guildId); }
    std::vector<std::shared_ptr<Guild>> GetAll() const;
    /// Null if none of these guilds has the member, and for id 0.
    std::shared_ptr<GuildMember> FindGuildMember(std::int64_t id) const;
    std::shared_ptr<Guild> FindGuildByGuildMember(std::int64_t id) const;
    /// Called before a reload: the next complete list of a guild's members removes those who have left.
    void MarkAllGuildMembersDirty();
};

/// The ids of the guilds that the last search found.
class GuildSearchResult : public framework::Array<std::int64_t> {
public:
    /// Whether the client has emptied the list for a new search and no result has arrived yet.
    bool manualClear = false;

protected:
    void OnUpdate() override { manualClear = false; }
};

/// A guild that the player has left.
class GuildLeft : public framework::NodeOf<GuildLeft> {
public:
    static void Describe(framework::NodeTable& table);

    /// The player can join this guild again after this time.
    std::int64_t BlockEndTimestamp() const;

    framework::Leaf<std::int64_t> id;
    framework::Leaf<std::int64_t> timestamp;
};

class GuildsLeft : public framework::Array<GuildLeft> {
public:
    /// Null if the player hasn't left this guild, or may join it again.
    std::shared_ptr<GuildLeft> GetBlockedInfo(std::int64_t guildId, std::int64_t currentTimestamp) const;
};

class GuildHistoryTrophy : public framework::NodeOf<GuildHistoryTrophy> {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t seasonNo = 0;
    std::int32_t divisionNo = 0;
};

/// A player's achievements for the guild in all seasons.
class GuildHistoryTopPlayer : public framework::NodeOf<GuildHistoryTopPlayer> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::int64_t> id;
    framework::Leaf<std::int64_t> killed;
    framework::Leaf<std::int64_t> mvps;
    framework::Leaf<std::int64_t> seasons;
};

class GuildHistory : public framework::NodeOf<GuildHistory> {
public:
    static void Describe(framework::NodeTable& table);

    std::shared_ptr<framework::Array<GuildHistoryTrophy>> trophies;
    std::shared_ptr<framework::Array<GuildHistoryTopPlayer>> topPlayers;
};

class GuildsHistory : public framework::Map<std::int64_t, GuildHistory> {};

}  // namespace game::model
