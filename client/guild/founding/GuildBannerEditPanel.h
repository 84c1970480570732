#pragma once

#include "client/banners/GuildFigure.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HomePopup.h"
#include "client/guild/founding/GuildBannerLookElementBehaviour.h"
#include "client/guild/founding/GuildBannerLookMenuButton.h"
#include "engine/data/Event.h"
#include "framework/ui/ScrolledSlots.h"

namespace client {

/// Where a guild's banner is put together. The banner itself follows each tap.
class GuildBannerEditPanel : public HomePopup<GuildBannerEditPanelConfig> {
public:
    static void Describe(engine::Descriptor<GuildBannerEditPanel>& d);

    PanelType Type() const override { return PanelType::GuildBannerEdit; }

    /// Shows the choices for this button's part.
    void MarkSelected(const engine::Ref<GuildBannerLookMenuButton>& button);
    /// The guild's banner changes at once. A guild that doesn't exist yet gets it when it is founded.
    void Save();

protected:
    void Setup(const GuildBannerEditPanelConfig& config) override;

    const std::shared_ptr<game::model::IGuildBannerLook>& BannerLook() const { return _bannerLook; }
    /// After it was changed, here or by whoever shares it.
    void ShowLook();

private:
    using Element = game::model::GuildBannerLookElement;

    void OnEnable() override { UpdateSelected(); }

    void UpdateSelected();
    void Show(Element element);
    void SelectedElement(Element element, std::int32_t id);
    const GuildBannerLookItems& GetItems(Element element) const;
    /// The present one.
    engine::Color ColorOf(Element element) const;
    /// As the banner would look with it.
    GuildBannerLookItem Painted(Element element, const GuildBannerLookItem& item) const;

    engine::Ref<GuildFigure> _guildBanner;
    std::vector<engine::Ref<GuildBannerLookMenuButton>> _buttons;
    engine::Ref<framework::ScrolledSlots> _slots;
    /// Its state is the part that is being edited.
    engine::Ref<framework::MultiSwitch> _elementSwitch;
    std::shared_ptr<const GuildBannerLookSettings> _guildBannerLookSettings;
    std::shared_ptr<const DrovikBannerLookSettings> _drovikBannerLookSettings;
    engine::Event<> _onChanged;

    bool _createGuildMode = false;
    std::shared_ptr<game::model::IGuildBannerLook> _bannerLook;
    Element _lastSelected = Element::Icon;
};

/// The first step to a guild of one's own: its banner.
class GuildBannerCreatePanel final : public GuildBannerEditPanel {
public:
    static void Describe(engine::Descriptor<GuildBannerCreatePanel>& d);

    PanelType Type() const override { return PanelType::GuildBannerCreate; }

    void NextScreen();

private:
    void Setup(const GuildBannerEditPanelConfig& config) override;
};

}  // namespace client
