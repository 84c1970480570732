/*
 * Binds a scene's name, seconds and play event to data; only the name is required, and the seconds
 * default to 1.
 */
#include "client/gallery/GalleryScene.h"

#include "engine/data/Descriptor.h"

namespace client {

void GalleryScene::Describe(engine::Descriptor<GalleryScene>& d) {
    d.Field("name", &GalleryScene::_name).Required();
    d.Field("seconds", &GalleryScene::_seconds);
    d.Event("play", &GalleryScene::_play);
}

}  // namespace client
