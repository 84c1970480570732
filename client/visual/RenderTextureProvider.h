#pragma once

#include <vector>

#include "engine/canvas/RawImage.h"
#include "engine/data/EnumNames.h"
#include "engine/stage/Camera.h"

namespace client {

enum class RenderTextureSize : std::int32_t { FullScreen = 0, HalfScreen = 1 };

/// Shows the view of one or more cameras in an image of the user interface. The cameras share a texture, and
/// are enabled only while this component is.
class RenderTextureProvider final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RenderTextureProvider>& d);

private:
    void OnEnable() override;
    void OnDisable() override;

    /// Creates a new texture for the current size of the screen.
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
