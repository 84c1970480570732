#include "client/heroes/HeroRenderer.h"

#include "client/core/GameServices.h"
#include "client/heroes/PredefinedSkin.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::PlayerGender;

void HeroRenderer::Describe(engine::Descriptor<HeroRenderer>& d) {
    d.RequiredFields<&HeroRenderer::_male, &HeroRenderer::_female>();
    d.Fields<&HeroRenderer::_disableRenderingOnSetup, &HeroRenderer::_growsOnAppearance,
             &HeroRenderer::_mountSwitch>();
}

void HeroRenderer::Setup(Skin skin, Mount mount, std::int64_t playerId) {
    const bool isSamePlayer = std::exchange(_playerId, playerId) == playerId;
    Choose(!skin || skin->GetGender() == PlayerGender::Male, isSamePlayer);
    for (HeroRendererInstance* const instance : {_male.Get(), _female.Get()}) {
        // Keep a player who only changes clothes visible, if necessary by showing the former figure.
        instance->disableRenderingOnSetup = _former || (_disableRenderingOnSetup && !isSamePlayer);
        instance->growsOnAppearance = _growsOnAppearance && !_former;
    }
    // Store copies: a restart empties the nodes of the state tree, and not all figures are set up again after
    // it.
    _skin = skin ? std::make_shared<PredefinedPlayerSkin>(*skin) : nullptr;
    _mount = std::make_shared<PredefinedPlayerMount>(mount.get());
    if (_mountSwitch) _mountSwitch->SetState(_mount->Id() != 0);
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
    // Ignore events without a skin: `Setup` would cancel a look that hasn't been applied yet, and show the
    // male figure.
    if (event.playerId != _playerId || !event.skin) return;
    Mount mount = event.mount;
    // The player may be trying on another mount.
    const auto* const me = GameServices::Data(&game::model::Root::player);
    if (me && me->forcedMount && ValueOf(me->id) == _playerId) mount = me->forcedMount;
    Setup(event.skin, std::move(mount), _playerId);
}

void HeroRenderer::OnEvent(const framework::AssetsAvailableEventData&) {
    if (_skin) Instance().Setup(_skin, _mount, _playerId);
}

void HeroRenderer::LateUpdate() {
    if (_former && !Instance().IsAppearing()) DropFormer();
}

void HeroRenderer::Choose(bool isMale, bool keepsFormer) {
    if (_isMale != isMale) {
        _former = isMale ? _female : _male;
        // Don't keep the former figure if it hasn't fully appeared yet.
        keepsFormer = keepsFormer && _isMale && !_former->IsAppearing();
        _isMale = isMale;
        Instance().Owner().SetActive(true);
    }
    if (!keepsFormer) DropFormer();
}

void HeroRenderer::DropFormer() {
    if (!_former) return;
    _former->Clear();
    _former->Owner().SetActive(false);
    _former = nullptr;
}

}  // namespace client
