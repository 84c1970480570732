#pragma once

#include <vector>

#include "engine/canvas/RawImage.h"
#include "engine/data/EnumNames.h"
#include "engine/stage/Camera.h"

namespace client {

/// How large the picture is, compared to the screen.
enum class RenderTextureSize : std::int32_t { FullScreen = 0, HalfScreen = 1 };

/// Shows what cameras see in an image of the user interface. Cameras and image are switched on only as long
/// as this is, and then share a texture.
class RenderTextureProvider final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RenderTextureProvider>& d);

private:
    void OnEnable() override;
    void OnDisable() override;

    /// Of the screen's present size.
    void ShareNew();
    void Share(const engine::TexturePtr& texture);

    std::vector<engine::Ref<engine::Camera>> _cameras;
    engine::Ref<engine::RawImage> _image;
    RenderTextureSize _size = RenderTextureSize::FullScreen;
};

}  // namespace client

template <>
struct engine::EnumNames<client::RenderTextureSize> {
    static constexpr std::pair<std::string_view, client::RenderTextureSize> VALUES[] = {
        {"fullScreen", client::RenderTextureSize::FullScreen},
        {"halfScreen", client::RenderTextureSize::HalfScreen}};
};
