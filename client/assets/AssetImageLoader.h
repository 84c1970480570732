#pragma once

#include "framework/assets/AssetImage.h"

namespace client {

/// Shows the picture with an asset id from the game's data, or a default picture for id 0.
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
