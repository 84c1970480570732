/*
 * Draws one choice of the banner editor as a picture on a coloured background and passes a click
 * on to the callback from the latest Setup.
 */
#include "client/guild/founding/GuildBannerLookElementBehaviour.h"

#include "engine/core/Node.h"

namespace client {

void GuildBannerLookElementBehaviour::Describe(engine::Descriptor<GuildBannerLookElementBehaviour>& d) {
    using Choice = GuildBannerLookElementBehaviour;
    d.RequiredFields<&Choice::_background, &Choice::_image, &Choice::_selectedSwitch>();
    d.Methods<&Choice::Select>();
}

void GuildBannerLookElementBehaviour::Setup(const GuildBannerLookItem& item, const engine::Color& paint,
                                            bool isSelected, std::function<void()> onSelected) {
    _background->SetColor(item.color);
    _image->SetSprite(item.icon);
    _image->SetColor(paint);
    // An item without a picture, such as a plain colour, hides the image so that only the
    // background shows.
    _image->Owner().SetActive(item.icon != nullptr);
    _selectedSwitch->SetState(isSelected);
    _onSelected = std::move(onSelected);
}

void GuildBannerLookElementBehaviour::Select() {
    // Copied first, because the call may set up this component again.
    const auto onSelected = _onSelected;
    if (onSelected) onSelected();
}

}  // namespace client
