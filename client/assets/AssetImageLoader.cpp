/*
 * Shows the default picture for id 0 and loads the asset otherwise, both when an id is set and
 * each time the component is enabled.
 */
#include "client/assets/AssetImageLoader.h"

namespace client {

void AssetImageLoader::Describe(engine::Descriptor<AssetImageLoader>& d) {
    d.Fields<&AssetImageLoader::_image, &AssetImageLoader::_defaultImage>();
}

void AssetImageLoader::Setup(std::uint64_t id) {
    _id = id;
    SetupImage();
}

void AssetImageLoader::SetupImage() {
    if (_defaultImage) _defaultImage->SetState(_id == 0);
    // Without a default picture, id 0 goes to the image too, so that it doesn't keep the previous
    // asset.
    if (_image && (_id != 0 || !_defaultImage)) _image->LoadAssetAsync(_id);
}

}  // namespace client
