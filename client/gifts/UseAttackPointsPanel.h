#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"

namespace client {

/// Asks before attack points are used while the player doesn't see the battle: for which guild, and against
/// which.
class UseAttackPointsPanel final : public PanelWith<UseAttackPointsPanelConfig> {
public:
    static void Describe(engine::Descriptor<UseAttackPointsPanel>& d);

    PanelType Type() const override { return PanelType::UseAttackPointsPanel; }

    /// Closing it in any other way uses nothing.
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
