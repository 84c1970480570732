/*
 * Brings the game into the states in which the guild panels are pictured. The table at the end
 * links each picture to a function that changes the model through JSON updates, opens the panel
 * and, where needed, presses something in it. Updates and panels don't take effect at once, so
 * later steps wait through WhenReady or for a number of frames. Updates and settings can outlast a
 * picture, which is why functions set the ranks and tour flags that they depend on.
 */
#include "client/core/GuildLookup.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/members/GuildMasterTips.h"
#include "client/guild/members/GuildPanel.h"
#include "client/guild/members/GuildPreviewPanel.h"
#include "framework/ui/MultiSwitches.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Guilds.h"

namespace client {
namespace {

// GuildKickedPanel reads the id of the lost guild as soon as it is enabled, so it must not open
// before the update has arrived in the model.
void KickPlayer() {
    SimulateUpdate(R"({"player": {"kicked_from_guild": 12}})");
    // Wait until the update has been merged.
    GameServices::CoroutineRunner()->ScheduleWithFrames(2,
                                                        [] { PanelsManager::Show(PanelType::GuildKicked); });
}

using Use = void (*)(GuildPanel& panel);

/// The ranks of the player (1001) and of one other member, in the server's format.
constexpr const char* OWN_RANKS =
    R"({"1001": {"gm": false, "deputy": true}, "1002": {"gm": true, "deputy": false}})";
// The same two members with the player as the guild's master.
constexpr const char* MASTERS_RANKS = R"({"1001": {"gm": true, "deputy": false}, "1002": {"gm": false}})";

// Wraps the ranks in an update for guild 11. `ranks` has to be a complete JSON object with member
// ids as keys; the text after it closes the guild, the list of guilds and the update.
void SimulateRanks(const std::string& ranks) {
    SimulateUpdate(R"({"guilds": {"11": {"members": )" + ranks + "}}}");
}

// Opens guild 11 and sets the ranks once the panel is ready, then calls `use`, which may be null.
// Setting the ranks this late lets them replace those that came with the guild. `ranks` is kept as
// a plain pointer until then, so pass a literal or a constant, not the text of a temporary string.
void OpenGuild(const char* ranks, Use use) {
    // Keeps the tour for guild masters from starting on top of the panel.
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    PanelsManager::Show(PanelType::Guild, GuildPanelConfig{.guildId = 11});
    WhenReady<GuildPanel>(PanelType::Guild, [ranks, use](auto& panel) {
        SimulateRanks(ranks);
        if (use) use(panel);
    });
}

void OpenGuildAsMaster(Use use) {
    OpenGuild(MASTERS_RANKS, use);
}

void OpenMemberMenu(GuildPanel& panel) {
    // `OpenGuild` has just changed the ranks, which closes all menus two frames later. Open this menu after
    // that.
    const engine::Ref<GuildMemberSlot> second = panel.Owner().GetAllInChildren<GuildMemberSlot>().at(1);
    // The row can be gone when the delay is over, so it is checked again.
    const auto open = [row = second] {
        if (row) row->Owner().Get<framework::MultiSwitchBroadcast>()->SetState(1);
    };
    // The menus close after two frames, so the third is the first in which this one stays open.
    GameServices::CoroutineRunner()->ScheduleWithFrames(3, open);
}

/// Makes the tour start again when the panel that it explains is opened next. Destroys the tour's old panel,
/// which would continue at the step where it stopped.
void OfferTour(PanelType tour, game::LocalDataManager::Setting<bool>& wasSeen) {
    if (auto* const former = GameServices::GetService<PanelsManager>()->FindCurrentPanel(tour))
        engine::Destroy(former->Owner());
    wasSeen.Set(false);
    // Once the tour is open, it counts as seen again, so that it doesn't start in later pictures.
    // The setting is captured by reference and has to outlive the wait; the callers pass settings
    // that belong to the local data.
    WhenReady(tour, [&wasSeen] { wasSeen.Set(true); });
}

void OpenGuildTour() {
    OpenGuildAsMaster([](GuildPanel&) {
        // This has to happen inside the callback: OpenGuild marks the tour as seen at its start,
        // which would undo an earlier offer.
        OfferTour(PanelType::GuildMasterTips, GameServices::LocalData()->seenGuildMasterTips);
    });
}

void OpenGuildTourAtMembers() {
    OpenGuildTour();
    // The tour has a panel of its own, so this waits for that one and not for the guild's.
    WhenReady<GuildMasterTips>(PanelType::GuildMasterTips, [](auto& tour) { tour.NextStep(); });
}

void OpenChatTour() {
    // The offer comes before the chat opens, so that the chat already finds the tour unseen.
    OfferTour(PanelType::GuildMasterChatTips, GameServices::LocalData()->seenGuildMasterChatTips);
    PanelsManager::Show(PanelType::GuildChat);
}

void OpenPinTour() {
    game::LocalDataManager& settings = *GameServices::LocalData();
    // Otherwise the chat's general tour could start instead of the one about pinned messages.
    settings.seenGuildMasterChatTips.Set(true);
    OfferTour(PanelType::GuildMasterPinMessageTips, settings.seenGuildMasterPinMessageTips);
    SimulateRanks(MASTERS_RANKS);
    PanelsManager::Show(PanelType::GuildChat);
    WhenReady(PanelType::GuildChat, [] {
        // Use the same time for the pictures in all languages, so that the message isn't added again.
        static const std::string time = std::to_string(GameServices::GetCurrentTimestamp());
        // The message's key is an underscore and the time with nine zeros added, so seconds become
        // nanoseconds: 1700000000 gives _1700000000000000000.
        SimulateUpdate(R"({"chat": {"_)" + time +
                       R"(000000000": {"p": 1001, "t": 2, "msg": "All to the harbour!"}}})");
    });
}

