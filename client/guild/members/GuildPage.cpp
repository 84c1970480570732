/*
 * Draws a guild's page from the loaded data and asks the server for a newer copy. `SetupGuild`
 * stores the id, shows what is already there and then sends the request. Later redraws go through
 * `UpdateGuild`, which looks the guild up again by `_guildId`, so the drawing code must cope with
 * a guild or members list that isn't loaded. Callbacks carry the id they were requested for,
 * because the page may show another guild when the answer arrives.
 */
#include "client/guild/members/GuildPage.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "framework/core/Bind.h"
#include "framework/core/StringUtils.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

void GuildPage::Describe(engine::Descriptor<GuildPage>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildPage::_slots, &GuildPage::_waiting, &GuildPage::_guildPower,
                     &GuildPage::_guildName, &GuildPage::_guildDescription, &GuildPage::_membersCount,
                     &GuildPage::_tabs, &GuildPage::_achivements, &GuildPage::_countryFlag,
                     &GuildPage::_flagSpaceSwitch>();
    d.Methods<&GuildPage::OnClickTab>();
}

void GuildPage::SetupGuild(std::int64_t guildId) {
    _guildId = guildId;
    UpdateGuild();
    if (auto* const game = GameServices::Gameplay()) {
        const auto guild = FindGuild(guildId);
        // `Until` doesn't call its callback after a newer request. `onAnswer` isn't passed to it, because it
        // must also handle responses about a guild that was shown earlier.
        const auto stopWaiting = _waiting->Until({}, guild && guild->members);
        const auto onAnswer = [this, guildId, stopWaiting](bool success) {
            stopWaiting(success);
            success ? OnGuildReceived(guildId) : OnGuildRequestFailed(guildId);
        };
        game->guildActions.GetGuildInfo(guildId, framework::Bind(this, onAnswer));
    }
    _achivements->Setup(guildId);
}

void GuildPage::OnEnable() {
    Listen(this);
    _tabs->SetState(0);
}

void GuildPage::OnDisable() {
    StopListening(this);
}

void GuildPage::ShowGuild(const game::model::Guild* guild) {
    std::vector<std::shared_ptr<game::model::GuildMember>> members;
    // A null guild leaves the vector empty, so no row is requested and the callback below has no
    // occasion to dereference `guild`.
    if (guild && guild->members) members = guild->members->GetMembers();
    _slots->RebuildSlots<GuildMemberSlot>(
        static_cast<int>(members.size()), [&](GuildMemberSlot& slot, int i) {
            // Rows are numbered from 1: the member at index 0 gets number 1.
            slot.Setup(*guild, members[static_cast<std::size_t>(i)], i + 1, Viewer());
        });
    _guildPower->SetText(guild ? framework::StringUtils::FormatLongNumber(ValueOf(guild->power)) : "");
    _guildName->SetText(NameOf(guild));
    _guildDescription->SetText(guild ? ValueOf(guild->description).value_or("") : "");
    _membersCount->SetText(
        guild ? ValueOf(guild->membersCount) : 0,
        GameServices::Data(&game::model::Root::setup, &game::model::Setup::guildMembersCount));
    // Hides the count while no guild is loaded, so the 0 set above isn't shown as a real number.
    _membersCount->Owner().SetActive(guild);
    _countryFlag->Setup(guild);
    _flagSpaceSwitch->SetState(guild && !ValueOf(guild->country).value_or("").empty());
}

void GuildPage::UpdateGuild() {
    ShowGuild(FindGuild(_guildId).get());
}

void GuildPage::OnGuildRequestFailed(std::int64_t guildId) {
    // A late failure about a guild shown earlier must not close the page, and neither must a
    // failed refresh while older data can still be shown.
    if (guildId == _guildId && Owner().IsActive() && !FindGuild(guildId)) Close();
}

}  // namespace client
