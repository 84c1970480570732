#pragma once

#include <functional>

#include "client/banners/BannerLookSettings.h"
#include "engine/canvas/Image.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// A shape or colour that the player can choose in the banner editor.
class GuildBannerLookElementBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildBannerLookElementBehaviour>& d);

    /// `paint` tints the item's picture; the background gets the item's own colour.
    void Setup(const GuildBannerLookItem& item, const engine::Color& paint, bool isSelected,
               std::function<void()> onSelected);

    void Select();

private:
    engine::Ref<engine::Image> _background;
    engine::Ref<engine::Image> _image;
    engine::Ref<framework::MultiSwitch> _selectedSwitch;
    std::function<void()> _onSelected;
};

}  // namespace client