/// Shows the guild as if the player had just founded it. The server sends the real data again when the page
/// is next opened.
void OpenNewGuild() {
    // Removes all members but the player. If the player is 1001 and the others are 1002 and 1003,
    // `others` becomes "1002": {"del": 1}, "1003": {"del": 1}. In a guild with no one else it
    // stays empty, and the update is still valid JSON. Guild 11 and its members must be loaded,
    // which is why this waits for the open panel.
    OpenGuildAsMaster([](GuildPanel&) {
        std::string others;
        for (const auto& [id, member] : FindGuild(11)->members->Value())
            if (id != MyId())
                others += (others.empty() ? "\"" : ", \"") + std::to_string(id) + R"(": {"del": 1})";
        SimulateUpdate(R"({"guilds": {"11": {"p": 0, "m": 1, "desc": "", "members": {)" + others + "}}}}");
    });
}

void OpenPreview(std::int64_t guildId) {
    PanelsManager::Show(PanelType::GuildPreview,
                        GuildPreviewPanelConfig{.guildId = guildId, .showJoinButton = true});
}

void OpenPreviewWithoutTrophies() {
    OpenPreview(18);
    // The tab can be pressed only when the panel exists, not right after Show.
    WhenReady<GuildPreviewPanel>(PanelType::GuildPreview, [](auto& panel) { panel.OnClickTab(1); });
}

void OpenNoApplications() {
    // Deletes exactly these two applications, so the list ends up empty only if it holds no
    // others.
    SimulateUpdate(R"({"guild_applications": {"71": {"del": 1}, "72": {"del": 1}}})");
    // Wait until the update has been merged.
    GameServices::CoroutineRunner()->ScheduleWithFrames(
        2, [] { PanelsManager::Show(PanelType::GuildApplications); });
}

void FindNoGuilds() {
    PanelsManager::Show(PanelType::GuildSearch,
                        GuildSearchPanelConfig{.canCreateGuild = true, .tapToClose = true});
    // Empties the invitations and the search results after the panel has opened, so that lists
    // loaded before can't remain on the screen.
    WhenReady(PanelType::GuildSearch,
              [] { SimulateUpdate(R"({"invitation_list": [], "guild_search_ids": []})"); });
}

