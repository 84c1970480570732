/*
 * Passes the look of the player in the game's data on to the renderers, either of which may be
 * unset. Until there's a player with a skin, `Refresh` leaves them untouched.
 */
#include "client/heroes/MyHeroRenderer.h"

#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void MyHeroRenderer::Describe(engine::Descriptor<MyHeroRenderer>& d) {
    d.Fields<&MyHeroRenderer::_heroRenderer, &MyHeroRenderer::_drovikanRenderer>();
}

void MyHeroRenderer::SetupEmotion(AvatarEmotion emotion) {
    if (_heroRenderer) _heroRenderer->SetupEmotion(emotion);
}

void MyHeroRenderer::Refresh() {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    if (!player || !player->skin) return;
    // A forced mount takes precedence over the player's own one for as long as it's set.
    const HeroRenderer::Mount mount = player->forcedMount ? player->forcedMount : player->mount;
    if (_heroRenderer) _heroRenderer->Setup(player->skin, mount, ValueOf(player->id));
    if (_drovikanRenderer)
        _drovikanRenderer->Setup(*player->skin, DrovikanRendererInstance::RenderContext::GeneralView);
}

}  // namespace client
