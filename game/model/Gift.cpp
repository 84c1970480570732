/*
 * Ties a gift's fields to their data keys and works out its group, lifetime, reward items and, for
 * battles, which side is the player's. The group decides whether the gift is visible and has a
 * reward to claim. The getters for guilds and scores share one test of the side, so a guild stays
 * paired with its score if callers pass the same guild id to each.
 */
#include "game/model/Gift.h"

#include <algorithm>

#include "game/model/GiftDetails.h"

namespace game::model {

void Gift::Describe(framework::NodeTable& table) {
    table.AddClientSide(&Gift::id);
    table.Add("sender", &Gift::senderId);
    table.Add("cnt", &Gift::amount);
    table.Add("cnt2", &Gift::amount2);
    table.Add("cnt3", &Gift::amount3);
    table.Add("type", &Gift::type);
    table.Add("type2", &Gift::type2);
    table.Add("type3", &Gift::type3);
    table.Add("skin1", &Gift::skin1);
    table.Add("skin2", &Gift::skin2);
    table.Add("ts", &Gift::timestamp);
    table.Add("expts", &Gift::_expirationTs).KeepFirstValue();
    table.Add("details", &Gift::details);
    table.Add("g1", &Gift::guildId1);
    table.Add("g2", &Gift::guildId2);
    table.Add("r1", &Gift::score1);
    table.Add("r2", &Gift::score2);
    table.Add("season_day", &Gift::seasonDay);
    table.Add("champion_id", &Gift::championId);
    table.Add("champion_sc", &Gift::championScore);
    table.Add("tank_id", &Gift::tankId);
    table.Add("tank_sc", &Gift::tankScore);
    table.Add("own_sc", &Gift::ownChampionScore);
    table.Add("own_shc", &Gift::ownTankScore);
    table.Add("layout", &Gift::layout);
    table.Add("guild_id", &Gift::guildId);
    table.Add("season_no", &Gift::seasonNumber);
    table.Add("rank", &Gift::rank);
}

// Ends the gift 2 seconds before its expiry. An expiry of 1000 gives 998, so at time 995
// `SecondsToExpire` returns 3. After the end, that result is negative.
std::int64_t Gift::EndTimestamp() const {
    constexpr std::int64_t MARGIN_SECONDS = 2;
    return _expirationTs - MARGIN_SECONDS;
}

std::int64_t Gift::SecondsToExpire(std::int64_t currentTimestamp) const {
    return EndTimestamp() - currentTimestamp;
}

// Three types determine the group by themselves, whatever the layout says. For all other types,
// the layout decides.
Gift::Group Gift::GetGroup() const {
    switch (ValueOf(type)) {
        case GiftType::XpLost:
            return Group::XpLost;
        case GiftType::ShLost:
            return Group::ShieldLost;
        case GiftType::XpProtect:
            return Group::XpProtect;
        default:
            return ValueOf(layout);
    }
}

bool Gift::IsVisible() const {
    const Group group = GetGroup();
    // Hides the groups from `League` to `EBattle`, both included. This depends on the order of the
    // enum, so adding or moving a group can change which gifts are shown.
    return group < Group::League || group > Group::EBattle;
}

bool Gift::HasRewardToClaim() const {
    const Group group = GetGroup();
    return group == Group::Normal || group == Group::Battle || group == Group::Facebook;
}

bool Gift::HasAttackPoints() const {
    return std::ranges::any_of(std::array{ValueOf(type), ValueOf(type2), ValueOf(type3)}, [](GiftType kind) {
        return kind == GiftType::Score || kind == GiftType::SuperScore;
    });
}

// Side 1 is meant to be the player's. For guilds 7 and 9 with scores 30 and 50, a player of guild
// 9 gets guild 9 and score 50 as side 1, unless the rewards point to the other side.
std::int64_t Gift::GetGuild1(std::optional<std::int64_t> myGuildId) const {
    return IsSecondGuild(myGuildId) ? guildId2 : guildId1;
}

std::int64_t Gift::GetGuild2(std::optional<std::int64_t> myGuildId) const {
    return IsSecondGuild(myGuildId) ? guildId1 : guildId2;
}

std::int64_t Gift::GetScore1(std::optional<std::int64_t> myGuildId) const {
    return IsSecondGuild(myGuildId) ? score2 : score1;
}

std::int64_t Gift::GetScore2(std::optional<std::int64_t> myGuildId) const {
    return IsSecondGuild(myGuildId) ? score1 : score2;
}

// Goes by the guild ids alone, without looking at the rewards. A draw gives false, and so does a
// guild that is on neither side.
bool Gift::GetBattleResult(std::int64_t myGuildId) const {
    if (myGuildId == guildId1) return score1 > score2;
    return myGuildId == guildId2 && score2 > score1;
}

// Returns null if the type or the amount is absent, or if the type has no item here.
// `GetRewardItems` skips such slots. The `Super` types give the same class of item as the plain
// ones.
std::shared_ptr<ItemConfig> Gift::GetFrom(const framework::Leaf<GiftType>& type,
                                          const framework::Leaf<std::int64_t>& amount) {
    if (!type || !amount) return nullptr;
    const auto count = static_cast<std::uint64_t>(amount->Value());
    switch (type->Value()) {
        case GiftType::Xp:
        case GiftType::SuperXp:
            return std::make_shared<XpItemConfig>(count);
        case GiftType::Energy:
        case GiftType::SuperEnergy:
            return std::make_shared<EnergyItemConfig>(count);
        case GiftType::Score:
        case GiftType::SuperScore:
            return std::make_shared<AttackPointsItemConfig>(count);
        case GiftType::SeasonPassPoints:
            return std::make_shared<SeasonPointsItemConfig>(count);
        case GiftType::Gems:
            return std::make_shared<GemItemConfig>(count);
        default:
            return nullptr;
    }
}

ItemConfigs Gift::GetRewardItems() const {
    ItemConfigs items;
    // Skins come before the other items, and an id of 0 adds nothing.
    for (const auto& skin : {skin1, skin2})
        if (const std::uint64_t skinId = ValueOf(skin))
            items.push_back(std::make_shared<SkinItemConfig>(skinId, 1));
    for (auto item : {GetFrom(type, amount), GetFrom(type2, amount2), GetFrom(type3, amount3)})
        if (item) items.push_back(std::move(item));
    LogIfMissing(items);
    return items;
}

bool Gift::IsSecondGuild(std::optional<std::int64_t> myGuildId) const {
    if (!myGuildId) return false;
    // The player may have changed guilds since the battle, even to the enemy's. If possible, find out from
    // the rewards whether the player's side has won.
    const auto isPaid = [](const auto& reward) { return reward && reward->HasAnyRewards(); };
    // After a draw, the rewards can't tell the sides apart, so only the guild ids count.
    const bool isDecided = details && score1 != score2;
    // A paid win reward puts the player on the side with the higher score, even against the guild
    // id. Scores of 30 and 50 make it the second side.
    if (isDecided && isPaid(details->winBattle)) return score2 > score1;
    const bool isNeither = *myGuildId != guildId1 && *myGuildId != guildId2;
    // Without a win reward, a paid battle reward puts the player on the losing side, so 50 to 30
    // gives the second. This is used only if the player's guild is on neither side.
    if (isDecided && isNeither && isPaid(details->battle)) return score1 > score2;
    // If both ids are equal or neither matches, the order stays as it is.
    return *myGuildId != guildId1 && *myGuildId == guildId2;
}

}  // namespace game::model
