#include "client/guild/members/GuildPreviewPanel.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/GuildSlot.h"
#include "framework/core/Bind.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

/// Whether an invitation from this guild is already loaded, even if the server hasn't answered this panel's
/// request yet.
bool IsKnownToInvite(std::int64_t guildId) {
    const auto* const list = GameServices::Data(&Root::guildInvitationList);
    return list && std::ranges::any_of(list->GetOpen(), [guildId](const auto& invitation) {
               return invitation->guild && invitation->guild->id == guildId;
           });
}

/// Returns whether the server has set this value, and clears it, so that it counts only once.
bool TakeFlag(framework::Leaf<std::int32_t> Root::*flag) {
    auto* const node = GameServices::Writable(flag);
    const bool isSet = node && node->Value() > 0;
    if (node) node->Clear();
    return isSet;
}

}  // namespace

void GuildPreviewPanel::Describe(engine::Descriptor<GuildPreviewPanel>& d) {
    d.Base<GuildPage>();
    d.RequiredFields<&GuildPreviewPanel::_buttonsSwitch, &GuildPreviewPanel::_guildBanner>();
    d.Methods<&GuildPreviewPanel::JoinGuild, &GuildPreviewPanel::ApplyToGuild>();
}

void GuildPreviewPanel::JoinGuild() {
    if (CheckRequirements())
        PanelsManager::Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = GuildId()});
}

void GuildPreviewPanel::ApplyToGuild() {
    if (!CheckRequirements()) return;
    _offersToJoin = false;
    _buttonsSwitch->SetState(Entrance::None);
    const auto offerAgain = [this, id = GuildId()] {
        if (id != GuildId()) return;
        _offersToJoin = true;
        _buttonsSwitch->SetState(WayToApply());
    };
    GuildSlot::SendApplication(GuildId(), framework::Bind(this, offerAgain));
}

void GuildPreviewPanel::Setup(const GuildPreviewPanelConfig& config) {
    _offersToJoin = config.showJoinButton && config.guildId != MyGuildId();
    SetupGuild(config.guildId);
    _buttonsSwitch->SetState(FindEntrance());
}

void GuildPreviewPanel::ShowGuild(const game::model::Guild* guild) {
    GuildPage::ShowGuild(guild);
    _guildBanner->Setup(guild ? guild->id : 0);
}

void GuildPreviewPanel::OnGuildReceived(std::int64_t guildId) {
    // This response also says whether the player has already applied or been invited. `FindEntrance` must be
    // called even if the page shows another guild by now, because it clears these values.
    const Entrance entrance = FindEntrance();
    if (guildId == GuildId()) _buttonsSwitch->SetState(entrance);
}

GuildPreviewPanel::Entrance GuildPreviewPanel::FindEntrance() const {
    const bool hasApplied = TakeFlag(&Root::applicationSent);
    const bool isInvited = TakeFlag(&Root::invitationExists);
    if (!_offersToJoin) return Entrance::None;
    if (hasApplied) return Entrance::ApplicationSent;
    if (isInvited || IsKnownToInvite(GuildId())) return Entrance::InvitationExists;
    const auto guild = FindGuild(GuildId());
    return guild && guild->GuildType() == game::model::GuildType::Open ? Entrance::Join : WayToApply();
}

GuildPreviewPanel::Entrance GuildPreviewPanel::WayToApply() {
    return MyGuildId() > 0 ? Entrance::ApplyAndLeave : Entrance::Apply;
}

bool GuildPreviewPanel::CheckRequirements() const {
    if (GuildId() == 0) return false;
    const auto guild = FindGuild(GuildId());
    return !guild || GuildSlot::CheckRequiredLevel(*guild);
}

}  // namespace client
