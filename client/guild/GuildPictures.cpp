#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/guild/GuildRegistration.h"

namespace client {
namespace {

void ThrowOut() {
    TellGame(R"({"player": {"kicked_from_guild": 12}})");
    // The news comes with the next frame.
    GameServices::CoroutineRunner()->ScheduleWithFrames(2,
                                                        [] { PanelsManager::Show(PanelType::GuildKicked); });
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::GuildRankingPositionChangedPanel, "",
     [] {
         PanelsManager::Show(PanelType::GuildRankingPositionChangedPanel,
                             GuildRankingPositionChangedPanelConfig{5, 3});
     },
     3},
    {PanelType::GuildSearch, "",
     [] { PanelsManager::Show(PanelType::GuildSearch, GuildSearchPanelConfig{.tapToClose = true}); }, 3},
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
