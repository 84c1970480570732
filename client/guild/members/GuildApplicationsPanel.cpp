/*
 * Lists the open applications to the guild and records that the player has seen them. While the
 * panel is enabled, it listens for changes to the applications and to player data, and each change
 * rebuilds all rows. Each rebuild also updates the seen ids, so applications that arrive while the
 * panel is open don't count as new afterwards.
 */
#include "client/guild/members/GuildApplicationsPanel.h"

#include "client/core/GameServices.h"
#include "client/guild/members/GuildApplicationSlot.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "game/model/Invitations.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void GuildApplicationsPanel::Describe(engine::Descriptor<GuildApplicationsPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildApplicationsPanel::_slots, &GuildApplicationsPanel::_isEmpty>();
}

void GuildApplicationsPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay()) game->guildActions.GetApplicationList();
}

void GuildApplicationsPanel::OnSetup(const framework::PanelConfig* /*config*/, int /*tabIndex*/) {
    Refresh();
}

void GuildApplicationsPanel::OnEnable() {
    Listen(this);
}

void GuildApplicationsPanel::OnDisable() {
    StopListening(this);
}

void GuildApplicationsPanel::Refresh() {
    const auto* const list = GameServices::Data(&Root::guildApplicationList);
    const auto applications =
        list ? list->GetOpen() : std::vector<std::shared_ptr<game::model::GuildApplication>>();
    _slots->RebuildSlots<GuildApplicationSlot>(
        applications, [](GuildApplicationSlot& slot, const auto& application) { slot.Setup(*application); });
    // An empty list isn't enough: until it has loaded, nobody knows whether there are
    // applications.
    _isEmpty->SetState(list && list->IsLoaded() && applications.empty());
    MarkApplicationsAsSeen();
}

// Takes the ids from the whole list and not just from the open applications, because
// `GuildApplicationBadge` counts over the whole list too. The event comes after `Set`, so that the
// badge finds the new ids.
void GuildApplicationsPanel::MarkApplicationsAsSeen() {
    auto* const localData = GameServices::LocalData();
    if (!localData) return;
    std::vector<std::int64_t> ids;
    if (const auto* const list = GameServices::Data(&Root::guildApplicationList))
        for (const auto& [id, application] : list->Value()) ids.push_back(id);
    localData->seenGuildApplications.Set(std::move(ids));
    game::model::RaiseEvent<game::model::GuildApplicationSeenEventData>();
}

}  // namespace client
