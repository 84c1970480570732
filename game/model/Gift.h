#pragma once

#include <functional>
#include <optional>

#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/ItemConfigs.h"

namespace game::model {

class GiftDetails;

/// The kind of thing that a gift contains.
enum class GiftType : std::int32_t {
    None = 0,
    Xp = 1,
    Energy = 2,
    Score = 3,
    SuperXp = 4,
    SuperEnergy = 5,
    SuperScore = 6,
    // Types 7 to 9 are notices instead of gifts: XP or shields were lost, or XP was protected.
    XpLost = 7,
    ShLost = 8,
    XpProtect = 9,
    SeasonPassPoints = 10,
    Gems = 11
};

/// A present, a reward, a notice, or the report of a finished battle.
class Gift : public framework::NodeOf<Gift> {
public:
    /// Decides where a gift is shown. The mailbox leaves out `Battle` and the groups from `League` to
    /// `EBattle`, which other screens show.
    enum class Group : std::int32_t {
        None = 0,
        Normal = 1,
        Battle = 2,
        XpLost = 3,
        ShieldLost = 4,
        XpProtect = 5,
        Facebook = 6,
        League = 7,
        SeasonRank = 8,
        GTrophy = 9,
        PTrophy = 10,
        AClaimedBattle = 11,
        AClaimedSPass = 12,
        EBattle = 13
    };

    static void Describe(framework::NodeTable& table);

    /// When the gift expires for the client, slightly earlier than on the server. 0 or less for a gift that
    /// doesn't expire.
    std::int64_t EndTimestamp() const;
    std::int64_t SecondsToExpire(std::int64_t currentTimestamp) const;
    bool HasEnd() const { return EndTimestamp() > 0; }

    Group GetGroup() const;
    bool IsVisible() const;
    bool HasRewardToClaim() const;
    bool HasAttackPoints() const;

    /// The two sides of a battle report. The player's side comes first: the player's guild if it took part,
    /// unless the rewards show that the player fought for another guild and has changed guilds since.
    std::int64_t GetGuild1(std::optional<std::int64_t> myGuildId) const;
    std::int64_t GetGuild2(std::optional<std::int64_t> myGuildId) const;
    std::int64_t GetScore1(std::optional<std::int64_t> myGuildId) const;
    std::int64_t GetScore2(std::optional<std::int64_t> myGuildId) const;
    /// Whether this guild has won the battle.
    bool GetBattleResult(std::int64_t myGuildId) const;

    /// Null for notices, and if the type or the amount is missing.
    static std::shared_ptr<ItemConfig> GetFrom(const framework::Leaf<GiftType>& type,
                                               const framework::Leaf<std::int64_t>& amount);
    ItemConfigs GetRewardItems() const;

    std::int64_t id = 0;
    framework::Leaf<std::int64_t> senderId;
    framework::Leaf<std::int64_t> amount;
    framework::Leaf<std::int64_t> amount2;
    framework::Leaf<std::int64_t> amount3;
    framework::Leaf<GiftType> type;
    framework::Leaf<GiftType> type2;
    framework::Leaf<GiftType> type3;
    framework::Leaf<std::uint64_t> skin1;
    framework::Leaf<std::uint64_t> skin2;
    std::int64_t timestamp = 0;
    std::shared_ptr<GiftDetails> details;
    std::int64_t guildId1 = 0;
    std::int64_t guildId2 = 0;
    std::int64_t score1 = 0;
    std::int64_t score2 = 0;
    framework::Leaf<std::int32_t> seasonDay;
    /// The player with the most points in the battle (the champion), the one who crushed the most shields
    /// (the tank), and the player's own results.
    framework::Leaf<std::int64_t> championId;
    framework::Leaf<std::int64_t> championScore;
    framework::Leaf<std::int64_t> tankId;
    framework::Leaf<std::int64_t> tankScore;
    framework::Leaf<std::int64_t> ownChampionScore;
    framework::Leaf<std::int64_t> ownTankScore;
    framework::Leaf<Group> layout;
    /// The guild, season and rank that a league, trophy or season gift is about. A boss event's reward has a
    /// rank, too.
    framework::Leaf<std::int64_t> guildId;
    framework::Leaf<std::int32_t> seasonNumber;
    framework::Leaf<std::int32_t> rank;
    /// Only set for gifts that the client has created: called instead of sending a request when the player
    /// uses the gift.
    std::function<void()> onUse;

private:
    bool IsSecondGuild(std::optional<std::int64_t> myGuildId) const;

    std::int64_t _expirationTs = 0;
};

}  // namespace game::model
