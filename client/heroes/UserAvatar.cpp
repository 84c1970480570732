#include "client/heroes/UserAvatar.h"

#include "client/core/PanelsManager.h"
#include "client/heroes/HeroPanelConfigs.h"
#include "client/heroes/OnlineMarkers.h"
#include "client/heroes/UserAvatars.h"
#include "framework/core/Bind.h"
#include "game/model/BattleLog.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::Root;

constexpr float ONLINE_REFRESH_SECONDS = 1;

/// Of the first who is known: the player, a guild's member, somebody else.
std::optional<std::int32_t> FindLevel(std::int64_t id) {
    const auto level = [](const auto& known) {
        return known.level ? std::optional(known.level->Value()) : std::nullopt;
    };
    if (const auto* const player = GameServices::Data(&Root::player); player && ValueOf(player->id) == id)
        return level(*player);
    if (const auto* const guilds = GameServices::Data(&Root::guilds))
        if (const auto member = guilds->FindGuildMember(id)) return level(*member);
    if (const auto* const others = GameServices::Data(&Root::playersInfo))
        if (const auto other = others->GetPlayer(id)) return level(*other);
    return std::nullopt;
}

/// Of the first who has one: the player, a guild's member, somebody else, a fighter.
std::string FindCountryCode(std::int64_t id) {
    const auto code = [](const auto& known) -> std::optional<std::string> {
        if (!known || !known->countryCode) return std::nullopt;
        return ValueOf(known->countryCode).value_or("");
    };
    std::optional<std::string> found;
    if (const auto* const player = GameServices::Data(&Root::player); player && ValueOf(player->id) == id)
        found = code(player);
    if (const auto* const guilds = GameServices::Data(&Root::guilds); guilds && !found)
        found = code(guilds->FindGuildMember(id));
    if (const auto* const others = GameServices::Data(&Root::playersInfo); others && !found)
        found = code(others->GetPlayer(id));
    if (const auto* const battles = GameServices::Data(&Root::battleLog); battles && !found)
        found = code(battles->GetAnyBattleFighter(id));
    return found.value_or("");
}

}  // namespace

void UserAvatar::Describe(engine::Descriptor<UserAvatar>& d) {
    d.RequiredFields<&UserAvatar::_avatar>();
    d.Fields<&UserAvatar::_level, &UserAvatar::_showLevelSwitch, &UserAvatar::_countryFlag,
             &UserAvatar::_showCountryFlagSwitch, &UserAvatar::_onlineSwitch, &UserAvatar::_showOnlineSwitch,
             &UserAvatar::_tapArea, &UserAvatar::_showHeroPreview>();
    d.Methods<&UserAvatar::ShowHero>();
}

void UserAvatar::Setup(std::int64_t userId, const Parts& parts) {
    if (userId == 0 || (userId == _id && parts == _parts)) return;
    _id = userId;
    _parts = parts;
    Refresh();
}

void UserAvatar::UpdateLevel(std::int32_t level) {
    if (_level) _level->SetText(std::to_string(level));
}

void UserAvatar::SetImage(std::shared_ptr<const engine::Sprite> sprite) {
    if (sprite) _avatar->SetSprite(std::move(sprite));
}

void UserAvatar::ShowHero() {
    if (_showHeroPreview && _id > 0)
        PanelsManager::Show(PanelType::HeroPreview, HeroPreviewPanelConfig{.heroId = _id});
}

void UserAvatar::OnEnable() {
    Listen(this);
    Refresh();
}

void UserAvatar::OnDisable() {
    StopListening(this);
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_onlineRefresh);
}

void UserAvatar::Refresh() {
    ShowLevel();
    ShowCountryFlag();
    ShowOnline();
    if (_id == 0) return;
    if (auto* const avatars = GameServices::GetService<UserAvatars>()) avatars->GetAvatar(_id, this);
    const auto* const panels = GameServices::GetService<PanelsManager>();
    if (_tapArea)
        _tapArea->SetActive(_showHeroPreview && _id > 0 && panels &&
                            panels->HasPanel(PanelType::HeroPreview));
}

void UserAvatar::ShowLevel() {
    if (_showLevelSwitch) _showLevelSwitch->SetState(_parts.level);
    if (_id == 0 || !_parts.level || !_parts.levelUpdates) return;
    if (const std::optional<std::int32_t> level = FindLevel(_id)) UpdateLevel(*level);
}

void UserAvatar::ShowCountryFlag() {
    if (_showCountryFlagSwitch) _showCountryFlagSwitch->SetState(_parts.countryFlag);
    if (_countryFlag && _id != 0 && _parts.countryFlag) _countryFlag->Setup(FindCountryCode(_id));
}

void UserAvatar::ShowOnline() {
    if (_showOnlineSwitch) _showOnlineSwitch->SetState(_parts.online);
    auto* const runner = GameServices::CoroutineRunner();
    if (runner) runner->Stop(_onlineRefresh);
    if (!_onlineSwitch || _id == 0 || !_parts.online) return;
    UpdateOnlineMarker();
    if (runner && IsActiveAndEnabled())
        _onlineRefresh = runner->Repeat(&Owner(), framework::Bind<&UserAvatar::UpdateOnlineMarker>(this),
                                        ONLINE_REFRESH_SECONDS);
}

void UserAvatar::UpdateOnlineMarker() {
    auto* const markers = GameServices::GetService<OnlineMarkers>();
    _onlineSwitch->SetState(markers && markers->IsOnline(_id));
}

}  // namespace client
