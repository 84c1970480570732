#pragma once

#include "framework/assets/AssetImage.h"

namespace client {

/// Shows a picture by the asset id that the game's data carry, or a default one for id 0.
class AssetImageLoader final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AssetImageLoader>& d);

    void Setup(std::uint64_t id);

private:
    void OnEnable() override { SetupImage(); }

    void SetupImage();

    std::uint64_t _id = 0;
    engine::Ref<framework::AssetImage> _image;
    engine::Ref<framework::MultiSwitch> _defaultImage;
};

}  // namespace client
