#pragma once

#include "client/banners/GuildFigure.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HomePopup.h"
#include "client/guild/founding/GuildBannerLookElementBehaviour.h"
#include "client/guild/founding/GuildBannerLookMenuButton.h"
#include "engine/data/Event.h"
#include "framework/ui/ScrolledSlots.h"

namespace client {

/// The editor for a guild's banner. The banner on this screen changes with each choice.
class GuildBannerEditPanel : public HomePopup<GuildBannerEditPanelConfig> {
public:
    static void Describe(engine::Descriptor<GuildBannerEditPanel>& d);

    PanelType Type() const override { return PanelType::GuildBannerEdit; }

    /// Shows the choices for the part of the banner that the button stands for.
    void MarkSelected(const engine::Ref<GuildBannerLookMenuButton>& button);
    /// Changes the banner of an existing guild at once. A new guild gets its banner when it is founded.
    void Save();

protected:
    void Setup(const GuildBannerEditPanelConfig& config) override;

    const std::shared_ptr<game::model::IGuildBannerLook>& BannerLook() const { return _bannerLook; }
    /// Updates the panel after the banner has been changed, here or in another panel that edits the same
    /// object.
    void ShowLook();

private:
    using Element = game::model::GuildBannerLookElement;

    void OnEnable() override { UpdateSelected(); }

    void UpdateSelected();
    void Show(Element element);
    void SelectedElement(Element element, std::int32_t id);
    const GuildBannerLookItems& GetItems(Element element) const;
    /// Returns the chosen colour for elements that are colours, such as `IconColor`, and white for all
    /// others.
    engine::Color ColorOf(Element element) const;
    /// Returns a copy of the item. Flags get the colours that they would have on the banner.
    GuildBannerLookItem Painted(Element element, const GuildBannerLookItem& item) const;

    engine::Ref<GuildFigure> _guildBanner;
    std::vector<engine::Ref<GuildBannerLookMenuButton>> _buttons;
    engine::Ref<framework::ScrolledSlots> _slots;
    /// Its state is the `Element` that is being edited.
    engine::Ref<framework::MultiSwitch> _elementSwitch;
    std::shared_ptr<const GuildBannerLookSettings> _guildBannerLookSettings;
    std::shared_ptr<const DrovikBannerLookSettings> _drovikBannerLookSettings;
    engine::Event<> _onChanged;

    bool _createGuildMode = false;
    std::shared_ptr<game::model::IGuildBannerLook> _bannerLook;
    Element _lastSelected = Element::Icon;
};

/// The first step in founding a guild: choosing its banner.
class GuildBannerCreatePanel final : public GuildBannerEditPanel {
public:
    static void Describe(engine::Descriptor<GuildBannerCreatePanel>& d);

    PanelType Type() const override { return PanelType::GuildBannerCreate; }

    void NextScreen();

private:
    void Setup(const GuildBannerEditPanelConfig& config) override;
};

}  // namespace client
