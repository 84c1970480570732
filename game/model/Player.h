#pragma once

#include <string>

#include "framework/databinding/Array.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/PlayerGender.h"

namespace game::model {

class Guilds;
class IPlayerMount;
class PlayerMount;
class PlayerSeasonPassData;
class PlayerSkin;

/// The logged-in player. Functions such as `XpDiff` return by how much the latest update of a value has
/// changed it.
class Player : public framework::NodeOf<Player> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t EnergyDiff() const;
    std::int64_t XpDiff() const;
    std::int64_t GemsDiff() const;
    std::int32_t ShieldsDiff() const;
    std::int32_t LevelDiff() const;
    /// The XP between the start of the former level and the start of the new one, as of the latest level-up.
    /// Only valid after a level-up, until the game restarts. Other updates don't change it, because the popup
    /// may open long after the level-up.
    std::int64_t PreviousCurrentLevelXp() const { return _lastLevelXp; }
    /// Converts a percentage of the current level into XP. 0 if the level's XP isn't known.
    std::uint64_t XpOfPercent(float percent) const;

    bool IsConnectedToAppleId() const { return HasPlatform(0); }
    bool IsConnectedToGooglePlay() const { return HasPlatform(1); }
    bool IsConnectedToFacebook() const { return HasPlatform(2); }
    /// Returns `platform` in binary.
    std::string PlatformString() const;

    /// `guilds` may be null.
    bool AmIGuildMaster(const Guilds* guilds) const;
    bool AmIDeputy(const Guilds* guilds) const;

    /// Only valid for players without a guild. The server sends 0 if the player wasn't kicked; until it has
    /// sent a value, the player counts as kicked.
    bool WasKickedFromGuild() const { return !kickedFromGuild || kickedFromGuild->Value() != 0; }

    PlayerGender Gender() const;

    framework::Leaf<std::int64_t> guildId;
    framework::Leaf<std::int64_t> id;
    framework::Leaf<framework::Text> name;
    framework::BufferedLeaf<std::int64_t> energy;
    framework::BufferedLeaf<std::int32_t> shields;
    framework::BufferedLeaf<std::int64_t> xp;
    /// The XP at which the current level began.
    framework::BufferedLeaf<std::int64_t> xpForCurrentLevel;
    framework::Leaf<std::int64_t> xpForNextLevel;
    framework::Leaf<std::int64_t> xpSaveTimestamp;
    framework::BufferedLeaf<std::int32_t> level;
    framework::BufferedLeaf<std::int64_t> gems;
    std::shared_ptr<PlayerSkin> skin;
    framework::Leaf<framework::Text> infoMessage;
    std::shared_ptr<PlayerSeasonPassData> seasonPassData;
    /// One bit for each linked sign-in service.
    framework::Leaf<std::int32_t> platform;
    framework::Leaf<std::int64_t> energyLastRenewTimestamp;
    framework::Leaf<std::int64_t> dailyReloadTimestamp;
    /// The version of the picture that the player has uploaded; 0 for none.
    framework::Leaf<std::int64_t> avatarTimestamp;
    framework::Leaf<framework::Text> countryCode;
    std::shared_ptr<PlayerMount> mount;
    framework::Leaf<float> cashLimitForTest;
    std::shared_ptr<framework::Array<std::int64_t>> openedChestsForFree;
    framework::Leaf<std::int32_t> energySkirmishCanBeClaimed;
    framework::Leaf<std::int64_t> kickedFromGuild;
    framework::Leaf<bool> dailyRewardTaken;
    framework::Leaf<std::uint8_t> lastClaimedDailyRewardDay;
    /// One bit for each reward. The lowest bit is reward 1.
    framework::Leaf<std::uint64_t> facebookRewardsTaken;
    framework::Leaf<bool> gameWasRated;

    /// The mount that the player is trying out in the hero editor. Shown instead of `mount`.
    std::shared_ptr<IPlayerMount> forcedMount;
    /// How many updates have contained the player.
    std::int32_t updates = 1;

private:
    void OnUpdate() override;
    bool HasPlatform(int bit) const;

    std::int64_t _lastLevelXp = 0;
};

}  // namespace game::model
