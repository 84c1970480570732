#pragma once

#include <memory>

#include "client/banners/BannerLookSettings.h"
#include "engine/canvas/Image.h"

namespace game::model {
class IGuildBannerLook;
}

namespace client {

/// The banner in the game's second variant: a coloured icon.
class DrovikBanner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DrovikBanner>& d);

    /// Does nothing if `look` is null.
    void Setup(const game::model::IGuildBannerLook* look);

private:
    engine::Ref<engine::Image> _image;
    std::shared_ptr<const DrovikBannerLookSettings> _settings;
};

}  // namespace client
