#include "framework/assets/AssetImage.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/core/FindService.h"

namespace framework {

void AssetImage::Describe(engine::Descriptor<AssetImage>& d) {
    d.Base<VorlithImage>();
    d.Fields<&AssetImage::_fadeIn, &AssetImage::_fadeInDurationSec, &AssetImage::_defaultAlpha,
             &AssetImage::_loading>();
}

void AssetImage::LoadAssetAsync(std::uint64_t id) {
    auto* const loader = FindService<AssetsLoader>();
    if (!loader || (_asset && _asset->Info().id == id && !_asset->HasFailed())) return;
    if (_loading) _loading->SetState(1);
    // Remove the old picture right away, so that it doesn't appear next to the new item's name and price.
    if (_asset) VorlithImage::SetSprite(nullptr);
    ReleaseAssets();
    _id = id;
    _asset = loader->LoadAssetAsync(id);
    _asset->OnUpdated<&AssetImage::OnUpdated>(this);
    _asset->OnCompleted<&AssetImage::OnCompleted>(this);
}

void AssetImage::Build(engine::Mesh& mesh, const engine::Matrix& toPixels, const engine::Color& tint) {
    if (GetSprite()) VorlithImage::Build(mesh, toPixels, tint);
}

void AssetImage::OnEvent(const AssetsAvailableEventData&) {
    // Try again if the id was unknown, or if loading failed: the network may be back.
    if (_asset && (_asset->IsReleased() || _asset->HasFailed())) LoadAssetAsync(_id);
}

void AssetImage::SetSprite(engine::SpritePtr sprite) {
    ReleaseHandle();
    VorlithImage::SetSprite(std::move(sprite));
}

void AssetImage::ReleaseAssets() {
    ReleaseHandle();
    StopFadeInAnimation();
    SetColor({1, 1, 1, _fadeIn ? 0 : _defaultAlpha});
}

void AssetImage::StartFadeInAnimation() {
    SetAlpha(0);
    _isAnimating = true;
    _animatingTime = 0;
}

void AssetImage::StopFadeInAnimation() {
    SetAlpha(_defaultAlpha);
    _isAnimating = false;
}

void AssetImage::Update() {
    if (!_isAnimating) return;
    _animatingTime += GetEngine().GetClock().Delta();
    if (_animatingTime > _fadeInDurationSec) return StopFadeInAnimation();
    SetAlpha(_defaultAlpha * std::clamp(_animatingTime / _fadeInDurationSec, 0.0f, 1.0f));
}

void AssetImage::OnCompleted(AssetHandle& handle) {
    VorlithImage::SetSprite(handle.GetAsset<engine::Sprite>());
    if (_loading) _loading->SetState(0);
    if (GetSprite() && _fadeIn) StartFadeInAnimation();
}

void AssetImage::OnUpdated(AssetHandle& handle) {
    // Don't fade in again: this is the same picture in a better quality.
    VorlithImage::SetSprite(handle.GetAsset<engine::Sprite>());
}

void AssetImage::ReleaseHandle() {
    if (!_asset) return;
    _asset->Forget<&AssetImage::OnCompleted, &AssetImage::OnUpdated>(this);
    _asset->Release();
    _asset = nullptr;
}

}  // namespace framework
