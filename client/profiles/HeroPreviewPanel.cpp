#include "client/profiles/HeroPreviewPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/heroes/HeroLooks.h"
#include "client/notices/ErrorNotifier.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/GuildMembers.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using game::model::Guild;
using game::model::GuildMember;
using game::model::Player;
using game::model::PlayerInfo;
using game::model::Root;

namespace {

/// What the game knows of somebody: one of the first two at most, and perhaps nothing.
struct Person {
    const Player* me = nullptr;
    std::shared_ptr<PlayerInfo> profile;
    std::shared_ptr<GuildMember> member;

    std::int64_t GuildId() const {
        return me ? ValueOf(me->guildId) : profile ? ValueOf(profile->guildId) : 0;
    }
    std::string Name() const {
        const framework::Text name = me        ? ValueOf(me->name)
                                     : member  ? member->Name()
                                     : profile ? profile->Name()
                                               : std::nullopt;
        return name.value_or("");
    }
    std::string Message() const {
        const framework::Text message = me        ? ValueOf(me->infoMessage)
                                        : profile ? ValueOf(profile->infoMessage)
                                                  : std::nullopt;
        return message.value_or("");
    }
    /// 0 while it isn't known.
    std::int32_t Level() const {
        return profile ? ValueOf(profile->level) : member ? ValueOf(member->level) : 0;
    }
};

Person Find(std::int64_t id) {
    const Player* const me = GameServices::Data(&Root::player);
    const auto* const profiles = GameServices::Data(&Root::playersInfo);
    const auto* const guilds = GameServices::Data(&Root::guilds);
    return {.me = me && ValueOf(me->id) == id ? me : nullptr,
            .profile = profiles ? profiles->GetPlayer(id) : nullptr,
            .member = guilds ? guilds->FindGuildMember(id) : nullptr};
}

}  // namespace

void HeroPreviewPanel::Describe(engine::Descriptor<HeroPreviewPanel>& d) {
    using Panel = HeroPreviewPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_avatar, &Panel::_userName, &Panel::_guildName, &Panel::_message,
                     &Panel::_messageSwitch, &Panel::_guildBanner, &Panel::_heroRenderer,
                     &Panel::_inviteButton>();
    d.Methods<&Panel::OpenHistory, &Panel::InviteToGuild>();
}

void HeroPreviewPanel::OpenHistory() {
    PanelsManager::Show(PanelType::HeroHistory, HeroHistoryPanelConfig{_heroId});
}

void HeroPreviewPanel::InviteToGuild() {
    auto* const game = GameServices::Gameplay();
    if (!game || !CanInvitePlayerToGuild()) return;
    _inviteButton->SetState(0);
    const auto finish = [this, heroId = _heroId](bool success) { OnInvited(heroId, success); };
    game->guildActions.InviteToGuild(_heroId, framework::Bind(this, finish));
}

void HeroPreviewPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay()) game->playerActions.GetPlayerProfile(_heroId, {});
}

void HeroPreviewPanel::OnEvent(const game::model::PlayersInfo&) {
    // The level may have become known. What was sent once isn't offered again.
    if (!CanInvitePlayerToGuild()) _inviteButton->SetState(0);
    Refresh();
}

void HeroPreviewPanel::Setup(const HeroPreviewPanelConfig& config) {
    _heroId = config.heroId;
    if (!Find(_heroId).me) RequestRefreshedData();
    _inviteButton->SetState(CanInvitePlayerToGuild());
    Refresh();
}

void HeroPreviewPanel::Refresh() {
    const Person person = Find(_heroId);
    const auto guild = FindGuild(person.GuildId());
    _avatar->Setup(_heroId, {.level = true, .countryFlag = true});
    _userName->SetText(person.Name());
    _guildBanner->Setup(person.GuildId());
    _guildName->SetText(NameOf(guild.get()));
    _message->SetText(person.Message());
    _messageSwitch->SetState(!person.Message().empty());
    ShowHero();
}

void HeroPreviewPanel::ShowHero() {
    auto* const looks = GameServices::GetService<HeroLooks>();
    if (!looks) return;
    _heroRenderer->Setup(looks->GetSkin(_heroId),
                         looks->GetMount(_heroId, GameServices::GetCurrentTimestamp()), _heroId);
}

bool HeroPreviewPanel::CanInvitePlayerToGuild() const {
    const Person person = Find(_heroId);
    const Player* const me = GameServices::Data(&Root::player);
    if (_heroId <= 0 || person.me || !me) return false;
    if (me->guildId && me->guildId->Value() <= 0) return false;
    const auto guild = FindGuild(ValueOf(me->guildId));
    if (!guild) return true;
    if (person.Level() > 0 && person.Level() < ValueOf(guild->reqLevel)) return false;
    return !guild->members || !guild->members->GetMember(_heroId);
}

void HeroPreviewPanel::OnInvited(std::int64_t heroId, bool success) {
    auto* const status = GameServices::Data(&Root::guildInvitationStatus);
    const std::string problem = status ? status->Value().value_or("") : "";
    if (!problem.empty()) {
        ErrorNotifier::ShowAlertTranslated(problem);
        status->Clear();
    } else if (success) {
        ErrorNotifier::ShowAlert("I_GUILD_INVITE_SENT");
    } else if (heroId == _heroId) {
        _inviteButton->SetState(1);
    }
}

}  // namespace client
