/*
 * Shows a user's picture with an optional level, country flag and online marker, depending on the
 * chosen parts. `Setup` stores the user and the parts, and `Refresh` then updates each element
 * from them. The picture is requested from `UserAvatars`, which is given this avatar to deliver it
 * to. An id of 0 means that no user is shown.
 */
#include "client/heroes/UserAvatar.h"

#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/OnlineMarkers.h"
#include "client/heroes/UserAvatars.h"
#include "framework/core/CallAfter.h"

namespace client {
namespace {

constexpr float ONLINE_REFRESH_SECONDS = 1;

}  // namespace

void UserAvatar::Describe(engine::Descriptor<UserAvatar>& d) {
    d.RequiredFields<&UserAvatar::_avatar>();
    d.Fields<&UserAvatar::_level, &UserAvatar::_showLevelSwitch, &UserAvatar::_countryFlag,
             &UserAvatar::_showCountryFlagSwitch, &UserAvatar::_onlineSwitch, &UserAvatar::_showOnlineSwitch,
             &UserAvatar::_tapArea, &UserAvatar::_showHeroPreview>();
    d.Methods<&UserAvatar::ShowHero>();
}

void UserAvatar::Setup(std::int64_t userId, const Parts& parts) {
    // The id 0 is ignored here, so only `Clear` empties the avatar. Repeating the same user and
    // parts costs nothing.
    if (userId == 0 || (userId == _id && parts == _parts)) return;
    if (userId != _id) {
        // Remove the previous player's picture and level: the new picture may take a while to load, and the
        // new level may not be known.
        ShowUsualPicture();
        // Without `levelUpdates` the text stays, because `ShowLevel` wouldn't fill it again.
        if (_level && parts.levelUpdates) _level->SetText("");
    }
    _id = userId;
    _parts = parts;
    Refresh();
}

void UserAvatar::Clear() {
    _id = 0;
    _parts = {};
    ShowUsualPicture();
    if (_tapArea) _tapArea->SetActive(false);
    // With the id already 0, this sets the switches and ends the online routine, but requests no
    // picture.
    Refresh();
}

void UserAvatar::ShowUsualPicture() {
    if (auto* const avatars = GameServices::GetService<UserAvatars>()) avatars->GetAvatar(0, this);
}

void UserAvatar::UpdateLevel(std::int32_t level) {
    if (_level) _level->SetText(std::to_string(level));
}

void UserAvatar::SetImage(std::shared_ptr<const engine::Sprite> sprite) {
    // A null sprite leaves the current picture in place.
    if (sprite) _avatar->SetSprite(std::move(sprite));
}

void UserAvatar::ShowHero() {
    if (_showHeroPreview && _id > 0)
        PanelsManager::Show(PanelType::HeroPreview, HeroPreviewPanelConfig{.heroId = _id});
}

void UserAvatar::Refresh() {
    ShowLevel();
    ShowCountryFlag();
    ShowOnline();
    if (_id == 0) return;
    if (auto* const avatars = GameServices::GetService<UserAvatars>()) avatars->GetAvatar(_id, this);
    if (_tapArea) _tapArea->SetActive(_showHeroPreview && _id > 0);
}

void UserAvatar::ShowLevel() {
    if (_showLevelSwitch) _showLevelSwitch->SetState(_parts.level);
    if (_id == 0 || !_parts.level || !_parts.levelUpdates) return;
    // A level of 0 or less counts as unknown and isn't written.
    if (const std::int32_t level = FindPerson(_id).level; level > 0) UpdateLevel(level);
}

void UserAvatar::ShowCountryFlag() {
    if (_showCountryFlagSwitch) _showCountryFlagSwitch->SetState(_parts.countryFlag);
    if (_countryFlag && _id != 0 && _parts.countryFlag) _countryFlag->Setup(FindPerson(_id).countryCode);
}

void UserAvatar::ShowOnline() {
    if (_showOnlineSwitch) _showOnlineSwitch->SetState(_parts.online);
    // Comes before the early return, so that a cleared avatar stops polling and a repeated refresh
    // doesn't leave two routines running.
    StopRoutine(_onlineRefresh);
    if (!_onlineSwitch || _id == 0 || !_parts.online) return;
    UpdateOnlineMarker();
    _onlineRefresh = StartRoutine(
        framework::CallAfterEach(engine::Seconds(ONLINE_REFRESH_SECONDS), [this] { UpdateOnlineMarker(); }));
}

void UserAvatar::UpdateOnlineMarker() {
    auto* const markers = GameServices::GetService<OnlineMarkers>();
    // Without the service the user is shown as offline.
    _onlineSwitch->SetState(markers && markers->IsOnline(_id));
}

}  // namespace client
