#pragma once

#include "client/core/GuildPanelConfigs.h"
#include "client/guild/members/GuildPage.h"

namespace client {

/// The player's own guild. Those who lead it find here what they need for that.
class GuildPanel final : public PanelWith<GuildPanelConfig, GuildPage> {
public:
    static void Describe(engine::Descriptor<GuildPanel>& d);

    PanelType Type() const override { return PanelType::Guild; }

    /// Opens the guild master's menu, or closes it.
    void ShowGmMenu();
    /// To another guild.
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
    void CloseWhatLeadersUse();
    /// Shows a new guild master around, once.
    void OfferTips();

    engine::Ref<framework::MultiSwitch> _controlMenuSwitch;
    engine::Ref<framework::MultiSwitch> _guildMasterButtonsSwitch;
    engine::Ref<framework::MultiSwitch> _gmMenuSwitch;
    /// What the guild master is shown, by step. That of the second one is on a member's row.
    std::vector<engine::Ref<engine::Node>> _gmTipsPositions;
};

}  // namespace client
