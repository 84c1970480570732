#pragma once

#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"
#include "framework/ui/MultiSwitch.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

/// Shows a guild master around on the screen below: a light goes from place to place, and each tap leads on.
class GuildMasterTips : public PanelWith<GuildMasterTipsConfig> {
public:
    static void Describe(engine::Descriptor<GuildMasterTips>& d);

    PanelType Type() const override { return PanelType::GuildMasterTips; }

    /// A tour that a guild master takes once. The places are what it points to, step by step.
    static void Offer(PanelType tour, const std::vector<engine::Ref<engine::Node>>& places,
                      game::LocalDataManager::Setting<bool>& wasSeen);

    void NextStep();

private:
    void Setup(const GuildMasterTipsConfig& config) override;

    void MoveCutout();
    /// What the light is on may move when the screen changes its size.
    void LateUpdate() override;

    engine::Ref<framework::MultiSwitch> _tipsStepSwitch;
    engine::Ref<engine::Node> _cutout;
    int _steps = 0;

    GuildMasterTipsConfig _config;
    engine::Ref<engine::Node> _target;
    engine::Tween _flight;
    /// Stays when the panel closes: nobody is shown the same twice.
    int _step = 0;
};

/// The tour of the guild's chat.
class GuildMasterChatTips final : public GuildMasterTips {
public:
    static void Describe(engine::Descriptor<GuildMasterChatTips>& d) { d.Base<GuildMasterTips>(); }
    PanelType Type() const override { return PanelType::GuildMasterChatTips; }
};

/// How messages are pinned.
class GuildMasterPinMessageTips final : public GuildMasterTips {
public:
    static void Describe(engine::Descriptor<GuildMasterPinMessageTips>& d) { d.Base<GuildMasterTips>(); }
    PanelType Type() const override { return PanelType::GuildMasterPinMessageTips; }
};

}  // namespace client
