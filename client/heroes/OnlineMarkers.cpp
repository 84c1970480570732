/*
 * Answers whether players are online by combining the server's list with the times at which guild
 * members and profiles were last seen. Each new list stamps the people on it with the current
 * time, and `IsOnline` falls back on those stamps once a player has left the list. The counters
 * for guilds and battles ask `IsOnline` for each id, and the cached members and fighters are
 * dropped when their data changes.
 */
#include "client/heroes/OnlineMarkers.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "game/model/BattleLog.h"
#include "game/model/GameSettings.h"
#include "game/model/Guilds.h"
#include "game/model/OnlinePlayers.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using namespace game::model;

bool OnlineMarkers::IsOnline(std::int64_t playerId) {
    const Root* const data = GameServices::Data();
    // Ids of zero or below never count as online.
    if (playerId <= 0 || !data) return false;
    if (data->player && ValueOf(data->player->id) == playerId) return true;
    if (data->onlinePlayers && data->onlinePlayers->IsOnline(playerId)) return true;

    const auto* const settings = GameServices::GetService<GameSettings>();
    if (!settings) return false;
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    // The guild member's stamp is tried first, and the profile is only looked up if that doesn't
    // settle it.
    const GuildMember* const member = GetGuildMember(playerId);
    if (member && member->IsOnline(now, *settings)) return true;
    const auto profile = data->playersInfo ? data->playersInfo->GetPlayer(playerId) : nullptr;
    return profile && profile->IsOnline(now, *settings);
}

int OnlineMarkers::GuildOnlineCounter(std::int64_t guildId) {
    const auto guild = FindGuild(guildId);
    if (!guild || !guild->members) return 0;
    int count = 0;
    for (const auto& [id, member] : guild->members->Value()) count += IsOnline(id);
    return count;
}

int OnlineMarkers::BattleOnlineCounter(std::int64_t battleId, std::int64_t guildId) {
    return static_cast<int>(
        std::ranges::count_if(GetFighters(battleId, guildId), [this](auto id) { return IsOnline(id); }));
}

void OnlineMarkers::OnEvent(const OnlinePlayers& players) {
    const Root* const data = GameServices::Data();
    if (!data) return;
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    // Accepts null, since a listed player may have no loaded profile or be in no known guild.
    const auto stamp = [now](const auto& person) {
        if (person) person->SetOnlineTimestamp(now);
    };
    for (const std::int64_t id : players.Value()) {
        if (data->playersInfo) stamp(data->playersInfo->GetPlayer(id));
        if (data->guilds) stamp(data->guilds->FindGuildMember(id));
    }
}

void OnlineMarkers::Awake() {
    GameServices::AddService<OnlineMarkers>(this);
    Listen(this);
}

const GuildMember* OnlineMarkers::GetGuildMember(std::int64_t playerId) {
    // Creates an empty entry for an unknown player. An empty entry is searched for again on the
    // next call, whereas a found member is kept until the guilds change.
    auto& member = _cachedGuildMembers[playerId];
    const auto* const guilds = GameServices::Data(&Root::guilds);
    if (!member && guilds) member = guilds->FindGuildMember(playerId);
    return member.get();
}

const OnlineMarkers::Ids& OnlineMarkers::GetFighters(std::int64_t battleId, std::int64_t guildId) {
    if (const auto known = _cachedFighterLogs.find(guildId); known != _cachedFighterLogs.end())
        return known->second;
    const auto battle = FindBattle(battleId);
    Ids sides[2];
    if (battle && battle->lines) {
        for (const auto& [line, fighters] : battle->lines->Value()) {
            for (const auto& [id, fighter] : fighters->Value()) {
                Ids& side = sides[fighter->IsInFirstTeam() ? 0 : 1];
                if (std::ranges::find(side, id) == side.end()) side.push_back(id);
            }
        }
    }
    const std::int64_t first = battle ? ValueOf(battle->guild1Id) : 0;
    const std::int64_t second = battle ? ValueOf(battle->guild2Id) : 0;
    // Both sides are stored at once, so asking for the other guild needs no second pass. Without a
    // battle both ids are 0, and the result is an empty list.
    _cachedFighterLogs[first] = std::move(sides[0]);
    _cachedFighterLogs[second] = std::move(sides[1]);
    return _cachedFighterLogs[guildId == first ? first : second];
}

}  // namespace client
