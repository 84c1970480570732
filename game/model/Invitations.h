#pragma once

#include <set>

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/NodesById.h"

/// Invitations and applications to guilds, and the server's short responses to some requests.
namespace game::model {

class GuildInvitationSender : public framework::NodeOf<GuildInvitationSender> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t id = 0;
};

class GuildInvitationInfo : public framework::NodeOf<GuildInvitationInfo> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t id = 0;
};

class GuildInvitation : public framework::NodeOf<GuildInvitation> {
public:
    static void Describe(framework::NodeTable& table);

    /// Whether the server recommends the guild, without an invitation from a player. Updates don't change
    /// this value, except for the first one after `Clear`.
    bool IsAuto() const { return _isAuto > 0; }
    void Clear() override;

    std::int64_t id = 0;
    std::shared_ptr<GuildInvitationSender> sender;
    std::shared_ptr<GuildInvitationInfo> guild;

protected:
    bool UpdateInternal(const Bridge& other, bool keepDeleted) override;

private:
    std::int32_t _isAuto = 0;
    bool _isCleared = false;
};

class GuildInvitationList : public framework::Array<GuildInvitation> {
public:
    /// Returns the invitations that the player hasn't answered yet.
    std::vector<std::shared_ptr<GuildInvitation>> GetOpen() const;
    void Remove(std::int64_t id);

    /// The ids of the invitations that the player has answered, until the server has responded.
    std::set<std::int64_t> answered;
};

/// The invitation that arrived last.
class NewGuildInvitation : public framework::NodeOf<NewGuildInvitation, GuildInvitation> {
public:
    bool seen = false;

protected:
    void OnUpdate() override { seen = false; }
};

/// A player's application to join the guild.
class GuildApplication : public framework::NodeOf<GuildApplication> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t id = 0;
    framework::Leaf<std::int64_t> playerId;
    framework::Leaf<std::int64_t> guildId;
    framework::Leaf<std::int64_t> timestamp;
};

class GuildApplicationList : public NodesById<GuildApplication> {
public:
    // See `GuildInvitationList`.
    std::vector<std::shared_ptr<GuildApplication>> GetOpen() const;
    std::set<std::int64_t> answered;
};

/// The id of the application that the player has sent.
class GuildApplicationStatus : public framework::Primitive<std::int64_t> {
public:
    bool HasBeenSent() const { return Value() > 0; }
};

class GuildRecommendationStatus : public framework::Primitive<std::int32_t> {
public:
    bool ShowGuildRecommendationPopup() const { return Value() > 0; }
};

/// Why inviting another player to the guild failed. Empty if the invitation was sent.
class GuildInvitationStatus : public framework::Primitive<framework::Text> {};

/// Why the player can't use a name. Empty if the name is available.
class CheckName : public framework::Primitive<framework::Text> {
public:
    bool IsLastNameAvailable() const { return Value() == ""; }
};

class FriendCodeStatus : public framework::Primitive<framework::Text> {
public:
    bool IsCorrect() const { return Value() == "ok"; }
    framework::Text Error() const { return IsCorrect() ? std::nullopt : Value(); }
};

/// The response to a request to link an account of another platform.
class SetPlatformId : public framework::Primitive<framework::Text> {
public:
    /// Whether the account belongs to another player, so that the player has to confirm the link.
    bool NeedConfirm() const { return Value() == "need-confirm"; }
};

}  // namespace game::model
