#include "client/banners/PredefinedGuildBannerLook.h"
#include "client/core/GuildLookup.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/founding/FoundingRegistration.h"
#include "client/guild/founding/GuildBannerEditPanel.h"
#include "game/model/Guilds.h"

namespace client {
namespace {

using Element = game::model::GuildBannerLookElement;

std::shared_ptr<PredefinedGuildBannerLook> OwnBanner() {
    // An earlier picture may have taken the player's guild away.
    const auto guild = FindGuild(MyGuildId());
    return std::make_shared<PredefinedGuildBannerLook>(guild ? guild->banner.get() : nullptr);
}

template <Element ELEMENT>
void EditBanner() {
    PanelsManager::Show(PanelType::GuildBannerEdit, GuildBannerEditPanelConfig{.bannerLook = OwnBanner()});
    GameServices::CoroutineRunner()->ScheduleWithFrames(5, [] {
        auto* const panel = PanelsManager::GetShowedPanel<GuildBannerEditPanel>(PanelType::GuildBannerEdit);
        for (auto* const button : panel->Owner().GetAllInChildren<GuildBannerLookMenuButton>())
            if (button->Element() == ELEMENT) panel->MarkSelected(button);
    });
}

constexpr PanelPicture FOUNDING_PICTURES[] = {
    {PanelType::GuildRecommendation, "", nullptr, 3},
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
    return FOUNDING_PICTURES;
}

}  // namespace client
