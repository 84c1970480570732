#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "client/core/GamePanel.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/heroes/HeroRenderer.h"
#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/TutorialTag.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"

namespace client {

/// Asks whether the player wants to join a guild. If the player confirms, the hero runs to the guild's
/// banner, and then the request is sent.
class GuildJoinPanel final
    : public PanelWith<GuildJoinPanelConfig>,
      public framework::Listens<game::model::GameStateEventData, game::model::GuildsLeft> {
public:
    static void Describe(engine::Descriptor<GuildJoinPanel>& d);

    PanelType Type() const override { return PanelType::GuildJoin; }
    void OnAndroidBackButton() override;

    void Join();

    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::GuildsLeft&) override { ShowWhetherBlocked(); }

private:
    void Setup(const GuildJoinPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override;

    void ShowWhetherBlocked();
    void SendJoin();
    /// Moves the hero back to the start and unblocks the panel, so that the player can choose.
    void Reset();

    engine::Ref<engine::Label> _currentGuildName;
    engine::Ref<engine::Label> _otherGuildName;
    engine::Ref<framework::MultiSwitch> _currentGuildBannerSwitch;
    engine::Ref<GuildBanner> _currentGuildBanner;
    engine::Ref<GuildBanner> _otherGuildBanner;
    engine::Ref<GuildCountryFlag> _currentCountryFlag;
    engine::Ref<GuildCountryFlag> _otherCountryFlag;

    engine::Ref<engine::Node> _hero;
    engine::Ref<engine::Node> _startPosition;
    engine::Ref<engine::Node> _endPosition;
    engine::Ref<HeroRenderer> _heroRenderer;
    float _animationDuration = 3;
    /// Blocks the player's input while they are joining.
    engine::Ref<framework::MultiSwitch> _blocker;

    /// 1 if the player can join this guild, but has to leave another one for it.
    engine::Ref<framework::MultiSwitch> _leavesGuildSwitch;
    /// 1 if the player was in this guild too recently to join it again.
    engine::Ref<framework::MultiSwitch> _guildBlockedSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _blockedTimer;
    /// Tells the first tutorial that the player has joined a guild.
    engine::Ref<framework::TutorialTag> _tutorialTag;

    GuildJoinPanelConfig _config;
    engine::Tween _run;
};

}  // namespace client
