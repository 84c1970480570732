/*
 * Sends guild searches and draws their results, along with the player's invitations, from the
 * shared game data. Opening the panel, searching or refreshing leads to SendSearch, which starts
 * the request and redraws at once; the answer and the model's events then redraw the lists through
 * RefreshSlots. _showsInvitations decides whether all open invitations appear or just those from
 * found guilds. _isIncomplete remembers whether the last drawing lacked a guild or a sender, so
 * that later data triggers a redraw only when it can help.
 */
#include "client/guild/GuildSearchPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/GuildInviteSlot.h"
#include "framework/core/Bind.h"
#include "framework/core/StringExtensions.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

/// Whether the guild of an invitation, or the player who sent it, hasn't been loaded yet.
bool IsIncomplete(const std::shared_ptr<game::model::GuildInvitation>& invitation) {
    const auto* const players = GameServices::Data(&Root::playersInfo);
    const std::int64_t sender = invitation->sender ? invitation->sender->id : 0;
    // A sender id of 0 counts as no sender, so such an invitation isn't waited for. With a real
    // sender, missing player data as a whole also counts as not loaded.
    return (invitation->guild && !FindGuild(invitation->guild->id)) ||
           (sender > 0 && !(players && players->GetPlayer(sender)));
}

}  // namespace

void GuildSearchPanel::Describe(engine::Descriptor<GuildSearchPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildSearchPanel::_slots, &GuildSearchPanel::_invitationSlots,
                     &GuildSearchPanel::_inputField, &GuildSearchPanel::_noGuildsSwitch,
                     &GuildSearchPanel::_list, &GuildSearchPanel::_waiting>();
    d.Fields<&GuildSearchPanel::_createGuildSwitch, &GuildSearchPanel::_showBottomSwitch,
             &GuildSearchPanel::_tapToCloseSwitch>();
    d.Methods<&GuildSearchPanel::Search, &GuildSearchPanel::OnScrollValueChanged>();
}

void GuildSearchPanel::Search() {
    // Scroll to the top, because the new list may be much shorter.
    _list->SetNormalizedPosition(1, 1);
    SendSearch();
}

void GuildSearchPanel::ShowTooltipOnFirstSlot() {
    bool isFirst = true;
    _slots->ExecuteOnEach<GuildSlot>([&isFirst](GuildSlot& slot) {
        // The exchange returns true for the first slot and false for the others, as the visit
        // itself can't be stopped early.
        if (std::exchange(isFirst, false)) slot.ShowTooltips();
    });
}

void GuildSearchPanel::OnScrollValueChanged() {
    _slots->ExecuteOnEach<GuildSlot>([](GuildSlot& slot) { slot.CloseTooltips(); });
}

void GuildSearchPanel::Setup(const GuildSearchPanelConfig& config) {
    const auto set = [](const SwitchRef& part, bool isShown) {
        if (part) part->SetState(isShown);
    };
    set(_createGuildSwitch, config.canCreateGuild);
    set(_showBottomSwitch, config.showBottom);
    set(_tapToCloseSwitch, config.tapToClose);
}

void GuildSearchPanel::SetupSlot(GuildSlot& slot, std::int64_t guildId, int /*index*/) {
    const std::int64_t ownGuild = MyGuildId();
    // An id of 0 means no guild, so it must not match. FindGuild may return null for a guild that
    // hasn't arrived; the slot then stays blank until Complete redraws it.
    slot.Setup(FindGuild(guildId), ownGuild != 0 && ownGuild == guildId,
               GameServices::Data(&Root::setup, &game::model::Setup::guildMembersCount));
}

bool GuildSearchPanel::OffersGuilds() const {
    bool hasGuilds = false;
    _slots->ExecuteOnEach<GuildSlot>([&hasGuilds](GuildSlot&) { hasGuilds = true; });
    return hasGuilds && !_inputField->IsEditing();
}

void GuildSearchPanel::Awake() {
    // Emptying the field ends a search by name.
    _inputField->ValueChanged().Subscribe(this, [this](const std::string&) {
        // Only a search that was sent with a name needs ending. Typing a few letters and deleting
        // them again sends nothing.
        if (Query().empty() && _isSearchByName) Search();
    });
}

