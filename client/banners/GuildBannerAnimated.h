#pragma once

#include <memory>

#include "client/banners/BannerLookSettings.h"
#include "engine/canvas/Image.h"
#include "engine/stage/FlagImage.h"

namespace game::model {
class IGuildBannerLook;
}

namespace client {

/// A guild's banner, drawn from its parts and with cloth that can wave. Lists use `GuildBanner` instead,
/// which only shows a picture of it.
class GuildBannerAnimated final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildBannerAnimated>& d);

    /// Does nothing if `look` is null.
    void Setup(const game::model::IGuildBannerLook* look, bool animate);

private:
    engine::Ref<engine::Image> _crownTop;
    engine::Ref<engine::Image> _crownLeft;
    engine::Ref<engine::Image> _crownRight;
    engine::Ref<engine::FlagImage> _flag;
    std::shared_ptr<const GuildBannerLookSettings> _settings;
};

}  // namespace client
