#pragma once

#include <span>

#include "server/World.h"

namespace server {

/// A request and the reply to it. Changes in the world that concern the player are added to the reply
/// automatically. `Add` is for everything else.
struct Call {
    World& world;
    /// The player who sent the request. If the request needs no login, only the id is set, and may be 0.
    Player& player;
    const Json& request;
    Json& reply;

    std::int64_t Number(std::string_view name) const { return Value(request, name); }
    std::string Text(std::string_view name) const { return server::Text(At(request, {name})); }
    /// Returns a text in the player's language.
    std::string Translate(std::string_view tag) const { return world.Translate(tag, player.language); }
    void Add(std::string_view key, const Json& value) { Merge(reply, Nested({key}, value), true); }
    /// Copies these keys of a tree into the reply.
    void Add(const Json& tree, Path keys);
    /// Adds a person's profile, if they exist.
    void AddProfile(std::int64_t id);
    void AddGuild(std::int64_t id, bool withMembers);
    /// Adds the applications to join a guild, and the applicants' profiles.
    void AddApplications(std::int64_t guild);
    /// Adds a battle and the guilds in it. `withFighters` includes the fighters and the guilds' members,
    /// which are most of the data.
    void AddBattle(const std::string& id, bool withFighters);
};

struct Request {
    std::string_view task;
    void (*answer)(Call&);
};

/// Identifies a conversation: {boss event, other guild}. At most one is set; both are 0 for the guild's own
/// chat.
using Conversation = std::pair<std::int64_t, std::int64_t>;
/// Returns the conversation that a message belongs to. `seen` is the message as `World::ChatFor` returned it.
Conversation ConversationOf(const Json& seen);
/// Adds the latest messages of the requested conversation, or of all conversations. The request's "offset"
/// skips that many of the newest.
void SendChat(Call& call);
/// Pins a message to the top of its guild's chat until `end`, replacing any other. 0 unpins it.
void Pin(World& world, std::int64_t guild, const std::string& key, std::int64_t end);

std::span<const Request> StartRequests();
std::span<const Request> BattleRequests();
std::span<const Request> GuildRequests();
std::span<const Request> PlayerRequests();
std::span<const Request> ShopRequests();

}  // namespace server
