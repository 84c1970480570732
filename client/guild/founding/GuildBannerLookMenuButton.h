/*
 * Gives the parts of a banner their text names and defines the menu button that stands for one
 * part. The banner editor reads Element() to learn which part a button means, then updates the
 * mark and colour of every button in its list.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/data/EnumNames.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/GuildBannerLook.h"

template <>
struct engine::EnumNames<game::model::GuildBannerLookElement> {
    using enum game::model::GuildBannerLookElement;
    static constexpr std::pair<std::string_view, game::model::GuildBannerLookElement> VALUES[] = {
        {"none", None}, {"icon", Icon},           {"iconColor", IconColor},  {"crown", Crown},
        {"flag", Flag}, {"flagColor", FlagColor}, {"flag2Color", Flag2Color}};
};

namespace client {

/// Opens the choices for one part of a banner. Buttons for colours show the current one.
class GuildBannerLookMenuButton final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildBannerLookMenuButton>& d) {
        d.RequiredFields<&GuildBannerLookMenuButton::_element, &GuildBannerLookMenuButton::_selectedSwitch>();
        // Not a required field, since buttons for shapes can do without a colour image. The editor
        // calls ShowColor on all buttons alike, so the null check there is what lets those buttons
        // ignore it.
        d.Fields<&GuildBannerLookMenuButton::_paint>();
    }

    game::model::GuildBannerLookElement Element() const { return _element; }
    void MarkSelected(bool isSelected) { _selectedSwitch->SetState(isSelected); }
    void ShowColor(const engine::Color& color) {
        if (_paint) _paint->SetColor(color);
    }

private:
    game::model::GuildBannerLookElement _element{};
    engine::Ref<framework::MultiSwitch> _selectedSwitch;
    engine::Ref<engine::Image> _paint;
};

}  // namespace client
