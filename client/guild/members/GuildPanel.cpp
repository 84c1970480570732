/*
 * Adds the leaders' menus and the guild master's tour to the common guild page. Each redraw checks
 * the player's rank again, sets the switches to match and, for a guild master, schedules
 * `OfferTips` for a frame later. `OfferTips` repeats its own checks at that point, then picks a
 * member's row and moves one of the tour's places to it.
 */
#include "client/guild/members/GuildPanel.h"

#include "client/banners/PredefinedGuildBannerLook.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/members/GuildMasterTips.h"
#include "engine/canvas/Layout.h"
#include "framework/core/Bind.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Guilds.h"

namespace client {

void GuildPanel::Describe(engine::Descriptor<GuildPanel>& d) {
    d.Base<GuildPage>();
    d.RequiredFields<&GuildPanel::_controlMenuSwitch, &GuildPanel::_guildMasterButtonsSwitch,
                     &GuildPanel::_gmMenuSwitch, &GuildPanel::_gmTipsPositions>();
    d.Methods<&GuildPanel::ShowGmMenu, &GuildPanel::OnTapMove, &GuildPanel::EditDetails,
              &GuildPanel::EditBanner, &GuildPanel::ShowGuildApplications>();
}

void GuildPanel::ShowGmMenu() {
    // Toggles the menu: state 0 gives true, which is state 1, and state 1 gives false, which is
    // state 0.
    _gmMenuSwitch->SetState(_gmMenuSwitch->State() < 1);
}

void GuildPanel::OnTapMove() {
    PanelsManager::Show(
        PanelType::GuildSearch,
        GuildSearchPanelConfig{.canCreateGuild = true, .showBottom = true, .tapToClose = true});
}

void GuildPanel::EditDetails() {
    PanelsManager::Show(PanelType::GuildEdit,
                        GuildCreatePanelConfig{.isEditMode = true, .onClose = CloseGmMenuLater()});
}

void GuildPanel::EditBanner() {
    const auto guild = FindGuild(GuildId());
    const auto look = std::make_shared<PredefinedGuildBannerLook>(guild ? guild->banner.get() : nullptr);
    PanelsManager::Show(PanelType::GuildBannerEdit,
                        GuildBannerEditPanelConfig{.bannerLook = look, .onClose = CloseGmMenuLater()});
}

void GuildPanel::ShowGuildApplications() {
    PanelsManager::Show(PanelType::GuildApplications);
}

void GuildPanel::OnEnable() {
    GuildPage::OnEnable();
    _gmMenuSwitch->SetState(0);
}

void GuildPanel::ShowGuild(const game::model::Guild* guild) {
    GuildPage::ShowGuild(guild);
    const bool isMaster = AmIGuildMaster();
    const bool leads = isMaster || AmIDeputy();
    _controlMenuSwitch->SetState(leads);
    // Someone who loses their rank while the page is open must not keep a menu or the list of
    // applications that belongs to it.
    if (!leads) CloseLeaderMenus();
    // Deputies get the control menu above, but not these buttons.
    _guildMasterButtonsSwitch->SetState(isMaster);
    // Wait until the layout has placed the rows.
    auto* const runner = GameServices::CoroutineRunner();
    if (runner && isMaster) runner->ScheduleWithFrames(1, framework::Bind<&GuildPanel::OfferTips>(this));
}

std::int64_t GuildPanel::Viewer() const {
    return MyId();
}

std::function<void()> GuildPanel::CloseGmMenuLater() {
    return framework::Bind(this, [this] { _gmMenuSwitch->SetState(0); });
}

void GuildPanel::CloseLeaderMenus() {
    _gmMenuSwitch->SetState(0);
    if (auto* const applications = PanelsManager::GetShowedPanel<GamePanel>(PanelType::GuildApplications))
        applications->ForceClose();
}

void GuildPanel::OfferTips() {
    auto* const localData = GameServices::LocalData();
    // The page may have switched to another guild during the frame of delay, so the id is compared
    // here and not when the call is scheduled.
    if (!localData || localData->seenGuildMasterTips.Get() || GuildId() != MyGuildId()) return;
    if (PanelsManager::IsCovered(Type())) return;
    engine::Ref<engine::Node> row;
    int index = 0;
    Members().ExecuteOnEach<GuildMemberSlot>([&](GuildMemberSlot& slot) {
        // Picks the first manageable row after the top one. If rows 2 and 3 can be managed, index
        // 0 fails the first test, row 1 fails `IsManaged`, row 2 is taken, and row 3 is ignored
        // because `row` is already set.
        if (index++ > 0 && !row && slot.IsManaged()) row = &slot.Owner();
    });
    if (!row) return;
    // The tour points at that row, so make it visible even if the achievements were open.
    OnClickTab(0);
    // The order matters: the tab must be open before the layout is rebuilt, and the list must be
    // laid out and scrolled before the row's position is read below.
    engine::layout::RebuildNow(Owner());
    Members().ScrollTo(0);
    constexpr std::size_t MEMBER_STEP = 2;
    // Step 2 needs at least three entries. With fewer, no place is moved.
    if (_gmTipsPositions.size() > MEMBER_STEP) {
        engine::Node& tip = *_gmTipsPositions[MEMBER_STEP];
        const engine::Vec3 place = tip.WorldPosition();
        // Only the height comes from the row; x and z stay as they were placed.
        tip.SetWorldPosition({place.x, row->WorldPosition().y, place.z});
    }
    GuildMasterTips::Offer(PanelType::GuildMasterTips, _gmTipsPositions, localData->seenGuildMasterTips);
}

}  // namespace client
