#pragma once

#include "engine/core/Node.h"
#include "framework/assets/AssetHandle.h"
#include "game/model/Skins.h"

namespace client {

/// What a figure shows for one part of its look, and what is on its way there. It owns the part's asset.
class LoadedHeroElement {
public:
    explicit LoadedHeroElement(game::model::SkinGroup group) : _group(group) {}
    ~LoadedHeroElement() { SetAssetHandle(nullptr); }
    LoadedHeroElement(const LoadedHeroElement&) = delete;
    LoadedHeroElement& operator=(const LoadedHeroElement&) = delete;

    game::model::SkinGroup Group() const { return _group; }
    /// 0 for none.
    std::uint64_t SkinId() const { return _skinId; }
    bool IsDefault() const { return _isDefault; }
    /// Null for parts that are pictures only, and while there is none.
    engine::Node* Object() const { return _object.Get(); }

    void Update(std::uint64_t skinId, engine::Node* object);
    /// It shows what there is for everybody.
    void UpdateToDefault();

    /// Gives the former one back. `onLoaded` hears of the end of the loading, unless something else is wanted
    /// by then.
    void SetAssetHandle(framework::AssetHandlePtr handle, framework::AssetHandle::Listener onLoaded = {});
    bool IsLoading() const { return _handle && !_handle->IsCompleted(); }

    /// Whether nothing has to change to show the item, which may be null.
    bool HasSameSkinLoaded(const game::model::StaticSkin* item, game::model::PlayerGender gender) const;

    /// The part shows what was wanted.
    bool isSuccessfullyLoaded = true;

private:
    const game::model::SkinGroup _group;
    std::uint64_t _skinId = 0;
    bool _isDefault = false;
    engine::Ref<engine::Node> _object;
    framework::AssetHandlePtr _handle;
    /// Ends with what is being loaded.
    std::shared_ptr<const void> _load;
};

}  // namespace client
