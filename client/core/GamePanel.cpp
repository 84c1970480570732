#include "client/core/GamePanel.h"

#include "engine/core/Log.h"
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
    d.Fields<&GamePanel::_showAnimation, &GamePanel::_hideAnimation>();
}

void GamePanel::RequestRefreshedData() {
    LogInfo("NOT refreshing panel data: {0}, method not overriden", engine::EnumName(Type()));
}

engine::Tween GamePanel::GenerateShowTween() {
    return FromAnimation(_showAnimation);
}

engine::Tween GamePanel::GenerateHideTween() {
    return FromAnimation(_hideAnimation);
}

void GamePanel::ReportForeign(const framework::PanelConfig* config, const std::type_info& expected) const {
    if (!config || typeid(*config) == typeid(framework::PanelConfig)) return;
    engine::log::Error(
        "opened with a " + engine::TypeName(typeid(*config)) + " instead of a " + engine::TypeName(expected),
        this);
}

}  // namespace client
