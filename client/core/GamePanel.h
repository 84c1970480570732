#pragma once

#include "client/core/GamePanelSettings.h"
#include "client/core/PanelType.h"
#include "engine/motion/tween/TweenAnimation.h"
#include "framework/ui/GamePanel.h"

namespace client {

/// Base of the game's screens and popups. Their templates say how they come and go.
class GamePanel : public framework::GamePanel<PanelType, GamePanelSettings> {
public:
    static void Describe(engine::Descriptor<GamePanel>& d);

    /// Panels that show what the server knows ask for it again.
    virtual void RequestRefreshedData();
    virtual bool ShouldPlayMusic() const { return true; }
    /// Whether something goes on once it is closed, so that a new level doesn't come before that.
    virtual bool IsAwaited() const { return false; }

protected:
    engine::Tween GenerateShowTween() override;
    engine::Tween GenerateHideTween() override;

    /// An error if there is a configuration at all: the panel takes only those of the other type.
    void ReportForeign(const framework::PanelConfig* config, const std::type_info& expected) const;

private:
    engine::Ref<engine::TweenAnimation> _showAnimation;
    engine::Ref<engine::TweenAnimation> _hideAnimation;
};

/// A panel with a configuration of its own: a plain record, whose first values hold where the panel is opened
/// without one.
///
///     struct GuildPanelConfig {
///         std::int64_t guildId = 0;
///     };
///     class GuildPanel final : public PanelWith<GuildPanelConfig> {
///         void Setup(const GuildPanelConfig& config) override;
///
/// Panels that share more than that have a base of their own between them and `GamePanel`.
template <class TConfig, class TBase = GamePanel>
class PanelWith : public TBase {
protected:
    virtual void Setup(const TConfig& config) = 0;

    void OnSetup(const framework::PanelConfig* config, int /*tabIndex*/) override {
        const TConfig* const own = framework::ConfigAs<TConfig>(config);
        if (!own) this->ReportForeign(config, typeid(TConfig));
        Setup(own ? *own : TConfig());
    }
};

}  // namespace client
