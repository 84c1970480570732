#pragma once

#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"
#include "framework/ui/MultiSwitch.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

/// A tour that explains the screen behind it to guild masters. Deputies only get the tour of the chat. A tour
/// highlights one place after another, and each tap leads to the next.
class GuildMasterTips : public PanelWith<GuildMasterTipsConfig> {
public:
    static void Describe(engine::Descriptor<GuildMasterTips>& d);

    PanelType Type() const override { return PanelType::GuildMasterTips; }

    /// Opens a tour unless the player has finished it before. `places` contains the node to highlight at each
    /// step. Steps are counted from 1, so the first node isn't used.
    static void Offer(PanelType tour, const std::vector<engine::Ref<engine::Node>>& places,
                      game::LocalDataManager::Setting<bool>& wasSeen);

    void NextStep();

private:
    void Setup(const GuildMasterTipsConfig& config) override;

    void MoveCutout();
    /// Keeps the highlight on its target, which moves when the size of the screen changes.
    void LateUpdate() override;

    engine::Ref<framework::MultiSwitch> _tipsStepSwitch;
    engine::Ref<engine::Node> _cutout;
    int _steps = 0;

    GuildMasterTipsConfig _config;
    engine::Ref<engine::Node> _target;
    engine::Tween _flight;
    /// Kept when the panel closes, so that the tour continues where it stopped.
    int _step = 0;
};

/// The tour of the guild's chat.
class GuildMasterChatTips final : public GuildMasterTips {
public:
    static void Describe(engine::Descriptor<GuildMasterChatTips>& d) { d.Base<GuildMasterTips>(); }
    PanelType Type() const override { return PanelType::GuildMasterChatTips; }
};

/// The tour that explains how to pin messages.
class GuildMasterPinMessageTips final : public GuildMasterTips {
public:
    static void Describe(engine::Descriptor<GuildMasterPinMessageTips>& d) { d.Base<GuildMasterTips>(); }
    PanelType Type() const override { return PanelType::GuildMasterPinMessageTips; }
};

}  // namespace client
