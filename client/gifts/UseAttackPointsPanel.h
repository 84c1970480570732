#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"

namespace client {

/// Asks for confirmation before attack points are used from a screen that doesn't show the battle. Shows the
/// two guilds that are fighting.
class UseAttackPointsPanel final : public PanelWith<UseAttackPointsPanelConfig> {
public:
    static void Describe(engine::Descriptor<UseAttackPointsPanel>& d);

    PanelType Type() const override { return PanelType::UseAttackPointsPanel; }

    /// Uses the attack points. If the panel is closed in another way, nothing is used.
    void Use();

private:
    void Setup(const UseAttackPointsPanelConfig& config) override;

    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<engine::Label> _name;
    engine::Ref<engine::Label> _name2;
    engine::Ref<GuildCountryFlag> _flag;
    engine::Ref<GuildCountryFlag> _flag2;

    std::function<void()> _useGiftAction;
};

}  // namespace client
