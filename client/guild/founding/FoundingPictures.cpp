/*
 * Provides a table of guild founding panels, each with the state it is to be shown in. Rows with a
 * function use it to open the panel with a suitable config or to prepare data first; the banner
 * editor appears once for each of four parts of the banner.
 */
#include "client/banners/PredefinedGuildBannerLook.h"
#include "client/core/GuildLookup.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/founding/GuildBannerEditPanel.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"

namespace client {
namespace {

using Element = game::model::GuildBannerLookElement;

// Makes a new look object on each call, built from null if the player has no guild or the guild
// has no banner.
std::shared_ptr<PredefinedGuildBannerLook> OwnBanner() {
    const auto guild = FindGuild(MyGuildId());
    return std::make_shared<PredefinedGuildBannerLook>(guild ? guild->banner.get() : nullptr);
}

// The element is a template parameter so that each instantiation is a plain function, which the
// constant table below can point to.
template <Element ELEMENT>
void Select(GuildBannerEditPanel& panel) {
    for (auto* const button : panel.Owner().GetAllInChildren<GuildBannerLookMenuButton>())
        if (button->Element() == ELEMENT) panel.MarkSelected(button);
}

template <Element ELEMENT>
void EditBanner() {
    PanelsManager::Show(PanelType::GuildBannerEdit, GuildBannerEditPanelConfig{.bannerLook = OwnBanner()});
    // The menu buttons can only be searched once the panel is there, so the selection is left to
    // WhenReady instead of following Show directly.
    WhenReady<GuildBannerEditPanel>(PanelType::GuildBannerEdit, Select<ELEMENT>);
}

/// Recommends more guilds than the panel has space for.
void RecommendGuilds() {
    SimulateUpdate(R"({"invitation_list": [
        {"invitation_id": 91, "from_user": {"id": 0}, "to_guild": {"id": 13}, "is_auto": 1},
        {"invitation_id": 92, "from_user": {"id": 0}, "to_guild": {"id": 15}, "is_auto": 1},
        {"invitation_id": 93, "from_user": {"id": 0}, "to_guild": {"id": 18}, "is_auto": 1},
        {"invitation_id": 94, "from_user": {"id": 0}, "to_guild": {"id": 14}, "is_auto": 1}]})");
    // The search loads the data of these guilds.
    GameServices::Gameplay()->guildActions.GuildsSearch("", "");
    // The wait of one second gives the search time to load the guilds before the panel reads them.
    GameServices::CoroutineRunner()->ScheduleWithSeconds(
        [] { PanelsManager::Show(PanelType::GuildRecommendation); }, 1);
}

constexpr PanelPicture FOUNDING_PICTURES[] = {
    {PanelType::GuildRecommendation, "", nullptr, 3},
    {PanelType::GuildRecommendation, "full", RecommendGuilds, 8},
    {PanelType::ChooseGuildPanel, "", nullptr, 3},
    {PanelType::GuildBannerCreate},
    {PanelType::GuildBannerEdit, "icons", EditBanner<Element::Icon>},
    {PanelType::GuildBannerEdit, "flags", EditBanner<Element::Flag>},
    {PanelType::GuildBannerEdit, "colours", EditBanner<Element::FlagColor>},
    {PanelType::GuildBannerEdit, "crowns", EditBanner<Element::Crown>},
    {PanelType::GuildCreate, "",
     [] { PanelsManager::Show(PanelType::GuildCreate, GuildCreatePanelConfig{.bannerLook = OwnBanner()}); }},
    {PanelType::GuildEdit, "",
     [] { PanelsManager::Show(PanelType::GuildEdit, GuildCreatePanelConfig{.isEditMode = true}); }},
};

}  // namespace

std::span<const PanelPicture> FoundingPictures() {
    // The array has static storage, so the returned span stays valid for the whole run.
    return FOUNDING_PICTURES;
}

}  // namespace client
