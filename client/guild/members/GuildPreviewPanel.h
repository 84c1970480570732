#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/guild/members/GuildPage.h"

namespace client {

/// A guild as others see it, with the way in that it offers.
class GuildPreviewPanel final : public PanelWith<GuildPreviewPanelConfig, GuildPage> {
public:
    static void Describe(engine::Descriptor<GuildPreviewPanel>& d);

    PanelType Type() const override { return PanelType::GuildPreview; }

    void JoinGuild();
    void ApplyToGuild();

private:
    /// The way in, or why there is none. Whoever has a guild leaves it with an application that is accepted.
    enum class Entrance { None, Join, Apply, ApplicationSent, InvitationExists, ApplyAndLeave };

    void Setup(const GuildPreviewPanelConfig& config) override;
    void ShowGuild(const game::model::Guild* guild) override;
    void OnGuildReceived(std::int64_t guildId) override;

    /// Uses up what the server has said about it.
    Entrance FindEntrance() const;
    static Entrance WayToApply();
    bool CheckRequirements() const;

    engine::Ref<framework::MultiSwitch> _buttonsSwitch;
    engine::Ref<GuildBanner> _guildBanner;
    bool _offersEntrance = false;
};

}  // namespace client
