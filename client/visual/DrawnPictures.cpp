#include "client/visual/DrawnPictures.h"

#include "engine/core/Engine.h"
#include "engine/render/PictureStore.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace client {

engine::SpritePtr SpriteOfPixels(std::string name, std::shared_ptr<const engine::Pixels> pixels) {
    const engine::Vec2 size{static_cast<float>(pixels->width), static_cast<float>(pixels->height)};
    auto picture = engine::Engine::Current().Get<engine::PictureStore>().Add(
        [pixels = std::move(pixels)] { return *pixels; });
    return std::make_shared<const engine::Sprite>(
        engine::Sprite{.name = std::move(name), .picture = std::move(picture), .size = size});
}

void SavePicture(const std::string& file, std::shared_ptr<const engine::Pixels> pixels) {
    const auto* const services = framework::Services::Core();
    if (!services) return;
    const auto save = [&storage = services->FileStorage(), file, pixels = std::move(pixels)](
                          framework::IDispatcher&, framework::IThreadRun&) {
        const std::vector<std::byte> png = engine::EncodePng(*pixels);
        storage.SaveFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
    };
    services->BackgroundWorker().TryExecuteOnBackgroundThread(save, "saving " + file);
}

}  // namespace client
