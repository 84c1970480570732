#include "game/actions/GuildActions.h"

#include <algorithm>

#include "framework/core/FindService.h"
#include "framework/core/ILocalization.h"
#include "framework/core/ITutorialStatus.h"
#include "game/actions/Game.h"
#include "game/model/Chat.h"
#include "game/model/ControlNodes.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/network/Requests.h"

namespace game {

using framework::ValueOf;

namespace {

/// Tells the player what became of a gift that was sent again after its response was lost. Replaces the
/// server's error message, because a refusal doesn't mean that the gift is lost: the server may have received
/// the first request.
void ReportSentGift(bool success) {
    if (auto* const texts = framework::FindService<framework::ILocalization>())
        model::RaiseEvent<model::ErrorEventData>(
            texts->Translate(success ? "I_GIFT_SENT" : "I_GIFT_ANSWER_LOST"));
}

}  // namespace

void GuildActions::GetGuildChat(ResultCallback onFinish) {
    Send(Requests::GuildGetChatMessage({}, {}, {}),
         WithCompleteList(&model::Root::chat, std::move(onFinish)));
}

void GuildActions::GetGuildChat(std::int32_t messagesCount, OptionalId guild2Id, OptionalId eventId,
                                ResultCallback onFinish) {
    Send(Requests::GuildGetChatMessage(messagesCount, guild2Id, eventId),
         _gameplay.With(&model::Root::chat, std::move(onFinish)));
}

void GuildActions::SendGuildChat(std::string_view message, OptionalId otherGuildId, OptionalId eventId,
                                 ResultCallback onFinish) {
    if (!message.empty())
        Send(Requests::GuildAddChatMessage(message, otherGuildId, eventId), std::move(onFinish));
}

void GuildActions::TranslateGuildChat(std::uint64_t messageId, OptionalId otherGuildId, OptionalId eventId) {
    Send(Requests::GuildTranslateChatMessage(messageId, otherGuildId, eventId));
}

void GuildActions::PinMessage(std::uint64_t messageId, bool pin) {
    Send(Requests::PinChatMessage(messageId, pin));
}

void GuildActions::ShareCritAttack(std::int64_t battleId, std::int64_t otherGuildId, std::int32_t lineNo,
                                   std::string_view name, std::int32_t shields) {
    Send(Requests::GuildShareChatMessage("crit", battleId, otherGuildId, lineNo, name, shields));
}

void GuildActions::ShareBattleLine(std::int64_t battleId, std::int64_t otherGuildId, std::int32_t lineNo) {
    Send(Requests::GuildShareChatMessage("line", battleId, otherGuildId, lineNo, {}, {}));
}

void GuildActions::GuildsSearch(std::string_view name, std::string_view country, ResultCallback onFinish) {
    if (const auto& result = Data().guildSearchResult) {
        result->Clear();
        result->manualClear = true;
        model::RaiseEvent(result);
    }
    GetGuildsLeft();
    const auto finish = [this, onFinish = std::move(onFinish)](bool success) {
        auto& result = Data().guildSearchResult;
        if (success && (!result || result->manualClear)) {
            // The server may omit the result if it finds no guilds.
            if (!result) result = std::make_shared<model::GuildSearchResult>();
            result->manualClear = false;
            model::RaiseEvent(result);
        }
        Call(onFinish, success);
    };
    Send(Requests::GuildSearchMessage(name, country),
         _gameplay.With(&model::Root::guildSearchResult, finish));
}

void GuildActions::GetGuildsLeft(ResultCallback onFinished) {
    Send(Requests::GuildLeftListMessage(), std::move(onFinished));
}

void GuildActions::GetGuildInfo(std::int64_t guildId, ResultCallback onFinish) {
    if (guildId <= 0) return Call(onFinish, false);
    // The server doesn't report who has left another guild, so the members that its response doesn't mention
    // are removed.
    if (const auto members = Members(guildId)) members->BeginMentions();
    const auto finish = [=, this, onFinish = std::move(onFinish)](bool success) {
        const auto members = success ? Members(guildId) : nullptr;
        const bool isLed = members && members->GetGuildMaster();
        const auto isMentioned = [&](const auto& member) {
            return members->IsMentioned(member.first) && (!isLed || ValueOf(member.second->guildMaster));
        };
        // Only a complete list counts: the response may lack the members, and other updates may contain just
        // one. A complete list includes the guild master, if there is one.
        if (members && members->HasUnmentioned() && std::ranges::any_of(members->Value(), isMentioned)) {
            members->DropUnmentioned();
            model::RaiseEvent(Data().guilds);
        }
        Call(onFinish, success);
    };
    const auto updates = [&data = Data(), guildId] {
        const auto guild = data.guilds ? data.guilds->GetGuild(guildId) : nullptr;
        return guild ? guild->updates + 1 : 0;
    };
    const NetworkMessage request = Requests::GuildGetOtherGuildMessage(guildId);
    const ResultCallback onAnswer = _gameplay.WithUpdate(updates, finish);
    // Don't postpone the request for the player's own guild: its members are needed after each login, and
    // postponing could drop the request.
    guildId == _game.MyGuildId() ? Send(request, onAnswer) : SendOrPostpone(request, onAnswer);
}

void GuildActions::GetGuildHistory(std::int64_t guildId, ResultCallback onFinish) {
    if (guildId <= 0) return Call(onFinish, false);
    Send(Requests::GetGuildHistoryMessage(guildId),
         _gameplay.With(&model::Root::guildsHistory, std::move(onFinish)));
}

void GuildActions::JoinPopupStatus(std::string_view type) {
    Send(Requests::JoinPopupStatusMessage(type));
}

void GuildActions::CreateGuild(const GuildSettings& guild, std::span<const std::int32_t> banner) {
    if (!HasName(guild)) return;
    if (!Data().player) return LogError("cannot get player");
    Send(
        Requests::GuildCreateMessage(guild.name, "", guild.description, banner, guild.isOpen, guild.reqLevel),
        [this](bool success) {
            if (success) _game.Restart();
        });
}

void GuildActions::JoinGuild(std::int64_t guildId, OptionalId invitationId, ResultCallback onFinish,
                             bool showWelcomeInGuildAnimation) {
    if (guildId == 0) {
        LogWarning("cannot join guild with id: 0");
        return Call(onFinish, false);
    }
    if (!Data().player) {
        LogError("cannot get player");
        return Call(onFinish, false);
    }
    const auto welcome = [=, this] {
        if (showWelcomeInGuildAnimation) _game.LocalData().showWelcomeInGuildAnimation = true;
    };
    const auto finish = [=, this](bool success) {
        if (!success) return Call(onFinish, false);
        if (const auto& status = Data().guildRecommendationStatus) status->Clear();
        Call(onFinish, true);
        _game.Restart();
        welcome();
    };
    const auto onLost = [=, this] {
        if (_game.MyGuildId() == guildId) welcome();
    };
    Send(Requests::GuildJoinMessage(guildId, invitationId), _gameplay.Await(finish, onLost));
}

void GuildActions::EditGuild(const GuildSettings& guild, ResultCallback onGuildEdited) {
    if (HasName(guild))
        Send(Requests::GuildEditMessage(guild.name, "", guild.description, guild.isOpen, guild.reqLevel),
             std::move(onGuildEdited));
}

bool GuildActions::HasName(const GuildSettings& guild) const {
    if (guild.name.empty()) LogWarning("incorrect guild name to create: ");
    return !guild.name.empty();
}

void GuildActions::SetGuildBannerLook(std::span<const std::int32_t> lookIds, ResultCallback onFinished) {
    if (!lookIds.empty()) Send(Requests::GuildSetBannerMessage(lookIds), std::move(onFinished));
}

void GuildActions::RemoveGuildMember(std::int64_t guildMemberId, ResultCallback onRemoved) {
    if (guildMemberId == 0) return LogWarning("cannot remove guild member with id 0");
    if (const auto members = MyGuildMembers()) members->Remove(guildMemberId);
    if (Data().guilds) model::RaiseEvent(Data().guilds);
    Send(Requests::GuildRemoveMemberMessage(guildMemberId), RequestMembersIfWrong(std::move(onRemoved)));
}

void GuildActions::MakeGuildMaster(std::int64_t guildMemberId) {
    if (EnsureValidData(guildMemberId))
        Send(Requests::GuildGiveOwnerMessage(guildMemberId), RequestMembersIfWrong());
}

void GuildActions::MakeDeputy(std::int64_t guildMemberId) {
    if (EnsureValidData(guildMemberId))
        Send(Requests::GuildMakeDeputyMessage(guildMemberId), RequestMembersIfWrong());
}

void GuildActions::DemoteDeputy(std::int64_t guildMemberId) {
    if (EnsureValidData(guildMemberId))
        Send(Requests::GuildDemoteDeputyMessage(guildMemberId), RequestMembersIfWrong());
}

ResultCallback GuildActions::RequestMembersIfWrong(ResultCallback onFinished) {
    const auto finish = [this, onFinished = std::move(onFinished)](bool success) {
        const auto members = MyGuildMembers();
        // The response may contain only the member who has changed, which leaves the guild without a master
        // here.
        if (!success || (members && !members->GetGuildMaster())) GetGuildInfo(_game.MyGuildId());
        Call(onFinished, success);
    };
    return _gameplay.With(&model::Root::guilds, finish);
}

bool GuildActions::EnsureValidData(std::int64_t guildMemberId) {
    const auto refuse = [&](std::string_view reason) {
        LogWarning(reason);
        return false;
    };
    if (guildMemberId == 0) return refuse("wrong member id 0");
    if (!Data().player) return refuse("cannot get player");
    if (!Data().guilds) return refuse("cannot get guilds");

    const auto members = MyGuildMembers();
    const auto guildMaster = members ? members->GetGuildMaster() : nullptr;
    if (!guildMaster || guildMaster->id != ValueOf(Data().player->id)) {
        LogError("you are not GM right now");
        return false;
    }
    guildMaster->guildMaster->Update(false);
    model::RaiseEvent(Data().guilds);
    return true;
}

std::shared_ptr<model::GuildMembers> GuildActions::Members(std::int64_t guildId) const {
    const auto guild = Data().guilds ? Data().guilds->GetGuild(guildId) : nullptr;
    return guild ? guild->members : nullptr;
}

std::shared_ptr<model::GuildMembers> GuildActions::MyGuildMembers() const {
    return Members(_game.MyGuildId());
}

void GuildActions::GetInvitationList(ResultCallback onFinish) {
    Send(Requests::GetInvitationListMessage(), std::move(onFinish));
}

void GuildActions::InviteToGuild(std::int64_t playerId, ResultCallback onFinish) {
    Send(Requests::InviteToGuildMessage(playerId),
         _gameplay.With(&model::Root::guildInvitationStatus, std::move(onFinish)));
}

void GuildActions::RejectInvitationToGuild(std::int64_t invitationId) {
    Answer(&model::Root::guildInvitationList, invitationId,
           Requests::RejectInvitationToGuildMessage(invitationId), &GuildActions::GetInvitationList);
}

void GuildActions::GetApplicationList(ResultCallback onFinish) {
    Send(Requests::GetApplicationListMessage(),
         WithCompleteList(&model::Root::guildApplicationList, std::move(onFinish)));
}

void GuildActions::ApplyToGuild(std::int64_t guildId, ResultCallback onFinish) {
    Send(Requests::ApplyToGuildMessage(guildId),
         _gameplay.With(&model::Root::guildApplicationStatus, std::move(onFinish)));
}

void GuildActions::ConfirmGuildApplication(std::int64_t id) {
    AnswerApplication(id, "accept");
}

void GuildActions::RejectGuildApplication(std::int64_t id) {
    AnswerApplication(id, "reject");
}

void GuildActions::AnswerApplication(std::int64_t id, std::string_view answer) {
    Answer(&model::Root::guildApplicationList, id, Requests::GuildApplicationHandleMessage(id, answer),
           &GuildActions::GetApplicationList);
}

template <class TList>
void GuildActions::Answer(std::shared_ptr<TList> model::Root::*list, std::int64_t id, NetworkMessage message,
                          void (GuildActions::*getList)(ResultCallback)) {
    if (const auto& entries = Data().*list) entries->answered.insert(id);
    const auto takeBack = [this, list, id, getList] {
        if (const auto& entries = Data().*list) entries->answered.erase(id);
        (this->*getList)({});
    };
    const auto finish = [=, this](bool success) {
        if (!success) return takeBack();
        const auto& entries = Data().*list;
        // Stop hiding this id, because the server may reuse it for a new entry.
        if (!entries || entries->answered.erase(id) == 0) return;
        entries->Remove(id);
        model::RaiseEvent(entries);
    };
    Send(std::move(message), _gameplay.Await(finish, takeBack));
}

template <class TList>
ResultCallback GuildActions::WithCompleteList(std::shared_ptr<TList> model::Root::*list,
                                              ResultCallback onFinish) {
    return _gameplay.With(list, [this, list, onFinish = std::move(onFinish)](bool success) {
        auto& entries = Data().*list;
        if (success && (!entries || !entries->IsLoaded() || entries->HasUnmentioned())) {
            // The server may omit the list if it is empty.
            if (!entries) entries = std::make_shared<TList>();
            entries->DropUnmentioned();
            model::RaiseEvent(entries);
        }
        Call(onFinish, success);
    });
}

bool GuildActions::SendBattleGift(std::int32_t number) {
    if (number < 1 || number > 3) {
        LogError("wrong gift number");
        return false;
    }
    const auto sendAgain = [this, number] { Send(Requests::BattleSendGiftMessage(number), ReportSentGift); };
    Send(Requests::BattleSendGiftMessage(number), _gameplay.Await({}, ForSamePlayer(sendAgain)));
    return true;
}

void GuildActions::GetGifts(ResultCallback onFinish) {
    Send(Requests::PlayerGetGiftsMessage(), WithCompleteList(&model::Root::gifts, std::move(onFinish)));
}

void GuildActions::CollectGift(std::int64_t id, ResultCallback onFinish) {
    const auto& gifts = Data().gifts;
    const auto gift = gifts ? gifts->Get(id) : nullptr;
    if (!gift) return;
    const Callback onUse = gift->onUse;
    gifts->Remove(id);
    if (onUse) return onUse();
    onFinish = _gameplay.With(&model::Root::player, std::move(onFinish));
    Send(Requests::PlayerCollectGiftMessage(id), [this, onFinish = std::move(onFinish)](bool success) {
        // After a success, the server doesn't have to send the gifts again, so raise their event here. After
        // a failure, the server may still have the gift, so request the list.
        success ? model::RaiseEvent(Data().gifts) : GetGifts();
        Call(onFinish, success);
    });
}

void GuildActions::RequestMissingLists(std::int32_t formerPlayerUpdates) {
    // A tutorial has its own gifts, messages and members, which don't come from the server.
    const auto* const tutorials = framework::FindService<framework::ITutorialStatus>();
    if (tutorials && tutorials->IsAnyTutorialActive()) return;
    // A list is complete if it arrived with the login's response, which also contains the player. Other
    // updates may contain just a single new entry of a list. If the player was updated more than once, only
    // an update that also contains a request's id is sure to be the response: changes that the login makes,
    // such as energy, are sent before it.
    const auto player = Data().player;
    const std::int32_t answer = Data().reqId ? Data().reqId->UpdateNumber() : 0;
    const bool isClear =
        player && (player->updates == formerPlayerUpdates + 1 || player->UpdateNumber() == answer);
    const auto isInResponse = [&](const auto& list) {
        return isClear && list && list->UpdateNumber() == player->UpdateNumber() && !list->HasUnmentioned();
    };
    const auto requestUnless = [this](bool isKnown, const BackgroundRequests::SendFunction& get) {
        if (!isKnown) _gameplay.backgroundRequests.AddWithRetries(get);
    };
    requestUnless(isInResponse(Data().gifts), [this](const ResultCallback& onAnswer) { GetGifts(onAnswer); });
    if (_game.MyGuildId() <= 0) return;
    // The home screen requests the guilds' ranks when it opens, but not after a reload.
    if (Data().leagueStats && !isInResponse(Data().leagueStats)) _gameplay.seasonActions.GetLeagueStats();
    requestUnless(isInResponse(Data().chat),
                  [this](const ResultCallback& onAnswer) { GetGuildChat(onAnswer); });
    // Only the guild master and deputies may decide on applications, so wait for the list of members before
    // requesting them. But check now whether the login's response contained them: later updates change the
    // numbers that `isInResponse` compares.
    const auto requestApplications = [=, this, isKnown = isInResponse(Data().guildApplicationList)] {
        const auto* const guilds = Data().guilds.get();
        const bool mayDecide = player && (player->AmIGuildMaster(guilds) || player->AmIDeputy(guilds));
        requestUnless(isKnown || !mayDecide,
                      [this](const ResultCallback& onAnswer) { GetApplicationList(onAnswer); });
    };
    const auto members = MyGuildMembers();
    if (isInResponse(Data().guilds) && members && members->GetGuildMaster() && !members->HasUnmentioned())
        return requestApplications();
    _gameplay.backgroundRequests.AddWithRetries([=, this](const ResultCallback& onAnswer) {
        GetGuildInfo(_game.MyGuildId(), [=](bool success) {
            requestApplications();
            onAnswer(success);
        });
    });
}

}  // namespace game
