/*
 * Finds the crew member for a player's skin colour, loads its pictures as an asset and hands them
 * to an instance that shows one of them. `Setup` keeps the asset id and the context in fields,
 * because loading ends later and can be repeated when assets become available. The instance also
 * passes attacks and hits on to its animator, if it has one.
 */
#include "client/heroes/DrovikanRenderer.h"

#include "client/core/GameServices.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/core/Bind.h"
#include "game/model/Root.h"

namespace client {

void DrovikanRendererInstance::Describe(engine::Descriptor<DrovikanRendererInstance>& d) {
    d.RequiredFields<&DrovikanRendererInstance::_contextSwitch>();
    d.Fields<&DrovikanRendererInstance::_heroAnimator, &DrovikanRendererInstance::_generalViewImage,
             &DrovikanRendererInstance::_battleImage>();
}

void DrovikanRendererInstance::Setup(const DrovikanRendererData& data, RenderContext context) {
    // The enum's numbers are the switch's states: `BattleMiniature` selects state 1. Both pictures
    // are set below whatever the context is.
    _contextSwitch->SetState(static_cast<int>(context));
    if (_generalViewImage) _generalViewImage->SetSprite(data.generalView);
    if (_battleImage) _battleImage->SetSprite(data.battleMiniature);
}

void DrovikanRendererInstance::Attack(bool attack) {
    if (CanAnimate()) _heroAnimator->Attack(attack);
}

void DrovikanRendererInstance::GetHit(bool getHit) {
    if (CanAnimate()) _heroAnimator->GetHit(getHit);
}

bool DrovikanRendererInstance::CanAnimate() const {
    // The null check must come before `Animator()` because the field is optional. Calls made while
    // this is false are dropped, not repeated later.
    return Owner().IsActive() && _heroAnimator && _heroAnimator->Animator()->IsInitialized();
}

void DrovikanRenderer::Describe(engine::Descriptor<DrovikanRenderer>& d) {
    d.Fields<&DrovikanRenderer::_instance>();
}

void DrovikanRenderer::Setup(const game::model::IPlayerSkin& playerSkin,
                             DrovikanRendererInstance::RenderContext context) {
    // Returning before `_assetId` is set leaves it at 0 on a first call, so `OnEvent` has nothing
    // to load either.
    if (!_instance || GameServices::GameName() != GameServices::GameCodeName::TheDrovik) return;
    const auto* const skins = GameServices::Data(&game::model::Root::staticSkins);
    const auto item = skins ? skins->Get(playerSkin.SkinColorId()) : nullptr;
    _assetId = item ? ValueOf(item->assetMaleId) : 0;
    _context = context;
    Load();
}

void DrovikanRenderer::OnEvent(const framework::AssetsAvailableEventData&) {
    // Tries again only if there is an asset to load and it hasn't been loaded successfully.
    if (_assetId != 0 && !_crewMember.isSuccessfullyLoaded) Load();
}

void DrovikanRenderer::Load() {
    auto* const loader = GameServices::GetService<framework::AssetsLoader>();
    if (!loader) return;
    const auto show = [this](const framework::AssetHandle& loaded) {
        const auto data = loaded.GetAsset<DrovikanRendererData>();
        _crewMember.isSuccessfullyLoaded = data != nullptr;
        // `_context` is read when loading ends, so the value from the latest `Setup` applies.
        if (data) _instance->Setup(*data, _context);
    };
    _crewMember.SetAssetHandle(loader->LoadAssetAsync(_assetId), framework::Bind(this, show));
}

}  // namespace client
