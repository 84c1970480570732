#include "client/guild/members/GuildApplicationsPanel.h"

#include <algorithm>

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
    d.RequiredFields<&GuildApplicationsPanel::_slots, &GuildApplicationsPanel::_isEmpty,
                     &GuildApplicationsPanel::_rowsSwitch>();
}

void GuildApplicationsPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay()) game->guildActions.GetApplicationList();
}

void GuildApplicationsPanel::OnSetup(const framework::PanelConfig* /*config*/, int /*tabIndex*/) {
    _rowsSwitch->SetState(0);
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
    // The window doesn't shrink while it is open, because that would move the buttons of the other rows.
    const int rows = std::min(static_cast<int>(applications.size()), MOST_ROWS);
    _rowsSwitch->SetState(std::max(rows, _rowsSwitch->State()));
    _isEmpty->SetState(list && list->IsLoaded() && applications.empty());
    MarkApplicationsAsSeen();
}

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
