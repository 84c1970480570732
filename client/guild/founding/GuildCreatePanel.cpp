/*
 * Runs the form for founding a guild or, in edit mode, for changing the player's own. Setup fills
 * it from the existing guild or from an empty one, and ValuesChanged keeps the character counts
 * and the confirm button up to date. Name and description stay in the input fields, while level
 * and type are held in members that the two lists write to. Entered gathers all four for the
 * request.
 */
#include "client/guild/founding/GuildCreatePanel.h"

#include "client/banners/PredefinedGuildBannerLook.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/founding/GuildChoiceSlots.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/core/Bind.h"
#include "framework/core/StringUtils.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::GuildType;
using game::model::Root;

/// The minimum levels to choose from. 0 means no limit.
constexpr std::int32_t LEVELS[] = {0, 10, 20, 30, 40, 50, 70, 100, 150, 200, 250, 300};
constexpr GuildType TYPES[] = {GuildType::Close, GuildType::Open};

/// Lists the values to choose from. `choose` is called with the player's choice.
template <class TSlot, class TValue>
void Offer(framework::ScrolledSlots& list, std::span<const TValue> values, TValue chosen,
           const std::function<void(TValue)>& choose) {
    list.RebuildSlots<TSlot>(values,
                             [&](TSlot& slot, TValue value) { slot.Setup(value, value == chosen, choose); });
}

}  // namespace

void ShowRequiredLevel(framework::TextSetter& label, std::int32_t level) {
    // Level 0 selects the text without a limit; level 10 selects the other one, which gets the 10
    // as its value.
    label.Setup(level < 1 ? "T_GUILD_REQUIRED_LEVEL_NO_LIMIT" : "T_GUILD_REQUIRED_LEVEL", "");
    label.SetText(level);
}

void ShowGuildType(framework::TextSetter& label, GuildType type) {
    label.Setup(type == GuildType::Open ? "T_GUILD_TYPE_OPEN" : "T_GUILD_TYPE_CLOSE", "");
    label.SetText();
}

void GuildCreatePanel::Describe(engine::Descriptor<GuildCreatePanel>& d) {
    using Panel = GuildCreatePanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_nameInput, &Panel::_descriptionInput, &Panel::_nameCharacterLimitText,
                     &Panel::_descriptionCharacterLimitText, &Panel::_createSwitch, &Panel::_guildBanner,
                     &Panel::_requiredLevelLabel, &Panel::_chooseReqLevelSwitch, &Panel::_requiredLevels,
                     &Panel::_guildTypeLabel, &Panel::_chooseGuildTypeSwitch, &Panel::_guildTypeSlots,
                     &Panel::_blocker>();
    d.Fields<&Panel::_minGuildNameLength, &Panel::_guildCreateCost, &Panel::_ownGems, &Panel::_leavesGuild>();
    d.Methods<&Panel::CreateGuild, &Panel::UpdateGuild, &Panel::EditGuildBanner, &Panel::ChooseReqLevel,
              &Panel::ChooseGuildType, &Panel::OnClickBlocker, &Panel::CloseGuildCreate,
              &Panel::ValuesChanged>();
}

void GuildCreatePanel::CreateGuild() {
    auto* const game = GameServices::Gameplay();
    if (game && !_isEditMode)
        game->guildActions.CreateGuild(
            Entered(), game::model::GuildBannerLookExtension::GetRawData(_newGuildBanner.get()));
}

void GuildCreatePanel::UpdateGuild() {
    auto* const game = GameServices::Gameplay();
    if (!game || !_isEditMode) return;
    // The panel may be closed and set up again before the answer arrives. A request sent during
    // opening 3 then finds _opening at 4 and leaves the newer form alone. After a failure the form
    // stays open with its entries.
    const auto finish = [this, opening = _opening](bool success) {
        LogInfo("edit guild {0}", success ? "success" : "failed");
        if (success && opening == _opening) Close();
    };
    game->guildActions.EditGuild(Entered(), framework::Bind(this, finish));
}

void GuildCreatePanel::EditGuildBanner() {
    if (_isEditMode) return PanelsManager::Show(PanelType::GuildBannerEdit);
    // The editor changes _newGuildBanner in place, so nothing has to be handed back; on closing,
    // this form only redraws the banner.
    PanelsManager::Show(
        PanelType::GuildBannerEdit,
        GuildBannerEditPanelConfig{.createGuildMode = true,
                                   .bannerLook = _newGuildBanner,
                                   .onClose = framework::Bind<&GuildCreatePanel::ShowBanner>(this)});
}

void GuildCreatePanel::ChooseReqLevel() {
    Toggle(*_chooseReqLevelSwitch);
}

void GuildCreatePanel::ChooseGuildType() {
    Toggle(*_chooseGuildTypeSwitch);
}

void GuildCreatePanel::OnClickBlocker() {
    // Closes both lists together with the blocker, so none of the three is left open without the
    // others. Toggle and the choice of a value rely on this too.
    for (const auto& part : {_chooseReqLevelSwitch, _chooseGuildTypeSwitch, _blocker}) part->SetState(0);
}

void GuildCreatePanel::CloseGuildCreate() {
    NotifyClosed();
    if (auto* const panels = GameServices::GetService<PanelsManager>()) panels->Close(2);
}

