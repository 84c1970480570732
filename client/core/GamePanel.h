#pragma once

#include "client/core/GamePanelSettings.h"
#include "client/core/PanelType.h"
#include "engine/motion/tween/TweenAnimation.h"
#include "framework/ui/GamePanel.h"

namespace client {

/// Base class of the game's screens and popups. Their templates define how they appear and disappear.
class GamePanel : public framework::GamePanel<PanelType, GamePanelSettings> {
public:
    static void Describe(engine::Descriptor<GamePanel>& d);

    /// Called on active panels after the connection has been restored. Override this in panels that request
    /// data, to request it again.
    virtual void RequestRefreshedData();
    /// Whether the panel's own music plays. If not, a screen plays the main music instead, and a popup leaves
    /// the music as it is.
    virtual bool ShouldPlayMusic() const { return true; }
    /// Whether the popup for a new level must wait for this panel, because it is still presenting something
    /// or because something else follows when it closes.
    virtual bool DelaysNewLevel() const { return false; }

protected:
    engine::Tween GenerateShowTween() override;
    engine::Tween GenerateHideTween() override;

    /// Logs that `config` doesn't have the type that the panel expects. The caller has checked this. Does
    /// nothing if `config` is null or a plain `PanelConfig`.
    void ReportWrongConfig(const framework::PanelConfig* config, const std::type_info& expected) const;

private:
    engine::Ref<engine::TweenAnimation> _showAnimation;
    engine::Ref<engine::TweenAnimation> _hideAnimation;
};

/// A panel with its own type of configuration, which is a plain struct. If the panel is opened without one,
/// it gets the struct's default values.
///
///     struct GuildPanelConfig {
///         std::int64_t guildId = 0;
///     };
///     class GuildPanel final : public PanelWith<GuildPanelConfig> {
///         void Setup(const GuildPanelConfig& config) override;
///
/// Panels that share more code derive from a common `TBase`, which derives from `GamePanel`.
template <class TConfig, class TBase = GamePanel>
class PanelWith : public TBase {
protected:
    virtual void Setup(const TConfig& config) = 0;

    void OnSetup(const framework::PanelConfig* config, int /*tabIndex*/) override {
        const TConfig* const own = framework::ConfigAs<TConfig>(config);
        if (!own) this->ReportWrongConfig(config, typeid(TConfig));
        Setup(own ? *own : TConfig());
    }
};

}  // namespace client
