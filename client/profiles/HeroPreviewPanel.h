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

/// Who somebody is: the hero, the guild, and what the player has to say. It shows what is known, and the rest
/// when the server has told it.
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
    /// Without a word from the server there may be nobody to show.
    void OnProfile(std::int64_t heroId, bool success);
    void ShowHero();
    /// As far as can be known here; the server decides.
    bool CanInvitePlayerToGuild() const;
    void OnInvited(std::int64_t heroId, bool success);

    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _userName;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<engine::Label> _message;
    /// 1 while there is a message.
    engine::Ref<framework::MultiSwitch> _messageSwitch;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<HeroRenderer> _heroRenderer;
    /// 1 offers the invitation.
    engine::Ref<framework::MultiSwitch> _inviteButton;

    std::int64_t _heroId = 0;
};

}  // namespace client
