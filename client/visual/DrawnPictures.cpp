#include "client/visual/SpriteOfPixels.h"

#include "engine/core/Engine.h"
#include "engine/render/PictureStore.h"

namespace client {

engine::SpritePtr SpriteOfPixels(std::string name, std::shared_ptr<const engine::Pixels> pixels) {
    const engine::Vec2 size{static_cast<float>(pixels->width), static_cast<float>(pixels->height)};
    auto picture = engine::Engine::Current().Get<engine::PictureStore>().Add(
        [pixels = std::move(pixels)] { return *pixels; });
    return std::make_shared<const engine::Sprite>(
        engine::Sprite{.name = std::move(name), .picture = std::move(picture), .size = size});
}

}  // namespace client
