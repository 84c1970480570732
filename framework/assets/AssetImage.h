#pragma once

#include "framework/assets/AssetHandle.h"
#include "framework/assets/AssetsAvailableEventData.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/VorlithImage.h"

namespace framework {

/// Shows a picture by its asset id. Until the picture has loaded, nothing is drawn.
class AssetImage final : public VorlithImage, public Listens<AssetsAvailableEventData> {
public:
    static void Describe(engine::Descriptor<AssetImage>& d);

    /// Releases the asset here because OnDestroy isn't called for images that were never active.
    ~AssetImage() override { ReleaseHandle(); }

    /// Does nothing if this asset is already shown or loading. If it has failed, tries again.
    void LoadAssetAsync(std::uint64_t id);
    /// Releases the asset and shows this sprite instead.
    void SetSprite(engine::SpritePtr sprite) override;
    void ReleaseAssets();

    void StartFadeInAnimation();
    void StopFadeInAnimation();

    void Build(engine::Mesh& mesh, const engine::Matrix& toPixels, const engine::Color& tint) override;

    void OnEvent(const AssetsAvailableEventData&) override;

private:
    void Awake() override { Listen(this); }
    void OnDestroy() override { StopListening(this); }
    void Update() override;

    void OnCompleted(AssetHandle& handle);
    void OnUpdated(AssetHandle& handle);
    /// Releases the asset and unsubscribes from it.
    void ReleaseHandle();

    bool _fadeIn = false;
    float _fadeInDurationSec = 0.3f;
    float _defaultAlpha = 1;
    engine::Ref<MultiSwitch> _loading;

    std::uint64_t _id = 0;
    AssetHandlePtr _asset;
    bool _isAnimating = false;
    float _animatingTime = 0;
};

}  // namespace framework
