#pragma once

#include <span>

#include "server/World.h"

namespace server {

/// A request being answered. What happens in the world reaches the reply by itself; `Add` is for what is only
/// asked for.
struct Call {
    World& world;
    /// Who asks. Where no login is needed only the id counts, and may be 0.
    Player& player;
    const Json& request;
    Json& reply;

    std::int64_t Number(std::string_view name) const { return Value(request, name); }
    std::string Text(std::string_view name) const { return server::Text(At(request, {name})); }
    /// A text for whoever asks.
    std::string Say(std::string_view tag) const { return world.Say(tag, player.language); }
    void Add(std::string_view key, const Json& value) { Merge(reply, Nested({key}, value), true); }
    /// Copies these keys of a tree into the reply.
    void Add(const Json& tree, Path keys);
    /// Anybody's profile, if there is one.
    void AddProfile(std::int64_t id);
    void AddGuild(std::int64_t id, bool withMembers);
    /// Who wants to join a guild.
    void AddApplications(std::int64_t guild);
    /// The battle with its two guilds; the fighters make most of it.
    void AddBattle(const std::string& id, bool withFighters);
};

struct Request {
    std::string_view task;
    void (*answer)(Call&);
};

/// A boss event and another guild; only one of them is there, and neither within the reader's own guild.
using Conversation = std::pair<std::int64_t, std::int64_t>;
/// Where a message stands that `World::ChatFor` has let a player see.
Conversation ConversationOf(const Json& seen);
/// What has been said last, or before that: a page of the conversation that is asked for, or of each.
void SendChat(Call& call);
/// Keeps a message of a guild on top of its chat until then, in place of any other; 0 takes it off.
void Pin(World& world, std::int64_t guild, const std::string& key, std::int64_t end);

std::span<const Request> StartRequests();
std::span<const Request> BattleRequests();
std::span<const Request> GuildRequests();
std::span<const Request> PlayerRequests();
std::span<const Request> ShopRequests();

}  // namespace server