// Pretends that the player left guild 18 five days ago, that is, 5 * 86400 = 432000 seconds. The
// countdown appears only while this lies within the time for which a guild stays blocked.
void OpenJoinTooEarly() {
    SimulateUpdate(R"({"guilds_left": [{"id": 18, "ts": )" +
                   std::to_string(GameServices::GetCurrentTimestamp() - 5 * 86400) + "}]}");
    // GuildJoinPanel reads the guild's name and banner when it is set up, so it opens only after
    // the guild has been requested. It opens even if the request fails.
    GameServices::Gameplay()->guildActions.GetGuildInfo(
        18, [](bool) { PanelsManager::Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = 18}); });
}

// An entry consists of the panel, the variant's name, the function that prepares it and the time
// to wait before the picture. The name tells apart several pictures of one panel and is empty for
// the main one. The function can be null or left out if the panel needs no preparation.
constexpr PanelPicture PICTURES[] = {
    {PanelType::Guild, "", [] { OpenGuild(OWN_RANKS, nullptr); }, 8},
    {PanelType::Guild, "member",
     [] { OpenGuild(R"({"1001": {"gm": false, "deputy": false}, "1002": {"gm": true}})", nullptr); }, 4},
    {PanelType::Guild, "master", [] { OpenGuildAsMaster([](GuildPanel& panel) { panel.ShowGmMenu(); }); }, 4},
    {PanelType::Guild, "decisions", [] { OpenGuildAsMaster(OpenMemberMenu); }, 4},
    {PanelType::Guild, "achievements",
     [] { OpenGuild(OWN_RANKS, [](GuildPanel& panel) { panel.OnClickTab(1); }); }, 6},
    {PanelType::Guild, "new", OpenNewGuild, 4},
    {PanelType::GuildPreview, "", [] { OpenPreview(12); }, 8},
    {PanelType::GuildPreview, "open", [] { OpenPreview(18); }, 3},
    {PanelType::GuildPreview, "own", [] { OpenPreview(11); }, 3},
    {PanelType::GuildPreview, "applied",
     [] {
         // Apply first, so that the preview opens with the application already on its way.
         GameServices::Gameplay()->guildActions.ApplyToGuild(15, {});
         OpenPreview(15);
     },
     3},
    {PanelType::GuildPreview, "invited", [] { OpenPreview(14); }, 3},
    {PanelType::GuildPreview, "no-trophies", OpenPreviewWithoutTrophies, 3},
    {PanelType::GuildApplications, "",
     [] {
         GameServices::Gameplay()->guildActions.GetApplicationList();
         PanelsManager::Show(PanelType::GuildApplications);
     },
     3},
    {PanelType::GuildApplications, "none", OpenNoApplications},
    {PanelType::GuildMasterTips, "", OpenGuildTour, 3},
    {PanelType::GuildMasterTips, "members", OpenGuildTourAtMembers, 4},
    {PanelType::GuildMasterChatTips, "", OpenChatTour, 3},
    {PanelType::GuildMasterPinMessageTips, "", OpenPinTour, 3},
    {PanelType::GuildAssign},
    {PanelType::GuildRankingPositionChangedPanel, "",
     [] {
         // An earlier picture may have left the player as the guild's master, so set the ranks
         // again.
         SimulateRanks(OWN_RANKS);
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
    {PanelType::GuildKicked, "", KickPlayer, 8},
    {PanelType::GuildJoin, "",
     [] { PanelsManager::Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = 12}); }},
    {PanelType::GuildJoin, "blocked", OpenJoinTooEarly},
};

}  // namespace

std::span<const PanelPicture> GuildPictures() {
    // The array is static, so the span stays valid after the call.
    return PICTURES;
}

}  // namespace client
