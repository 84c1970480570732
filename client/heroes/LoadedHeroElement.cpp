/*
 * Keeps the record of one part of a look in step with its asset. The owner sets a handle, and
 * calls `Update` or `UpdateToDefault` once it's clear what the figure shows.
 */
#include "client/heroes/LoadedHeroElement.h"

namespace client {

using game::model::SkinGroup;

void LoadedHeroElement::Update(std::uint64_t skinId, engine::Node* object) {
    _skinId = skinId;
    _object = object;
    _isDefault = false;
}

void LoadedHeroElement::UpdateToDefault() {
    Update(0, nullptr);
    _isDefault = true;
    SetAssetHandle(nullptr);
}

void LoadedHeroElement::SetAssetHandle(framework::AssetHandlePtr handle,
                                       framework::AssetHandle::Listener onLoaded) {
    // Must come before the release: it expires the former token, so a late completion of the
    // former asset is ignored.
    _load = std::make_shared<char>();
    if (const auto former = std::exchange(_handle, handle)) former->Release();
    if (!handle || !onLoaded) return;
    const auto finish = [load = std::weak_ptr(_load), onLoaded = std::move(onLoaded)](auto& loaded) {
        if (!load.expired()) onLoaded(loaded);
    };
    handle->OnCompleted(finish);
}

bool LoadedHeroElement::HasSameSkinLoaded(const game::model::StaticSkin* item,
                                          game::model::PlayerGender gender) const {
    if (IsLoading() || (_handle && _handle->HasFailed())) return false;
    const SkinGroup group = item ? ValueOf(item->group) : SkinGroup::None;
    // An item of another group can't fill this part, so the default that's already shown is right.
    if (_isDefault && group != _group) return true;
    if (!item) return _skinId == 0;
    if (_isDefault && !item->IsForGender(gender)) return true;
    return ValueOf(item->id) == _skinId;
}

}  // namespace client
