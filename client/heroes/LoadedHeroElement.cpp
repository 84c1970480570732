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

void LoadedHeroElement::SetAssetHandle(framework::AssetHandlePtr handle) {
    ++_load;
    std::swap(_handle, handle);
    if (handle) handle->Release();
}

bool LoadedHeroElement::HasSameSkinLoaded(const game::model::StaticSkin* item,
                                          game::model::PlayerGender gender) const {
    if (IsLoading() || (_handle && _handle->HasFailed())) return false;
    const SkinGroup group = item ? ValueOf(item->group) : SkinGroup::None;
    if (_isDefault && group != _group) return true;
    if (!item) return _skinId == 0;
    if (_isDefault && !item->IsForGender(gender)) return true;
    return ValueOf(item->id) == _skinId;
}

}  // namespace client
