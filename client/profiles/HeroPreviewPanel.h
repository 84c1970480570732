#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/GamePanel.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/heroes/HeroRenderer.h"
#include "client/heroes/UserAvatar.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"

namespace client {

/// The profile of any player: their hero, their guild and their message. Shows what is loaded, and the rest
/// when the server has sent it.
class HeroPreviewPanel final
    : public PanelWith<HeroPreviewPanelConfig>,
      public framework::Listens<game::model::PlayersInfo, game::model::Player, game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<HeroPreviewPanel>& d);

    PanelType Type() const override { return PanelType::HeroPreview; }

    void OpenHistory();
    void InviteToGuild();
    void RequestRefreshedData() override;

    void OnEvent(const game::model::PlayersInfo&) override;
    void OnEvent(const game::model::Player&) override { Refresh(); }
    void OnEvent(const game::model::Guilds&) override { Refresh(); }

private:
    void Setup(const HeroPreviewPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    void Refresh();
    /// Closes the panel if the request has failed and not even the player's name is known.
    void OnProfile(std::int64_t heroId, bool success);
    void ShowHero();
    /// Checks what the client knows. The server may still refuse the invitation.
    bool CanInvitePlayerToGuild() const;
    void OnInvited(std::int64_t heroId, bool success);

    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _userName;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<engine::Label> _message;
    /// 1 if there is a message.
    engine::Ref<framework::MultiSwitch> _messageSwitch;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<HeroRenderer> _heroRenderer;
    /// 1 offers to invite the player to the guild.
    engine::Ref<framework::MultiSwitch> _inviteButton;

    std::int64_t _heroId = 0;
};

}  // namespace client
