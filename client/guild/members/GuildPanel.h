#pragma once

#include "client/core/GuildPanelConfigs.h"
#include "client/guild/members/GuildPage.h"

namespace client {

/// The page of the player's own guild, with menus for those who lead it.
class GuildPanel final : public PanelWith<GuildPanelConfig, GuildPage> {
public:
    static void Describe(engine::Descriptor<GuildPanel>& d);

    PanelType Type() const override { return PanelType::Guild; }

    /// Opens or closes the menu for the guild's leaders.
    void ShowGmMenu();
    /// Opens the search for another guild.
    void OnTapMove();
    void EditDetails();
    void EditBanner();
    void ShowGuildApplications();

private:
    void Setup(const GuildPanelConfig& config) override { SetupGuild(config.guildId); }
    void OnEnable() override;

    void ShowGuild(const game::model::Guild* guild) override;
    std::int64_t Viewer() const override;

    std::function<void()> CloseGmMenuLater();
    void CloseLeaderMenus();
    /// Starts the tour for guild masters, unless they have finished it, another panel covers this one, or
    /// there is no member for the tour to point at.
    void OfferTips();

    engine::Ref<framework::MultiSwitch> _controlMenuSwitch;
    engine::Ref<framework::MultiSwitch> _guildMasterButtonsSwitch;
    engine::Ref<framework::MultiSwitch> _gmMenuSwitch;
    /// The places that the guild master's tour highlights, by step. The one for step 2 is moved to the row of
    /// a member.
    std::vector<engine::Ref<engine::Node>> _gmTipsPositions;
};

}  // namespace client
