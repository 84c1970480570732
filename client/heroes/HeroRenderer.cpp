#include "client/heroes/HeroRenderer.h"

#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::PlayerGender;

void HeroRenderer::Describe(engine::Descriptor<HeroRenderer>& d) {
    d.RequiredFields<&HeroRenderer::_male, &HeroRenderer::_female>();
    d.Fields<&HeroRenderer::_disableRenderingOnSetup, &HeroRenderer::_growsOnAppearance>();
}

void HeroRenderer::Setup(Skin skin, Mount mount, std::int64_t playerId) {
    _playerId = playerId;
    for (HeroRendererInstance* const instance : {_male.Get(), _female.Get()}) {
        instance->disableRenderingOnSetup = _disableRenderingOnSetup;
        instance->growsOnAppearance = _growsOnAppearance;
    }
    Choose(!skin || skin->GetGender() == PlayerGender::Male);
    Instance().Setup(std::move(skin), std::move(mount), playerId);
}

void HeroRenderer::SetupEmotion(AvatarEmotion emotion) {
    _male->SetupEmotion(emotion);
    _female->SetupEmotion(emotion);
}

void HeroRenderer::EnableRendering(bool enable) {
    if (_isMale) Instance().EnableRendering(enable);
}

void HeroRenderer::OnEvent(const game::model::SkinChangedEventData& event) {
    // Who tells only of the mount, or that there is none, mustn't stop the look that is under way.
    if (event.playerId != _playerId || !event.skin) return;
    Mount mount = event.mount;
    // The player may be trying on another one.
    const auto* const me = GameServices::Data(&game::model::Root::player);
    if (me && me->forcedMount && ValueOf(me->id) == _playerId) mount = me->forcedMount;
    Instance().Setup(event.skin, std::move(mount), _playerId);
}

void HeroRenderer::Choose(bool isMale) {
    if (_isMale == isMale) return;
    _isMale = isMale;
    HeroRendererInstance& hidden = isMale ? *_female : *_male;
    hidden.Clear();
    hidden.Owner().SetActive(false);
    Instance().Owner().SetActive(true);
}

}  // namespace client