void GuildSearchPanel::OnEnable() {
    // Listen before sending the requests below, so that no event they cause is missed.
    Listen(this);
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    game->guildActions.GetInvitationList();
    // With a notification, the handler from Awake could start a search of its own if the last one
    // was by name, in addition to the one below.
    _inputField->SetTextWithoutNotify("");
    SendSearch();
}

void GuildSearchPanel::OnDisable() {
    StopListening(this);
    _waiting->Stop();
    // Remove the old results, so that they don't flash up when the panel is opened again.
    _slots->RebuildSlots<GuildSlot>(0, {});
    _invitationSlots->RebuildSlots<GuildInviteSlot>(0, {});
}

std::string_view GuildSearchPanel::Query() const {
    return framework::StringExtensions::Trim(_inputField->Text());
}

void GuildSearchPanel::SendSearch() {
    const framework::Text country = GameServices::Data(&Root::player, &game::model::Player::countryCode);
    // If the search fails, show all invitations, because there is nothing else to show.
    const auto finish = [this](bool success) { ShowInvitations(_showsInvitations || !success); };
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.GuildsSearch(Query(), country.value_or(""),
                                        _waiting->Until(framework::Bind(this, finish)));
    OnSearch(Query());
    _isSearchByName = !Query().empty();
    // This comes after the request, so that RefreshSlots finds the search pending and drops old
    // results. For a search by name, the invitations then stay empty too until guilds are found.
    ShowInvitations(!_isSearchByName);
}

void GuildSearchPanel::ShowInvitations(bool areShown) {
    _showsInvitations = areShown;
    RefreshSlots();
    // Invitations count as seen only when all of them are shown, not when a search by name filters
    // them.
    if (areShown) MarkInvitationsAsSeen();
}

void GuildSearchPanel::RefreshSlots() {
    const auto* const result = GameServices::Data(&Root::guildSearchResult);
    // Ignore results while a search is pending: they may belong to an earlier one.
    const bool isFound = result && !result->manualClear && !_waiting->IsWaiting();
    const auto ids = isFound ? result->Value() : std::vector<std::int64_t>();
    // Say that there are no guilds only after a finished search, not while one is pending or after
    // the result was cleared.
    _noGuildsSwitch->SetState(isFound && ids.empty());
    _slots->RebuildSlots<GuildSlot>(static_cast<int>(ids.size()), [&](GuildSlot& slot, int index) {
        SetupSlot(slot, ids[static_cast<std::size_t>(index)], index);
    });

    const auto* const list = GameServices::Data(&Root::guildInvitationList);
    auto invitations = list ? list->GetOpen() : std::vector<std::shared_ptr<game::model::GuildInvitation>>();
    const auto isFoundByName = [&ids](const std::shared_ptr<game::model::GuildInvitation>& invitation) {
        return invitation->guild && std::ranges::count(ids, invitation->guild->id) > 0;
    };
    if (!_showsInvitations) std::erase_if(invitations, std::not_fn(isFoundByName));
    _invitationSlots->RebuildSlots<GuildInviteSlot>(
        invitations, [](GuildInviteSlot& slot, const auto& invitation) {
            slot.Setup(*invitation, GameServices::Data(&Root::setup, &game::model::Setup::guildMembersCount));
        });
    // Checked after the filter, so hidden invitations don't matter. If `ids` holds 7 and 9 and
    // guild 9 isn't loaded, FindGuild gives null for it and the panel counts as incomplete.
    _isIncomplete =
        std::ranges::count(ids, nullptr, FindGuild) > 0 || std::ranges::any_of(invitations, IsIncomplete);
}

void GuildSearchPanel::Complete() {
    // Guilds and players may change often; without this check, each such event would rebuild both
    // lists.
    if (_isIncomplete) RefreshSlots();
}

void GuildSearchPanel::MarkInvitationsAsSeen() {
    if (auto* const news = GameServices::Writable(&Root::newGuildInvitation)) news->seen = true;
    auto* const localData = GameServices::LocalData();
    if (!localData) return;
    std::vector<std::int64_t> ids;
    // Takes the ids from the whole list, not just from the open invitations that the panel draws.
    if (const auto* const invitations = GameServices::Data(&Root::guildInvitationList))
        for (const auto& invitation : invitations->Value()) ids.push_back(invitation->id);
    localData->seenGuildInvitation.Set(std::move(ids));
    // Raised last, so that listeners already find the new state in both the model and the local
    // data.
    game::model::RaiseEvent<game::model::GuildInvitationsSeenEventData>();
}

}  // namespace client