void GuildCreatePanel::ValuesChanged() {
    const int nameLength = engine::CountCharacters(_nameInput->Text());
    _nameCharacterLimitText->SetText(nameLength, _nameInput->CharacterLimit());
    _descriptionCharacterLimitText->SetText(engine::CountCharacters(_descriptionInput->Text()),
                                            _descriptionInput->CharacterLimit());
    // The name must be longer than _minGuildNameLength: with a value of 2, two characters are too
    // few and three are enough. The price matters only when founding a guild.
    _createSwitch->SetState(nameLength > _minGuildNameLength && (_isEditMode || CanPay()));
}

void GuildCreatePanel::Setup(const GuildCreatePanelConfig& config) {
    HomePopup::Setup(config);
    // Counted on every setup, even on a return from the banner editor, so that answers to earlier
    // requests can be told apart.
    ++_opening;
    _isEditMode = config.isEditMode;
    // The player is returning from the banner editor: keep what they have entered.
    if (config.bannerLook && config.bannerLook == _newGuildBanner) return ShowBanner();
    // A different look, or none, means a fresh start: everything entered before is replaced below.
    _newGuildBanner = config.bannerLook;
    if (!_newGuildBanner) _newGuildBanner = std::make_shared<PredefinedGuildBannerLook>();

    // An empty guild supplies the blank values, so the same lines fill the form in both modes. It
    // is static because only a reference to it is kept here.
    static const game::model::Guild NEW_GUILD;
    const auto own = _isEditMode ? FindGuild(MyGuildId()) : nullptr;
    const game::model::Guild& guild = own ? *own : NEW_GUILD;
    // Filling the fields does not trigger their change notification; OnEnable calls ValuesChanged
    // to set the counts and the button.
    _nameInput->SetTextWithoutNotify(ValueOf(guild.name).value_or(""));
    _descriptionInput->SetTextWithoutNotify(ValueOf(guild.description).value_or(""));
    _reqLevel = ValueOf(guild.reqLevel);
    _guildType = guild.GuildType();
    ShowBanner();
    ShowChoices();
}

void GuildCreatePanel::OnEnable() {
    ValuesChanged();
    // The price, the player's gems and the hint about the current guild are optional parts, hence
    // the null checks.
    if (_guildCreateCost)
        _guildCreateCost->SetText(framework::StringUtils::FormatLongNumber(
            GameServices::Data(&Root::setup, &game::model::Setup::guildCreateCostGems)));
    if (_ownGems)
        _ownGems->SetText(framework::StringUtils::FormatLongNumber(
            GameServices::Data(&Root::player, &game::model::Player::gems)));
    // Shown only to players who are in a guild at this moment.
    if (_leavesGuild) _leavesGuild->SetActive(MyGuildId() > 0);
}

game::GuildSettings GuildCreatePanel::Entered() const {
    return {.name = _nameInput->Text(),
            .description = _descriptionInput->Text(),
            .reqLevel = _reqLevel,
            .isOpen = _guildType == GuildType::Open};
}

bool GuildCreatePanel::CanPay() const {
    const auto* const player = GameServices::Data(&Root::player);
    const auto* const setup = GameServices::Data(&Root::setup);
    // Missing data counts as not being able to pay. A balance equal to the price is enough: 500
    // gems pay for a cost of 500.
    return player && setup && player->gems && setup->guildCreateCostGems &&
           player->gems->Value() >= setup->guildCreateCostGems->Value();
}

void GuildCreatePanel::ShowBanner() {
    // In edit mode the banner editor saves to the guild itself, so the banner is read from there
    // each time and not from _newGuildBanner.
    const auto own = _isEditMode ? FindGuild(MyGuildId()) : nullptr;
    _guildBanner->Setup(own ? own->banner.get() : _newGuildBanner.get());
}

void GuildCreatePanel::ShowChoices() {
    ShowRequiredLevel(*_requiredLevelLabel, _reqLevel);
    ShowGuildType(*_guildTypeLabel, _guildType);
    // Builds the callback for one list. It holds a reference to the member that the list sets, so
    // it must be given members of this panel and no locals. Choosing 50 stores it in _reqLevel,
    // closes the lists and runs ShowChoices again, which updates the label and rebuilds both lists
    // with 50 marked.
    const auto into = [this](auto& value) {
        return framework::Bind(this, [this, &value](auto chosen) {
            value = chosen;
            OnClickBlocker();
            ShowChoices();
        });
    };
    // The value type is spelled out because it can't be deduced from an array that is passed as a
    // span.
    Offer<GuildRequiredLevelSlot, std::int32_t>(*_requiredLevels, LEVELS, _reqLevel, into(_reqLevel));
    Offer<GuildTypeSlot, GuildType>(*_guildTypeSlots, TYPES, _guildType, into(_guildType));
}

void GuildCreatePanel::Toggle(framework::MultiSwitch& list) {
    // The state must be read before OnClickBlocker sets it to 0. Read afterwards, it would look
    // closed each time, and a second click could never close the list. Since that call closes the
    // other list as well, at most one is open after a toggle.
    const bool opens = list.State() < 1;
    OnClickBlocker();
    list.SetState(opens);
    _blocker->SetState(opens);
}

}  // namespace client
