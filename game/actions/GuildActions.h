#pragma once

#include <optional>
#include <span>
#include <string>

#include "game/actions/Actions.h"

namespace game {

namespace model {
class GuildMembers;
}

/// What the player may decide about a guild.
struct GuildSettings {
    std::string name;
    std::string description;
    /// The lowest level of players who may join.
    std::int32_t reqLevel = 0;
    bool isOpen = true;
};

/// Everything around guilds: their chat, members, invitations and gifts. Another guild's id, or a boss
/// event's, chooses the chat that the player shares with them.
class GuildActions final : public Actions {
public:
    using Actions::Actions;
    using OptionalId = std::optional<std::int64_t>;

    /// The latest messages of each chat.
    void GetGuildChat(ResultCallback onFinish = {});
    void GetGuildChat(std::int32_t messagesCount, OptionalId guild2Id, OptionalId eventId,
                      ResultCallback onFinish = {});
    void SendGuildChat(std::string_view message, OptionalId otherGuildId = {}, OptionalId eventId = {},
                       ResultCallback onFinish = {});
    void TranslateGuildChat(std::uint64_t messageId, OptionalId otherGuildId, OptionalId eventId);
    void PinMessage(std::uint64_t messageId, bool pin);
    void ShareCritAttack(std::int64_t battleId, std::int64_t otherGuildId, std::int32_t lineNo,
                         std::string_view name, std::int32_t shields);
    void ShareBattleLine(std::int64_t battleId, std::int64_t otherGuildId, std::int32_t lineNo);

    /// Empties the last result at once.
    void GuildsSearch(std::string_view name, std::string_view country, ResultCallback onFinish = {});
    void GetGuildsLeft(ResultCallback onFinished = {});
    void GetGuildInfo(std::int64_t guildId, ResultCallback onFinish = {});
    void GetGuildHistory(std::int64_t guildId, ResultCallback onFinish = {});
    /// "auto" when the recommendation opened by itself, "click" when the player opened it.
    void JoinPopupStatus(std::string_view type);

    /// Creating and joining end in a restart of the game.
    void CreateGuild(const GuildSettings& guild, std::span<const std::int32_t> banner);
    void JoinGuild(std::int64_t guildId, OptionalId invitationId, ResultCallback onFinish,
                   bool showWelcomeInGuildAnimation);
    void EditGuild(const GuildSettings& guild, ResultCallback onGuildEdited);
    void SetGuildBannerLook(std::span<const std::int32_t> lookIds, ResultCallback onFinished = {});

    void RemoveGuildMember(std::int64_t guildMemberId, ResultCallback onRemoved);
    /// Only the guild master can do these, once for each answer.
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

    /// From 1 to 3; false for any other.
    bool SendBattleGift(std::int32_t number);
    void GetGifts(ResultCallback onFinish = {});
    /// The gift leaves the player's list at once.
    void CollectGift(std::int64_t id, ResultCallback onFinish = {});

    /// After a login: asks for those of these lists that it has left out. Takes how often the server had told
    /// of the player before.
    void GetUntoldLists(std::int32_t formerPlayerUpdates);

private:
    void AnswerApplication(std::int64_t id, std::string_view answer);
    /// Screens leave the entry out from now on, unless the server refuses or may not have heard of it.
    template <class TList>
    void Answer(std::shared_ptr<TList> model::Root::*list, std::int64_t id, NetworkMessage message,
                void (GuildActions::*getList)(ResultCallback));
    /// The callback for a request whose answer has the whole list: what that leaves out is gone.
    template <class TList>
    ResultCallback Replacing(std::shared_ptr<TList> model::Root::*list, ResultCallback onFinish);
    /// The members are shown changed before the server has agreed: when it doesn't, its own list comes back.
    ResultCallback OrShowAgain(ResultCallback onFinished = {});
    /// Also takes the mark of the guild master from the player, until the server's answer sets it anew.
    bool EnsureValidData(std::int64_t guildMemberId);
    std::shared_ptr<model::GuildMembers> Members(std::int64_t guildId) const;
    std::shared_ptr<model::GuildMembers> MyGuildMembers() const;
    bool HasName(const GuildSettings& guild) const;
};

}  // namespace game
