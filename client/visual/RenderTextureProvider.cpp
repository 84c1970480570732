/*
 * Gives the cameras and the image one common texture while enabled, and takes it away when
 * disabled. Both ways go through `Share`, where a null texture also switches the cameras and the
 * image off. When the screen changes, a new texture replaces the current one.
 */
#include "client/visual/RenderTextureProvider.h"

#include "engine/canvas/CanvasStage.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"

namespace client {

void RenderTextureProvider::Describe(engine::Descriptor<RenderTextureProvider>& d) {
    d.RequiredFields<&RenderTextureProvider::_cameras, &RenderTextureProvider::_image>();
    d.Fields<&RenderTextureProvider::_size>();
}

void RenderTextureProvider::OnEnable() {
    ShareNew();
    GetEngine().Get<engine::CanvasStage>().ScreenChanged().Subscribe<&RenderTextureProvider::ShareNew>(this);
}

void RenderTextureProvider::OnDisable() {
    // Otherwise a change of the screen would switch the cameras on again while this component is
    // disabled.
    GetEngine().Get<engine::CanvasStage>().ScreenChanged().Unsubscribe<&RenderTextureProvider::ShareNew>(
        this);
    Share(nullptr);
}

void RenderTextureProvider::ShareNew() {
    auto& display = GetEngine().Get<engine::Display>();
    const int divisor = _size == RenderTextureSize::HalfScreen ? 2 : 1;
    const engine::Vec2 screen = display.ScreenSize();
    // Cut to whole pixels before the integer division: a height of 1081 gives 540 at half size.
    Share(display.CreateTarget(static_cast<int>(screen.x) / divisor, static_cast<int>(screen.y) / divisor,
                               "cameras of " + Owner().Name()));
}

void RenderTextureProvider::Share(const engine::TexturePtr& texture) {
    for (const auto& camera : _cameras) {
        if (!camera) continue;
        camera->SetTarget(texture);
        camera->SetEnabled(texture != nullptr);
    }
    if (!_image) return;
    _image->SetTexture(texture);
    _image->SetEnabled(texture != nullptr);
}

}  // namespace client
