/*
 * Binds the player's data to the server's keys and derives values from it. The differences come
 * from leaves that also hold their previous value, and `OnUpdate` uses one of them to remember the
 * length of a level. Guild roles aren't stored in the player: they are looked up in the guild's
 * member list, so the answer is no while that list is missing.
 */
#include "game/model/Player.h"

#include <algorithm>
#include <bitset>
#include "framework/core/BitwiseUtils.h"

#include "game/model/Guilds.h"
#include "game/model/SeasonPass.h"
#include "game/model/Skins.h"

namespace game::model {
namespace {

// The change from the previous to the current value, negative if the value fell. A leaf that
// hasn't been created counts as no change.
template <class T>
T DiffOf(const framework::BufferedLeaf<T>& leaf) {
    return leaf ? leaf->Value() - leaf->Previous() : 0;
}

/// Null if the player has no guild, or if its members aren't known.
const GuildMembers* FindMyGuildMembers(const Guilds* guilds, std::int64_t guildId) {
    const auto* const guild = guilds ? guilds->Find(guildId) : nullptr;
    return guild ? (*guild)->members.get() : nullptr;
}

}  // namespace

void Player::Describe(framework::NodeTable& table) {
    table.Add("guild", &Player::guildId);
    table.Add("id", &Player::id);
    table.Add("name", &Player::name);
    table.Add("en", &Player::energy);
    table.Add("sh", &Player::shields);
    table.Add("xp", &Player::xp);
    // Both are XP totals, not lengths of a level: `XpOfPercent` subtracts them to get the length.
    table.Add("xp0", &Player::xpForCurrentLevel);
    table.Add("xp1", &Player::xpForNextLevel);
    table.Add("xpsafe", &Player::xpSaveTimestamp);
    table.Add("lvl", &Player::level);
    table.Add("gems", &Player::gems);
    table.Add("skin", &Player::skin);
    table.Add("inf", &Player::infoMessage);
    table.Add("spass", &Player::seasonPassData);
    table.Add("platform", &Player::platform);
    table.Add("en_ts", &Player::energyLastRenewTimestamp);
    table.Add("nj_ts", &Player::dailyReloadTimestamp);
    table.Add("av", &Player::avatarTimestamp);
    table.Add("cc", &Player::countryCode);
    table.Add("horse", &Player::mount);
    table.Add("plim", &Player::cashLimitForTest);
    table.Add("fch", &Player::openedChestsForFree);
    table.Add("en_skir", &Player::energySkirmishCanBeClaimed);
    table.Add("kicked_from_guild", &Player::kickedFromGuild);
    table.Add("dailyreward_tkn", &Player::dailyRewardTaken);
    table.Add("last_claimed_rew_day", &Player::lastClaimedDailyRewardDay);
    table.Add("fbreward_tkn", &Player::facebookRewardsTaken);
    table.Add("rate_tkn", &Player::gameWasRated);
}

std::int64_t Player::EnergyDiff() const {
    return DiffOf(energy);
}
std::int64_t Player::XpDiff() const {
    return DiffOf(xp);
}
std::int64_t Player::GemsDiff() const {
    return DiffOf(gems);
}
std::int32_t Player::ShieldsDiff() const {
    return DiffOf(shields);
}
std::int32_t Player::LevelDiff() const {
    return DiffOf(level);
}

std::uint64_t Player::XpOfPercent(float percent) const {
    if (!xpForCurrentLevel || !xpForNextLevel) return 0;
    const std::int64_t span = xpForNextLevel->Value() - xpForCurrentLevel->Value();
    // For a level from 1000 to 1500 XP, 20 percent gives 500 * 20 / 100 = 100.
    const double exact = static_cast<float>(span) * percent / 100.0;
    constexpr double TOO_MUCH = 0x1p64;
    // Converting a negative, NaN or too large double to an unsigned integer is undefined, so these
    // give 0. NaN fails both comparisons. 2^64 is the first value that doesn't fit, and fractions
    // are cut off.
    return exact > 0 && exact < TOO_MUCH ? static_cast<std::uint64_t>(exact) : 0;
}

std::string Player::PlatformString() const {
    const std::string digits = std::bitset<32>(static_cast<std::uint32_t>(ValueOf(platform))).to_string();
    // Drops the leading zeros: 5 becomes "101". For 0 no '1' is found, and the minimum keeps the
    // last digit, so the result is "0".
    return digits.substr(std::min(digits.find('1'), digits.size() - 1));
}

bool Player::AmIGuildMaster(const Guilds* guilds) const {
    const GuildMembers* const members = FindMyGuildMembers(guilds, ValueOf(guildId));
    const auto master = members ? members->GetGuildMaster() : nullptr;
    // Null if the guild, its members or its master can't be found; the player then isn't the
    // master.
    return master && master->id == ValueOf(id);
}

bool Player::AmIDeputy(const Guilds* guilds) const {
    // Checking `id` here also protects the comparison below, which dereferences it for each
    // deputy.
    const GuildMembers* const members = id ? FindMyGuildMembers(guilds, ValueOf(guildId)) : nullptr;
    return members && std::ranges::any_of(members->GetDeputies(),
                                          [&](const auto& deputy) { return deputy->id == id->Value(); });
}

PlayerGender Player::Gender() const {
    // Male is also the answer while the player has no skin data.
    return skin ? skin->GetGender() : PlayerGender::Male;
}

void Player::OnUpdate() {
    ++updates;
    // When the level's starting XP moves from 1000 to 1500, the finished level took 500. An update
    // that leaves the start unchanged gives 0 and must not overwrite the last length.
    if (const std::int64_t length = DiffOf(xpForCurrentLevel); length != 0) _lastLevelXp = length;
}

// `platform` is a set of bits, so several platforms can be present at once.
bool Player::HasPlatform(int bit) const {
    return framework::BitwiseUtils::GetBit(ValueOf(platform), bit);
}

}  // namespace game::model
