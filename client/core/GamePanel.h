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

protected:
    engine::Tween GenerateShowTween() override;
    engine::Tween GenerateHideTween() override;

private:
    engine::Ref<engine::TweenAnimation> _showAnimation;
    engine::Ref<engine::TweenAnimation> _hideAnimation;
};

}  // namespace client
