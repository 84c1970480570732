/*
 * Keeps copies of players' skins and mounts in maps by player id and reports changes to listeners.
 * Updates of guilds, profiles, battles and the own player come in through `OnDataUpdated` and
 * `OnEvent` and end in `OnSkinChanged`, which compares each look with the stored one. `GetSkin`
 * and `GetMount` read the maps first and then ask `FindPerson`; for a skin, a profile request is
 * the last resort. The maps hold copies because a later update may empty the nodes of the state
 * tree.
 */
#include "client/heroes/HeroLooks.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/PredefinedSkin.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/BattleLog.h"
#include "game/model/Events.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using namespace game::model;

namespace {

const StaticSkins* Catalogue() {
    return GameServices::Data(&Root::staticSkins);
}

}  // namespace

HeroLooks::Skin HeroLooks::GetSkin(std::int64_t playerId, const std::function<bool()>& isNeeded) {
    if (const auto known = _skins.find(playerId); known != _skins.end()) return known->second.playerSkin;
    if (Skin skin = FindPerson(playerId).skin) {
        StoreSkin(playerId, skin.get());
        return skin;
    }
    // One empty skin is shared by all unknown players. It isn't put in `_skins`, or the next call
    // would take it for a real look and never request the profile.
    static const Skin MISSING = std::make_shared<PredefinedPlayerSkin>(IPlayerSkin::RawData{});
    if (playerId > 0) RequestProfile(playerId, isNeeded);
    return MISSING;
}

bool HeroLooks::IsLookKnown(std::int64_t playerId) const {
    // There is nothing to wait for: profiles of bots and of the id 0 are never requested.
    if (playerId <= 0 || _skins.contains(playerId)) return true;
    // An entry that is false means that the server had no profile: the look stays unknown,
    // although `RequestProfile` won't ask again.
    const auto profile = _profiles.find(playerId);
    return profile != _profiles.end() && profile->second;
}

HeroLooks::Mount HeroLooks::GetMount(std::int64_t playerId, std::int64_t currentTimestamp) {
    Mount mount = FindMount(playerId);
    // An expired mount stays in `_mounts`, since the answer depends on the timestamp passed in.
    return mount && mount->IsActive(currentTimestamp) ? mount : nullptr;
}

void HeroLooks::RequestProfile(std::int64_t playerId, const std::function<bool()>& isNeeded) {
    const auto isMissing = [this, playerId, isNeeded] {
        // Checked again at sending time, because the look or an answer may have arrived since
        // `GetSkin` asked.
        if (_profiles.contains(playerId) || FindPerson(playerId).skin) return false;
        if (isNeeded && !isNeeded()) return false;
        if (framework::Logger* const log = framework::Services::Log()) {
            log->Info("player id: " + std::to_string(playerId));
            log->Info("skin not found for player, downloading");
        }
        return true;
    };
    const auto remember = [this, playerId](bool success) {
        // A failed request leaves no entry, so a later `GetSkin` can ask again.
        if (!success) return;
        const auto* const players = GameServices::Data(&Root::playersInfo);
        _profiles[playerId] = players && players->GetPlayer(playerId);
        // Raise the event even though there is no skin, because pictures are waiting for it.
        if (!FindPerson(playerId).skin) RaiseEvent<SkinChangedEventData>(playerId, nullptr, nullptr);
    };
    RequestProfileInBackground(playerId, framework::Bind(this, isMissing), framework::Bind(this, remember));
}

HeroLooks::Mount HeroLooks::FindMount(std::int64_t playerId) {
    if (const auto known = _mounts.find(playerId); known != _mounts.end()) return known->second;
    Mount mount = FindPerson(playerId).mount;
    // Without a mount this stores nothing, so the next call searches again and can find one that
    // has arrived in the meantime.
    StoreMount(playerId, mount.get());
    return mount;
}

void HeroLooks::OnEvent(const Player& player) {
    OnSkinChanged(ValueOf(player.id), player);
}

