#pragma once

#include <optional>
#include <span>
#include <string>

#include "game/actions/Actions.h"

namespace game {

namespace model {
class GuildMembers;
}

/// The settings of a guild that the player can choose when founding or editing it.
struct GuildSettings {
    std::string name;
    std::string description;
    /// The lowest level at which players may join.
    std::int32_t reqLevel = 0;
    bool isOpen = true;
};

/// Everything about guilds: chats, members, invitations, applications and gifts. In the functions that send,
/// load or translate messages, the id of another guild selects the chat with that guild, and a boss event's
/// id in the battle log selects the event's chat. `ShareCritAttack` and `ShareBattleLine` always write to the
/// chat of the player's guild; their `otherGuildId` is the guild whose banner the message shows.
class GuildActions final : public Actions {
public:
    using Actions::Actions;
    using OptionalId = std::optional<std::int64_t>;

    /// Requests the latest messages of each chat.
    void GetGuildChat(ResultCallback onFinish = {});
    /// Requests older messages of a single chat, of which `messagesCount` have already been loaded.
    void GetGuildChat(std::int32_t messagesCount, OptionalId guild2Id, OptionalId eventId,
                      ResultCallback onFinish = {});
    void SendGuildChat(std::string_view message, OptionalId otherGuildId = {}, OptionalId eventId = {},
                       ResultCallback onFinish = {});
    void TranslateGuildChat(std::uint64_t messageId, OptionalId otherGuildId, OptionalId eventId);
    void PinMessage(std::uint64_t messageId, bool pin);
    void ShareCritAttack(std::int64_t battleId, std::int64_t otherGuildId, std::int32_t lineNo,
                         std::string_view name, std::int32_t shields);
    void ShareBattleLine(std::int64_t battleId, std::int64_t otherGuildId, std::int32_t lineNo);

    /// Requests the guilds whose names match, and clears the previous result at once.
    void GuildsSearch(std::string_view name, std::string_view country, ResultCallback onFinish = {});
    /// Requests the guilds that the player has left.
    void GetGuildsLeft(ResultCallback onFinished = {});
    void GetGuildInfo(std::int64_t guildId, ResultCallback onFinish = {});
    void GetGuildHistory(std::int64_t guildId, ResultCallback onFinish = {});
    /// Reports how a guild recommendation was opened: "auto" if it opened by itself, "click" if the player
    /// opened it.
    void JoinPopupStatus(std::string_view type);

    /// After creating or joining a guild, the game restarts.
    void CreateGuild(const GuildSettings& guild, std::span<const std::int32_t> banner);
    void JoinGuild(std::int64_t guildId, OptionalId invitationId, ResultCallback onFinish,
                   bool showWelcomeInGuildAnimation);
    void EditGuild(const GuildSettings& guild, ResultCallback onGuildEdited);
    void SetGuildBannerLook(std::span<const std::int32_t> lookIds, ResultCallback onFinished = {});

    void RemoveGuildMember(std::int64_t guildMemberId, ResultCallback onRemoved);
    /// Only the guild master can do these, and only one at a time: the next has to wait for the server's
    /// response.
    void MakeGuildMaster(std::int64_t guildMemberId);
    void MakeDeputy(std::int64_t guildMemberId);
    void DemoteDeputy(std::int64_t guildMemberId);

    void GetInvitationList(ResultCallback onFinish = {});
    void InviteToGuild(std::int64_t playerId, ResultCallback onFinish);
    void RejectInvitationToGuild(std::int64_t invitationId);
    void GetApplicationList(ResultCallback onFinish = {});
    void ApplyToGuild(std::int64_t guildId, ResultCallback onFinish);
    void ConfirmGuildApplication(std::int64_t id);
    void RejectGuildApplication(std::int64_t id);

    /// Sends one of the gifts in `Root::giftSelect` to the player whom it is for. Returns false unless
    /// `number` is from 1 to 3.
    bool SendBattleGift(std::int32_t number);
    void GetGifts(ResultCallback onFinish = {});
    /// Removes the gift from the player's list at once.
    void CollectGift(std::int64_t id, ResultCallback onFinish = {});

    /// Call this after a login. Requests the lists that the login's response didn't contain, such as gifts,
    /// chat messages and members. `formerPlayerUpdates` is the value of `Player::updates` before the login.
    void RequestMissingLists(std::int32_t formerPlayerUpdates);

private:
    void AnswerApplication(std::int64_t id, std::string_view answer);
    /// Sends the player's answer to an invitation or an application, and hides the entry from now on. If the
    /// server refuses, or its response is lost, the entry is shown again and the list is requested.
    template <class TList>
    void Answer(std::shared_ptr<TList> model::Root::*list, std::int64_t id, NetworkMessage message,
                void (GuildActions::*getList)(ResultCallback));
    /// Returns the callback for a request whose response contains the whole list or, for the chat, the latest
    /// messages. The callback removes outdated entries with the list's `DropUnmentioned`.
    template <class TList>
    ResultCallback WithCompleteList(std::shared_ptr<TList> model::Root::*list, ResultCallback onFinish);
    /// Returns the callback for a change to members that is shown before the server has agreed. The callback
    /// requests the actual members if the server refuses, or if its response leaves the guild without a
    /// master.
    ResultCallback RequestMembersIfWrong(ResultCallback onFinished = {});
    /// Returns whether the player is the guild master and the id is valid. If so, also removes the player's
    /// mark as guild master, until the server sends it again.
    bool EnsureValidData(std::int64_t guildMemberId);
    std::shared_ptr<model::GuildMembers> Members(std::int64_t guildId) const;
    std::shared_ptr<model::GuildMembers> MyGuildMembers() const;
    bool HasName(const GuildSettings& guild) const;
};

}  // namespace game
