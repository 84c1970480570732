/*
 * Edits a banner look that is shared with whoever opened the panel, and saves it if the guild
 * already exists. A menu button sets the element being edited, UpdateSelected rebuilds the slots
 * for it, and a click on a slot reaches SelectedElement, which changes the look and redraws
 * everything. Save changes the guild's banner on the client first and then sends it to the server.
 * The panel for new guilds starts from a fresh look and hands the same object on to the guild
 * form.
 */
#include "client/guild/founding/GuildBannerEditPanel.h"

#include "client/banners/PredefinedGuildBannerLook.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "engine/stage/WorldStage.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

namespace looks = game::model::GuildBannerLookExtension;

namespace {

/// Changes the guild's banner on all screens that show it.
void ChangeBanner(game::model::Guild& guild, const game::model::IGuildBannerLook& look) {
    // Set writes into the existing banner object, so the event is needed to tell listeners that
    // its content has changed.
    looks::Set(*guild.banner, &look);
    game::model::RaiseEvent(GameServices::Data()->guilds);
}

/// Sends the new banner to the server. Later updates from the server don't change a banner that the client
/// already has, so a refused change must be undone here, and a lost request sent again.
void SendBanner(const std::shared_ptr<game::model::Guild>& guild, const PredefinedGuildBannerLook& former,
                const PredefinedGuildBannerLook& present) {
    // Guards both callbacks against late answers. If the player saves banner B and then C, a
    // refusal of B finds C on display and undoes nothing; the same holds after a change of guild.
    const auto isShown = [=] {
        return guild == FindGuild(MyGuildId()) && looks::IsSame(*guild->banner, &present);
    };
    const auto takeBackRefused = [=](bool success) {
        if (!success && isShown()) ChangeBanner(*guild, former);
    };
    // The resend keeps the same former look, so a refusal after several attempts still restores
    // the banner from before the first one.
    const auto sendAgain = [=] {
        if (isShown()) SendBanner(guild, former, present);
    };
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.SetGuildBannerLook(looks::GetRawData(&present),
                                              game->Await(takeBackRefused, sendAgain));
}

void SaveOwnBanner(const game::model::IGuildBannerLook& look) {
    const auto guild = FindGuild(MyGuildId());
    if (!guild || !guild->banner) return;
    // Both looks must be taken before ChangeBanner overwrites the guild's banner, as the former
    // one is needed to undo a refused change.
    const PredefinedGuildBannerLook former(guild->banner.get()), present(&look);
    ChangeBanner(*guild, present);
    SendBanner(guild, former, present);
}

}  // namespace

void GuildBannerEditPanel::Describe(engine::Descriptor<GuildBannerEditPanel>& d) {
    using Panel = GuildBannerEditPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_guildBanner, &Panel::_buttons, &Panel::_slots, &Panel::_elementSwitch,
                     &Panel::_guildBannerLookSettings, &Panel::_drovikBannerLookSettings>();
    d.Fields<&Panel::_onChanged>();
    d.Methods<&Panel::MarkSelected, &Panel::Save>();
}

void GuildBannerEditPanel::MarkSelected(const engine::Ref<GuildBannerLookMenuButton>& button) {
    if (!button) return;
    _lastSelected = button->Element();
    UpdateSelected();
}

void GuildBannerEditPanel::Save() {
    // In create mode there is no guild to update: the choices are already in the shared look, so
    // closing is enough.
    if (!_createGuildMode && _bannerLook) SaveOwnBanner(*_bannerLook);
    Close();
}

void GuildBannerEditPanel::Setup(const GuildBannerEditPanelConfig& config) {
    HomePopup::Setup(config);
    _createGuildMode = config.createGuildMode;
    _bannerLook = config.bannerLook;
    // Draws only the large banner. The buttons and slots are filled by UpdateSelected, which
    // OnEnable calls.
    _guildBanner->Setup(_bannerLook.get());
}

void GuildBannerEditPanel::ShowLook() {
    _guildBanner->Setup(_bannerLook.get());
    UpdateSelected();
}

void GuildBannerEditPanel::UpdateSelected() {
    for (const auto& button : _buttons) {
        button->MarkSelected(button->Element() == _lastSelected);
        button->ShowColor(ColorOf(button->Element()));
    }
    _elementSwitch->SetState(_lastSelected);
    Show(_lastSelected);
}

