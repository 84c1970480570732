#include "client/core/GamePanel.h"

#include "engine/motion/tween/Tweens.h"

namespace client {
namespace {

engine::Tween FromAnimation(const engine::Ref<engine::TweenAnimation>& animation) {
    if (!animation) return {};
    if (const engine::Object* const target = animation->Target()) engine::tween::KillAll(*target);
    return animation->Play();
}

}  // namespace

void GamePanel::Describe(engine::Descriptor<GamePanel>& d) {
    d.Base<framework::GamePanel<PanelType, GamePanelSettings>>();
    d.Field("_showAnimation", &GamePanel::_showAnimation);
    d.Field("_hideAnimation", &GamePanel::_hideAnimation);
}

void GamePanel::RequestRefreshedData() {
    if (framework::Services::Initialized())
        framework::Services::Log()->Info(framework::SafeFormat(
            "NOT refreshing panel data: {0}, method not overriden", engine::EnumName(Type())));
}

engine::Tween GamePanel::GenerateShowTween() {
    return FromAnimation(_showAnimation);
}

engine::Tween GamePanel::GenerateHideTween() {
    return FromAnimation(_hideAnimation);
}

}  // namespace client
