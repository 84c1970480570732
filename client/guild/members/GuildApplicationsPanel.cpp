#include "client/guild/members/GuildApplicationsPanel.h"

#include "client/core/GameServices.h"
#include "client/guild/members/GuildApplicationSlot.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "game/model/Invitations.h"
#include "game/model/Root.h"

namespace client {
namespace {

std::vector<std::shared_ptr<game::model::GuildApplication>> GetApplications() {
    std::vector<std::shared_ptr<game::model::GuildApplication>> applications;
    if (const auto* const list = GameServices::Data(&game::model::Root::guildApplicationList))
        for (const auto& [id, application] : list->Value())
            if (!list->answered.contains(id)) applications.push_back(application);
    return applications;
}

}  // namespace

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
    const auto applications = GetApplications();
    const auto setup = [&](GuildApplicationSlot& slot, int i) {
        slot.Setup(*applications[static_cast<std::size_t>(i)]);
    };
    _slots->RebuildSlots<GuildApplicationSlot>(static_cast<int>(applications.size()), setup);
    _isEmpty->SetState(applications.empty());
    MarkApplicationsAsSeen();
}

void GuildApplicationsPanel::MarkApplicationsAsSeen() {
    auto* const localData = GameServices::LocalData();
    if (!localData) return;
    std::vector<std::int64_t> ids;
    for (const auto& application : GetApplications()) ids.push_back(application->id);
    localData->seenGuildApplications.Set(std::move(ids));
    game::model::RaiseEvent<game::model::GuildApplicationSeenEventData>();
}

}  // namespace client
