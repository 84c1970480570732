#include "client/heroes/MyHeroRenderer.h"

#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void MyHeroRenderer::Describe(engine::Descriptor<MyHeroRenderer>& d) {
    d.RequiredFields<&MyHeroRenderer::_heroRenderer>();
}

void MyHeroRenderer::OnEvent(const game::model::Player& player) {
    if (!player.skin) return;
    const HeroRenderer::Mount mount = player.forcedMount ? player.forcedMount : player.mount;
    _heroRenderer->Setup(player.skin, mount, ValueOf(player.id));
}

void MyHeroRenderer::OnEnable() {
    Listen(this);
    if (const auto* const player = GameServices::Data(&game::model::Root::player)) OnEvent(*player);
}

void MyHeroRenderer::OnDisable() {
    StopListening(this);
}

}  // namespace client
