/*
 * Maps a player's profile to the server's keys and works out when that player was last online.
 * That time has two sources: the server's `lastTimestampData` and the client's `_lastTimestamp`,
 * which `SetOnlineTimestamp` can set. `BeforeUpdate` and `OnUpdate` enclose each update and merge
 * the two, so that an older server value can't turn the time back.
 */
#include "game/model/PlayersInfo.h"

#include <algorithm>
#include <cstdlib>

#include "game/model/GameSettings.h"
#include "game/model/PlayerName.h"
#include "game/model/SeasonPass.h"
#include "game/model/Skins.h"

namespace game::model {

void PlayerInfo::Describe(framework::NodeTable& table) {
    table.AddClientSide(&PlayerInfo::id);
    table.Add("guild", &PlayerInfo::guildId);
    table.Add("name", &PlayerInfo::nameData);
    table.Add("en", &PlayerInfo::energy);
    table.Add("sh", &PlayerInfo::shields);
    table.Add("xp", &PlayerInfo::xp);
    table.Add("xp0", &PlayerInfo::xpForCurrentLevel);
    table.Add("xp1", &PlayerInfo::xpForNextLevel);
    table.Add("xpsafe", &PlayerInfo::xpSaveTimestamp);
    table.Add("lvl", &PlayerInfo::level);
    table.Add("gems", &PlayerInfo::gems);
    table.Add("skin", &PlayerInfo::skin);
    table.Add("inf", &PlayerInfo::infoMessage);
    table.Add("lts", &PlayerInfo::lastTimestampData);
    table.Add("av", &PlayerInfo::avatarTimestamp);
    table.Add("cc", &PlayerInfo::countryCode);
    table.Add("horse", &PlayerInfo::mount);
    table.Add("spass", &PlayerInfo::seasonPassData);
}

framework::Text PlayerInfo::Name() const {
    return GetShownName(nameData);
}

std::int64_t PlayerInfo::LastTimestamp() const {
    return _lastTimestamp > 0 ? _lastTimestamp : ValueOf(lastTimestampData);
}

bool PlayerInfo::IsOnline(std::int64_t currentTimestamp, const GameSettings& settings) const {
    // The difference counts in both directions, so a timestamp slightly ahead of
    // `currentTimestamp` is also online. The limit itself is excluded: with a delay of 60, 59
    // seconds is online and 60 is not.
    return std::abs(currentTimestamp - LastTimestamp()) < settings.onlineLastTimestampDelaySec;
}

void PlayerInfo::BeforeUpdate() {
    // Saves the time before the update can overwrite `lastTimestampData`.
    _lastTimestamp = LastTimestamp();
}

void PlayerInfo::OnUpdate() {
    // With 100 saved, a server value of 90 leaves 100, and 120 replaces it.
    _lastTimestamp = std::max(_lastTimestamp, ValueOf(lastTimestampData));
}

PlayersInfo::PlayersInfo() {
    UseLastUpdatedFields();
}

}  // namespace game::model
