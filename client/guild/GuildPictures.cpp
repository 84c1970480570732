#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/guild/GuildRegistration.h"
#include "client/guild/members/GuildPanel.h"
#include "framework/ui/MultiSwitches.h"
#include "game/localdata/LocalDataManager.h"

namespace client {
namespace {

void ThrowOut() {
    TellGame(R"({"player": {"kicked_from_guild": 12}})");
    // The news comes with the next frame.
    GameServices::CoroutineRunner()->ScheduleWithFrames(2,
                                                        [] { PanelsManager::Show(PanelType::GuildKicked); });
}

using Use = void (*)(GuildPanel& panel);

/// Wren is one of the deputies. The server says so again when the panel opens, thus another rank comes later.
void OpenGuild(const char* ranks, Use use) {
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    PanelsManager::Show(PanelType::Guild, GuildPanelConfig{.guildId = 11});
    const auto act = [ranks, use] {
        if (ranks) TellGame(R"({"guilds": {"11": {"members": )" + std::string(ranks) + "}}}");
        auto* const panel = PanelsManager::GetShowedPanel<GuildPanel>(PanelType::Guild);
        if (panel && use) use(*panel);
    };
    GameServices::CoroutineRunner()->ScheduleWithSeconds(act, 2);
}

void OpenGuildAsMaster(Use use) {
    OpenGuild(R"({"1001": {"gm": true, "deputy": false}, "1002": {"gm": false}})", use);
}

void OpenMemberMenu(GuildPanel& panel) {
    // The news comes with the next frame, and closes all menus.
    const engine::Ref<GuildMemberSlot> second = panel.Owner().GetAllInChildren<GuildMemberSlot>().at(1);
    const auto open = [row = second] {
        if (row) row->Owner().Get<framework::MultiSwitchBroadcast>()->SetState(1);
    };
    GameServices::CoroutineRunner()->ScheduleWithFrames(3, open);
}

/// Each tour is shown once in a run, to the same panel: a new one begins anew.
template <PanelType TOUR>
void OpenTour() {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    if (auto* const former = manager->FindCurrentPanel(TOUR)) engine::Destroy(former->Owner());
    PanelsManager::Show(TOUR, GuildMasterTipsConfig{.cutoutPositions = {{}, {}}});
}

void OpenPreview(std::int64_t guildId) {
    PanelsManager::Show(PanelType::GuildPreview,
                        GuildPreviewPanelConfig{.guildId = guildId, .showJoinButton = true});
}

void OpenNoApplications() {
    TellGame(R"({"guild_applications": {"71": {"del": 1}, "72": {"del": 1}}})");
    // The news comes with the next frame.
    GameServices::CoroutineRunner()->ScheduleWithFrames(
        2, [] { PanelsManager::Show(PanelType::GuildApplications); });
}

void FindNoGuilds() {
    PanelsManager::Show(PanelType::GuildSearch,
                        GuildSearchPanelConfig{.canCreateGuild = true, .tapToClose = true});
    // After the answer to what the panel asks by itself.
    GameServices::CoroutineRunner()->ScheduleWithSeconds(
        [] { TellGame(R"({"invitation_list": [], "guild_search_ids": []})"); }, 2);
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::Guild, "", [] { OpenGuild(nullptr, nullptr); }, 8},
    {PanelType::Guild, "member", [] { OpenGuild(R"({"1001": {"deputy": false}})", nullptr); }, 4},
    {PanelType::Guild, "master", [] { OpenGuildAsMaster([](GuildPanel& panel) { panel.ShowGmMenu(); }); }, 4},
    {PanelType::Guild, "decisions", [] { OpenGuildAsMaster(OpenMemberMenu); }, 4},
    {PanelType::Guild, "achievements",
     [] { OpenGuild(nullptr, [](GuildPanel& panel) { panel.OnClickTab(1); }); }, 6},
    {PanelType::GuildPreview, "", [] { OpenPreview(12); }, 8},
    {PanelType::GuildPreview, "open", [] { OpenPreview(18); }, 3},
    {PanelType::GuildPreview, "own", [] { OpenPreview(11); }, 3},
    {PanelType::GuildApplications, "", nullptr, 3},
    {PanelType::GuildApplications, "none", OpenNoApplications},
    {PanelType::GuildMasterTips, "", OpenTour<PanelType::GuildMasterTips>},
    {PanelType::GuildMasterChatTips, "", OpenTour<PanelType::GuildMasterChatTips>},
    {PanelType::GuildMasterPinMessageTips, "", OpenTour<PanelType::GuildMasterPinMessageTips>},
    {PanelType::GuildAssign},
    {PanelType::GuildRankingPositionChangedPanel, "",
     [] {
         PanelsManager::Show(PanelType::GuildRankingPositionChangedPanel,
                             GuildRankingPositionChangedPanelConfig{5, 3});
     },
     3},
    {PanelType::GuildSearch, "",
     [] {
         PanelsManager::Show(PanelType::GuildSearch,
                             GuildSearchPanelConfig{.canCreateGuild = true, .tapToClose = true});
     },
     8},
    {PanelType::GuildSearch, "none", FindNoGuilds, 3},
    {PanelType::ChooseGuildPanelV2, "", nullptr, 3},
    {PanelType::GuildKicked, "", ThrowOut, 3},
    {PanelType::GuildJoin, "",
     [] { PanelsManager::Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = 12}); }},
};

}  // namespace

std::span<const PanelPicture> GuildPictures() {
    return PICTURES;
}

}  // namespace client
