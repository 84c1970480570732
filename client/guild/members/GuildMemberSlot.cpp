/*
 * Shows one member of a guild and lets its leaders manage them. `Setup` works out from the guild's
 * data which menu the viewer gets for this member, and keeps the member for later. The menu's
 * actions all go through `Ask`, which sends the request only after the player has confirmed it.
 */
#include "client/guild/members/GuildMemberSlot.h"

#include "client/core/GameServices.h"
#include "client/heroes/OnlineMarkers.h"
#include "client/notices/ConfirmPanel.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/ScrollRect.h"
#include "framework/ui/ScrollTools.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"

namespace client {

using game::GuildActions;
using game::model::Guild;
using game::model::GuildMember;

namespace {

constexpr std::size_t MAX_DEPUTIES_IN_GUILD = 2;
constexpr float SCROLLING_SECONDS = 0.2f;

}  // namespace

void GuildMemberSlot::Describe(engine::Descriptor<GuildMemberSlot>& d) {
    using Slot = GuildMemberSlot;
    d.RequiredFields<&Slot::_name, &Slot::_isGuildMaster, &Slot::_isDeputy, &Slot::_heroImage,
                     &Slot::_userAvatar>();
    // Layouts may leave these out, and `Setup` skips the ones that are missing.
    d.Fields<&Slot::_lastOnline, &Slot::_isMySlot, &Slot::_menuOpened, &Slot::_managementMenuStateSwitch,
             &Slot::_canMakeAnotherDeputySwitch>();
    d.Methods<&Slot::OpenMenu, &Slot::Kick, &Slot::MakeGuildMaster, &Slot::MakeDeputy, &Slot::DemoteDeputy>();
}

// The order of the checks matters. Nobody manages their own row, and viewers who are neither
// master nor deputy manage no one. Negative ids are bots, which get the same menu from both kinds
// of leader, so they are handled before the ranks are compared. A deputy can manage ordinary
// members, but neither the master nor another deputy.
GuildMemberSlot::ManagementMenuState GuildMemberSlot::GetManagementMenuState(const Guild& guild,
                                                                             const GuildMember& member,
                                                                             std::int64_t myId) {
    using enum ManagementMenuState;
    if (member.id == myId || !guild.members) return Unavailable;
    const auto master = guild.members->GetGuildMaster();
    const bool amIMaster = master && master->id == myId;
    const bool amIDeputy = std::ranges::any_of(guild.members->GetDeputies(),
                                               [myId](const auto& deputy) { return deputy->id == myId; });
    if (!amIMaster && !amIDeputy) return Unavailable;
    if (member.id < 0) return BotMenu;
    const bool isDeputy = ValueOf(member.deputy);
    if (amIDeputy) return isDeputy || ValueOf(member.guildMaster) ? Unavailable : DeputyToMember;
    return isDeputy ? GuildMasterToDeputy : GuildMasterToMember;
}

// `member` must not be null. It is stored first, because the rest of the method and
// `UpdateOnlineIndicator` read it from the field.
void GuildMemberSlot::Setup(const Guild& guild, std::shared_ptr<const GuildMember> member, int no,
                            std::int64_t myId) {
    _guildMember = std::move(member);
    _name->SetText(no, _guildMember->Name());
    _isGuildMaster->SetState(ValueOf(_guildMember->guildMaster));
    _isDeputy->SetState(ValueOf(_guildMember->deputy));
    if (_isMySlot) _isMySlot->SetState(_guildMember->id == myId);
    // With one deputy the switch is on, with two it is off. It is also off if the guild's members
    // aren't known.
    if (_canMakeAnotherDeputySwitch)
        _canMakeAnotherDeputySwitch->SetState(guild.members &&
                                              guild.members->GetDeputies().size() < MAX_DEPUTIES_IN_GUILD);
    if (_managementMenuStateSwitch)
        _managementMenuStateSwitch->SetState(GetManagementMenuState(guild, *_guildMember, myId));
    // A row that is filled again may still have its menu open from the previous member.
    if (_menuOpened) _menuOpened->SetState(0);
    _heroImage->Setup(_guildMember->id);
    _userAvatar->Setup(_guildMember->id, {.level = true, .countryFlag = true, .online = true});
    UpdateOnlineIndicator();
}

// Reads the answer back from the switch that `Setup` has set, so it is meaningful only after that.
// Rows without the switch are never managed.
bool GuildMemberSlot::IsManaged() const {
    return _managementMenuStateSwitch &&
           _managementMenuStateSwitch->State() != static_cast<int>(ManagementMenuState::Unavailable);
}

void GuildMemberSlot::OpenMenu() {
    _menuOpened->SetState(1);
    auto* const list = Owner().GetInParents<engine::ScrollRect>();
    if (!list) return;
    // The menu has made the row taller. If the row now ends below the view, scroll down.
    engine::layout::RebuildNow(*list->Content());
    const engine::Node& view = list->Viewport();
    // Both edges are in the view's coordinates, where y grows upwards. If the view ends at -300
    // and the row at -340, 40 units are hidden. Zero or less means that the row's lower edge is
    // already visible.
    const float hidden = view.Rect().Min().y - Owner().BoundsIn(view).Min().y;
    if (hidden <= 0) return;
    const float way = framework::ScrollTools::NormalizeScrollDistance(list, 1, hidden);
    // The vertical position is 1 at the top and 0 at the bottom, so scrolling down subtracts.
    framework::ScrollTools::GlideTo(*list, list->NormalizedPosition(1) - way, SCROLLING_SECONDS)
        .SetEase(engine::Ease::OutQuad);
}

void GuildMemberSlot::Kick() {
    Ask("T_GUILD_KICK_PLAYER_WARNING",
        [](GuildActions& actions, std::int64_t id) { actions.RemoveGuildMember(id, {}); });
}

void GuildMemberSlot::MakeGuildMaster() {
    Ask("T_MAKE_GUILD_MASTER_WARNING",
        [](GuildActions& actions, std::int64_t id) { actions.MakeGuildMaster(id); });
}

void GuildMemberSlot::MakeDeputy() {
    Ask("T_MAKE_DEPUTY_WARNING", [](GuildActions& actions, std::int64_t id) { actions.MakeDeputy(id); });
}

void GuildMemberSlot::DemoteDeputy() {
    Ask("T_DEMOTE_DEPUTY_WARNING", [](GuildActions& actions, std::int64_t id) { actions.DemoteDeputy(id); });
}

// The callback holds its own pointer to the member, so it doesn't depend on what the row shows
// later. It looks up the online state each time it is called. Members who are online get the
// current time, and a timestamp of 0 counts as unknown.
void GuildMemberSlot::UpdateOnlineIndicator() {
    if (!_lastOnline) return;
    _lastOnline->Follow([member = _guildMember]() -> LastOnlineTimeIndicator::Moment {
        auto* const markers = GameServices::GetService<OnlineMarkers>();
        if (markers && markers->IsOnline(member->id)) return GameServices::GetCurrentTimestamp();
        const std::int64_t time = member->LastTimestamp();
        return time == 0 ? std::nullopt : std::optional(time);
    });
}

// `act` is a plain function pointer, so the lambdas passed in can't capture anything and receive
// the id as an argument. An id of 0 is refused, but the negative ids of bots pass, which lets
// leaders remove them as well.
void GuildMemberSlot::Ask(const char* question, void (*act)(GuildActions&, std::int64_t)) const {
    if (!_guildMember || _guildMember->id == 0) return;
    // Keep the id, because the row may show another member by the time the player answers.
    const auto onConfirm = [act, id = _guildMember->id](bool isSure) {
        // Looked up only now, because the service may have gone while the question was open.
        auto* const game = GameServices::Gameplay();
        if (isSure && game) act(game->guildActions, id);
    };
    ConfirmPanel::Show({.translationTag = question, .onConfirm = onConfirm});
}

}  // namespace client
