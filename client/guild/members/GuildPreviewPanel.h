#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/guild/members/GuildPage.h"

namespace client {

/// A guild's page as other players see it. If it was opened from a `GuildSlot`, it has a button to join or
/// apply where possible.
class GuildPreviewPanel final : public PanelWith<GuildPreviewPanelConfig, GuildPage> {
public:
    static void Describe(engine::Descriptor<GuildPreviewPanel>& d);

    PanelType Type() const override { return PanelType::GuildPreview; }

    void JoinGuild();
    void ApplyToGuild();

private:
    /// What the page offers: a button to join or apply, or the message that the player has already applied or
    /// been invited. With `ApplyAndLeave`, players leave their current guild when the application is
    /// accepted.
    enum class Entrance { None, Join, Apply, ApplicationSent, InvitationExists, ApplyAndLeave };

    void Setup(const GuildPreviewPanelConfig& config) override;
    void ShowGuild(const game::model::Guild* guild) override;
    void OnGuildReceived(std::int64_t guildId) override;

    /// Also clears the values in which the server says whether the player has applied or been invited.
    Entrance FindEntrance() const;
    static Entrance WayToApply();
    bool CheckRequirements() const;

    engine::Ref<framework::MultiSwitch> _buttonsSwitch;
    engine::Ref<GuildBanner> _guildBanner;
    bool _offersToJoin = false;
};

}  // namespace client
