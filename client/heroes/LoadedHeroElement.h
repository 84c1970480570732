#pragma once

#include "engine/core/Node.h"
#include "framework/assets/AssetHandle.h"
#include "game/model/Skins.h"

namespace client {

/// One part of a figure's look: what it shows now, and what is being loaded. Owns the part's asset.
class LoadedHeroElement {
public:
    explicit LoadedHeroElement(game::model::SkinGroup group) : _group(group) {}
    ~LoadedHeroElement() { SetAssetHandle(nullptr); }
    LoadedHeroElement(const LoadedHeroElement&) = delete;
    LoadedHeroElement& operator=(const LoadedHeroElement&) = delete;

    game::model::SkinGroup Group() const { return _group; }
    /// The id of the item that is shown. If its pictures couldn't be loaded, this is still its id, although
    /// default pictures replace them. 0 for the default part, and if nothing is shown.
    std::uint64_t SkinId() const { return _skinId; }
    bool IsDefault() const { return _isDefault; }
    /// The part's node in the scene. Null for parts that are only pictures, for default parts, and if nothing
    /// is shown.
    engine::Node* Object() const { return _object.Get(); }

    void Update(std::uint64_t skinId, engine::Node* object);
    /// Records that the figure shows the default part, and releases the asset.
    void UpdateToDefault();

    /// Keeps this asset and releases the previous one. `onLoaded` is called when loading has ended, unless
    /// another asset has been set by then.
    void SetAssetHandle(framework::AssetHandlePtr handle, framework::AssetHandle::Listener onLoaded = {});
    bool IsLoading() const { return _handle && !_handle->IsCompleted(); }

    /// Whether the part already shows `item`, or the default part because `item` doesn't fit the figure.
    /// `item` may be null.
    bool HasSameSkinLoaded(const game::model::StaticSkin* item, game::model::PlayerGender gender) const;

    /// False if the requested item couldn't be loaded. Only valid when `IsLoading` returns false.
    bool isSuccessfullyLoaded = true;

private:
    const game::model::SkinGroup _group;
    std::uint64_t _skinId = 0;
    bool _isDefault = false;
    engine::Ref<engine::Node> _object;
    framework::AssetHandlePtr _handle;
    /// A token that is replaced whenever another asset is set. The previous asset's `onLoaded` isn't called
    /// then.
    std::shared_ptr<const void> _load;
};

}  // namespace client
