#include "client/core/GamePanel.h"

#include "engine/core/Log.h"
#include "engine/motion/tween/Tweens.h"

namespace client {
namespace {

/// The one that is stated, or else the panel's own with this number.
engine::Tween Play(engine::TweenAnimation* stated, const engine::Node& panel, int number) {
    engine::TweenAnimation* animation = stated;
    for (const auto& component : panel.Components()) {
        if (animation) break;
        auto* const own = dynamic_cast<engine::TweenAnimation*>(component.get());
        if (own && !own->IsDestroyed() && number-- == 0) animation = own;
    }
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
    return Play(_showAnimation.Get(), Owner(), 0);
}

engine::Tween GamePanel::GenerateHideTween() {
    // A screen stays as it is until the next one has come over it: nothing dark shines through both.
    if (Settings().isFullScreen) return {};
    return Play(_hideAnimation.Get(), Owner(), 1);
}

void GamePanel::ReportForeign(const framework::PanelConfig* config, const std::type_info& expected) const {
    if (!config || typeid(*config) == typeid(framework::PanelConfig)) return;
    engine::log::Error(
        "opened with a " + engine::TypeName(typeid(*config)) + " instead of a " + engine::TypeName(expected),
        this);
}

}  // namespace client