void HeroLooks::OnDataUpdated() {
    const Root& data = *GameServices::Data();
    // If a player appears in several of these sources with different looks, the last one read
    // wins: battles, then guilds, then profiles.
    if (data.IsInLatestUpdate(data.battleLog)) ReadLooks(*data.battleLog);
    if (data.IsInLatestUpdate(data.guilds))
        for (const auto& [id, guild] : data.guilds->GetLastUpdated())
            if (guild->members)
                for (const auto& [memberId, member] : guild->members->Value())
                    OnSkinChanged(memberId, *member);
    if (data.IsInLatestUpdate(data.playersInfo))
        for (const auto& [id, player] : data.playersInfo->GetLastUpdated()) OnSkinChanged(id, *player);
}

void HeroLooks::ReadLooks(const BattleLog& battles) {
    const auto current = battles.GetCurrentBattle(MyGuildId(), GameServices::GetCurrentTimestamp());
    const auto* const local = GameServices::LocalData();
    for (const auto& [id, battle] : battles.GetLastUpdated()) {
        // Only the current battle and those that the player is watching are up to date. The reports of other
        // battles show how their fighters once looked.
        const bool isSeen = id == current || (local && std::ranges::count(local->observedBattles, id) > 0);
        if (!battle->lines || !isSeen) continue;
        for (const auto& [index, fighters] : battle->lines->Value())
            for (const auto& [fighterId, fighter] : fighters->Value()) OnSkinChanged(fighterId, *fighter);
    }
}

void HeroLooks::Awake() {
    GameServices::AddService<HeroLooks>(this);
    Listen(this);
    if (const Root* const data = GameServices::Data())
        data->afterUpdateEvent.Subscribe<&HeroLooks::OnDataUpdated>(this);
    const PredefinedPlayerSkin dummy(IPlayerSkin::RawData{0, 43, 44, 45, 42, 46, 0});
    // The dummy's id is negative, so its look would never be requested. It has to be in the map
    // from the start.
    StoreSkin(TRAINING_DUMMY, &dummy);
}

void HeroLooks::StoreSkin(std::int64_t playerId, const IPlayerSkin* skin) {
    if (!skin) {
        _skins.erase(playerId);
        return;
    }
    _skins[playerId] = {.key = skin->GenerateKey(Catalogue()),
                        .playerSkin = std::make_shared<PredefinedPlayerSkin>(*skin)};
}

void HeroLooks::StoreMount(std::int64_t playerId, const IPlayerMount* mount) {
    if (mount) {
        _mounts[playerId] = std::make_shared<PredefinedPlayerMount>(mount);
    } else {
        _mounts.erase(playerId);
    }
}

void HeroLooks::OnSkinChanged(std::int64_t playerId, std::shared_ptr<PlayerSkin> skin,
                              std::shared_ptr<PlayerMount> mount) {
    // For the own player, `Player` takes precedence over guilds, battles and profiles, so an older
    // look found there can't undo a change.
    if (const Player* const me = GameServices::Data(&Root::player); me && ValueOf(me->id) == playerId) {
        skin = me->skin;
        mount = me->mount;
    }
    // If an update contains no skin or mount, it hasn't changed.
    const auto knownMount = _mounts.find(playerId);
    // The expiry time counts too: if mount 7 is known until 100 and the update says mount 7 until
    // 200, it is stored again and listeners are told.
    const bool isSameMount =
        !mount || (knownMount != _mounts.end() && knownMount->second->Id() == mount->Id() &&
                   knownMount->second->ExpiredTime() == mount->ExpiredTime());
    if (!isSameMount) StoreMount(playerId, mount.get());

    const auto knownSkin = _skins.find(playerId);
    const bool isSameSkin =
        !skin || (knownSkin != _skins.end() && knownSkin->second.key == skin->GenerateKey(Catalogue()));
    // Store the skin before raising the event, which takes the copy from `_skins`. If only the
    // mount has changed, the event carries the known skin, or null if the update had none.
    if (!isSameSkin) StoreSkin(playerId, skin.get());

    // Pass copies, as the next update may empty the nodes.
    if (!isSameMount || !isSameSkin)
        RaiseEvent<SkinChangedEventData>(playerId, skin ? _skins[playerId].playerSkin : nullptr,
                                         FindMount(playerId));
}

}  // namespace client
