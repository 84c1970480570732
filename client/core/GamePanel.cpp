#include "client/core/GamePanel.h"

#include "engine/core/Log.h"
#include "engine/motion/tween/Tweens.h"

namespace client {
namespace {

/// Plays `stated` or, if it is null, the panel's own animation with the index `number`. Returns an empty
/// tween if there is neither.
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
    // A screen stays visible until the next one covers it. If both were fading, the dark background would
    // show through.
    if (Settings().isFullScreen) return {};
    return Play(_hideAnimation.Get(), Owner(), 1);
}

void GamePanel::ReportWrongConfig(const framework::PanelConfig* config,
                                  const std::type_info& expected) const {
    if (!config || typeid(*config) == typeid(framework::PanelConfig)) return;
    engine::log::Error(
        "opened with a " + engine::TypeName(typeid(*config)) + " instead of a " + engine::TypeName(expected),
        this);
}

}  // namespace client
