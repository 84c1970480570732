/*
 * Fills a guild's row and carries out its buttons. Setup stores the guild and its id, and the
 * button methods act on whatever was stored last, because slots are reused for other guilds.
 * Joining leads to a panel or straight to a request. Applying first checks the level, then hides
 * the button and brings it back only if the request fails while the slot still shows the same
 * guild.
 */
#include "client/guild/GuildSlot.h"

#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/notices/ErrorNotifier.h"
#include "engine/canvas/Button.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

void ShowWhetherApplied() {
    auto* const status = GameServices::Writable(&game::model::Root::guildApplicationStatus);
    if (!status) return;
    if (status->HasBeenSent()) ErrorNotifier::ShowAlert("I_GUILD_APPLY_SENT");
    // Clear the status once it has been read, or the next application could report this one's
    // result.
    status->Clear();
}

}  // namespace

void GuildSlot::Describe(engine::Descriptor<GuildSlot>& d) {
    d.RequiredFields<&GuildSlot::_name, &GuildSlot::_counter, &GuildSlot::_power, &GuildSlot::_requiredLvl,
                     &GuildSlot::_isMyGuild, &GuildSlot::_guildBanner, &GuildSlot::_countryFlag>();
    d.Fields<&GuildSlot::_description, &GuildSlot::_descriptionLayout, &GuildSlot::_flagSpaceSwitch,
             &GuildSlot::_tooltips, &GuildSlot::_guildType, &GuildSlot::_membersFromMyCountryCount,
             &GuildSlot::_myCountryFlag, &GuildSlot::_applyButton>();
    d.Methods<&GuildSlot::Join, &GuildSlot::JoinImmediately, &GuildSlot::SendJoinRequest,
              &GuildSlot::ApplyToGuild>();
}

bool GuildSlot::CheckRequiredLevel(const game::model::Guild& guild) {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    // Without a known level or requirement there is nothing to compare, so the player may go on.
    if (!player || !player->level || !guild.reqLevel) return true;
    const std::int32_t required = guild.reqLevel->Value();
    // The required level itself is enough: for 20, a player at 20 passes, while one at 19 gets the
    // alert with the number 20.
    if (player->level->Value() >= required) return true;
    ErrorNotifier::ShowAlert("I_LEVEL_REQ_NOT_MET", {required});
    return false;
}

void GuildSlot::SendApplication(std::int64_t guildId, std::function<void()> onFailed) {
    const auto finish = [onFailed = std::move(onFailed)](bool success) {
        // `onFailed` is called without a check, so callers must pass a function that isn't empty.
        success ? ShowWhetherApplied() : onFailed();
    };
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.ApplyToGuild(guildId, game->Await(finish));
}

void GuildSlot::Setup(std::shared_ptr<const game::model::Guild> info, bool isMyGuild, int maxGuildSize) {
    const std::int64_t id = info ? info->id : 0;
    // For the same guild, a hidden button stays hidden: the application may still be pending.
    if (_applyButton && id != _guildId) _applyButton->SetActive(true);
    _info = std::move(info);
    // Set only after the button check above, which compares the new id with the previous one.
    _guildId = id;
    engine::Button::SetDecision(Owner(), {id});

    // Stands in for a missing guild, so that the lines below need no null checks and overwrite
    // whatever the slot showed before.
    static const game::model::Guild NO_GUILD;
    const game::model::Guild& guild = _info ? *_info : NO_GUILD;
    _name->SetText(ValueOf(guild.name).value_or(""));
    _counter->SetText(ValueOf(guild.membersCount), maxGuildSize);
    _power->SetText(ValueOf(guild.power));
    _requiredLvl->SetText(ValueOf(guild.reqLevel));
    _isMyGuild->SetState(isMyGuild);
    _guildBanner->Setup(_guildId);
    _countryFlag->Setup(_info.get());
    if (_flagSpaceSwitch) _flagSpaceSwitch->SetState(!ValueOf(guild.country).value_or("").empty());
    if (_guildType) _guildType->SetState(guild.GuildType());
    if (_membersFromMyCountryCount)
        _membersFromMyCountryCount->SetText(ValueOf(guild.membersFromMyCountryCount));
    if (_myCountryFlag)
        _myCountryFlag->Setup(
            GameServices::Data(&game::model::Root::player, &game::model::Player::countryCode).value_or(""));
    ShowDescription(ValueOf(guild.description).value_or(""));
    // A tooltip left open would otherwise stay over the row after it has changed to another guild.
    CloseTooltips();
}

void GuildSlot::Join() {
    if (_guildId != 0)
        PanelsManager::Show(PanelType::GuildPreview,
                            GuildPreviewPanelConfig{.guildId = _guildId, .showJoinButton = true});
}

void GuildSlot::JoinImmediately() {
    if (CheckRequirements())
        PanelsManager::Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = _guildId});
}

void GuildSlot::SendJoinRequest() {
    if (auto* const game = GameServices::Gameplay()) game->guildActions.JoinGuild(_guildId, {}, {}, true);
}

void GuildSlot::ApplyToGuild() {
    if (!CheckRequirements()) return;
    const auto offerAgain = [this, id = _guildId] {
        // The slot may show another guild by the time the request fails. If it went from guild 7
        // to guild 9, a failure for 7 must not bring back a button that is hidden for 9.
        if (_applyButton && id == _guildId) _applyButton->SetActive(true);
    };
    // Hide the button before sending, so that the failure callback has the last word even if it
    // runs at once.
    if (_applyButton) _applyButton->SetActive(false);
    SendApplication(_guildId, framework::Bind(this, offerAgain));
}

void GuildSlot::ShowTooltips() {
    if (_tooltips) _tooltips->Open();
}

void GuildSlot::CloseTooltips() {
    // Searches the whole row, because its parts may have tooltips besides the optional _tooltips.
    for (auto* const tooltip : Owner().GetAllInChildren<framework::Tooltip>()) tooltip->Close();
}

bool GuildSlot::CheckRequirements() const {
    // The id is tested first because it guards the pointer: Setup stores an id other than 0 only
    // along with a guild.
    return _guildId != 0 && CheckRequiredLevel(*_info);
}

void GuildSlot::ShowDescription(const std::string& description) {
    if (!_description) return;
    _description->SetText(description);
    if (!_descriptionLayout) return;
    const bool isCrew = GameServices::GameName() == GameServices::GameCodeName::TheDrovik;
    const float mostHeight = isCrew ? 72.0f : 48.0f;
    constexpr int HEIGHT = 1;
    // The text must be set before its height is measured. A text 60 high keeps its height under
    // the limit of 72 but is held to 48 under the lower one; an empty text takes no room.
    _descriptionLayout->SetPreferredSize(
        HEIGHT, description.empty() ? 0 : std::min(mostHeight, _description->PreferredSize(HEIGHT)));
}

}  // namespace client