void GuildBannerEditPanel::Show(Element element) {
    const GuildBannerLookItems& items = GetItems(element);
    const std::int32_t selected = looks::GetElementId(_bannerLook.get(), element);
    // Icons are previewed in the chosen icon colour; the pictures of other elements keep the
    // default tint.
    const engine::Color paint = element == Element::Icon ? ColorOf(Element::IconColor) : engine::Color();
    _slots->RebuildSlots<GuildBannerLookElementBehaviour>(
        static_cast<int>(items.size()), [&](GuildBannerLookElementBehaviour& slot, int id) {
            // The position in the item list serves as the element id, so the third slot selects id
            // 2. Reordering the settings would therefore change which item an id stands for here.
            const auto select = [this, element, id] { SelectedElement(element, id); };
            slot.Setup(Painted(element, items[static_cast<std::size_t>(id)]), paint, id == selected,
                       framework::Bind(this, select));
        });
}

void GuildBannerEditPanel::SelectedElement(Element element, std::int32_t id) {
    // Clicking the current choice again neither rebuilds the slots nor raises _onChanged.
    if (!_bannerLook || looks::GetElementId(_bannerLook.get(), element) == id) return;
    _bannerLook->ChangeElement(element, id);
    ShowLook();
    _onChanged.Raise();
}

const GuildBannerLookItems& GuildBannerEditPanel::GetItems(Element element) const {
    // Static, because the function returns a reference that must outlive the call.
    static const GuildBannerLookItems NONE;
    // This game offers only icons and icon colours. For every other element the list is empty, so
    // the panel shows no slots.
    if (GameServices::GameName() == GameServices::GameCodeName::TheDrovik) {
        if (element == Element::Icon) return _drovikBannerLookSettings->icons;
        return element == Element::IconColor ? _drovikBannerLookSettings->colors : NONE;
    }
    const GuildBannerLookSettings& settings = *_guildBannerLookSettings;
    switch (element) {
        case Element::Icon:
            return settings.icons;
        case Element::IconColor:
            return settings.iconColors;
        case Element::Crown:
            return settings.crownPreviews;
        case Element::Flag:
            return settings.flags;
        case Element::FlagColor:
            return settings.flag1Colors;
        case Element::Flag2Color:
            return settings.flag2Colors;
        default:
            return NONE;
    }
}

engine::Color GuildBannerEditPanel::ColorOf(Element element) const {
    const auto* const item =
        GuildBannerLookSettings::GetItem(GetItems(element), looks::GetElementId(_bannerLook.get(), element));
    return item ? item->color : engine::Color();
}

GuildBannerLookItem GuildBannerEditPanel::Painted(Element element, const GuildBannerLookItem& item) const {
    // Dyes a copy, so the picture in the shared settings stays as it was and can be dyed again
    // when a flag colour changes.
    GuildBannerLookItem painted = item;
    if (element == Element::Flag)
        painted.icon = engine::WorldStage::Dyed(
            item.icon, engine::Dye{ColorOf(Element::FlagColor), ColorOf(Element::Flag2Color)});
    return painted;
}

void GuildBannerCreatePanel::Describe(engine::Descriptor<GuildBannerCreatePanel>& d) {
    d.Base<GuildBannerEditPanel>();
    d.Methods<&GuildBannerCreatePanel::NextScreen>();
}

void GuildBannerCreatePanel::NextScreen() {
    // The form gets the same look object, not a copy. The banner can be edited further from there,
    // so this panel has to redraw when the form closes.
    PanelsManager::Show(PanelType::GuildCreate,
                        GuildCreatePanelConfig{.bannerLook = BannerLook(),
                                               .onClose = framework::Bind(this, [this] { ShowLook(); })});
}

void GuildBannerCreatePanel::Setup(const GuildBannerEditPanelConfig& /*config*/) {
    // Ignores the given config: each setup begins with a new default look, so choices from an
    // earlier attempt don't carry over.
    GuildBannerEditPanel::Setup(
        {.createGuildMode = true, .bannerLook = std::make_shared<PredefinedGuildBannerLook>()});
}

}  // namespace client
