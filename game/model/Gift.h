#pragma once

#include <functional>
#include <optional>

#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/ItemConfigs.h"

namespace game::model {

class GiftDetails;

/// What an amount of a gift is of.
enum class GiftType : std::int32_t {
    None = 0,
    Xp = 1,
    Energy = 2,
    Score = 3,
    SuperXp = 4,
    SuperEnergy = 5,
    SuperScore = 6,
    // Notices instead of gifts: experience or shields were lost, or experience was protected.
    XpLost = 7,
    ShLost = 8,
    XpProtect = 9,
    SeasonPassPoints = 10,
    Gems = 11
};

/// Whatever lies in the player's mailbox: presents, rewards, notices and the reports of finished battles.
class Gift : public framework::NodeOf<Gift> {
public:
    /// Where a gift is shown. From `League` on the list of gifts leaves them to other screens.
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

    /// A little before the server lets go of it. Not above 0 for a gift that stays.
    std::int64_t EndTimestamp() const;
    std::int64_t SecondsToExpire(std::int64_t currentTimestamp) const;
    bool HasEnd() const { return EndTimestamp() > 0; }

    Group GetGroup() const;
    bool IsVisible() const;
    bool HasRewardToClaim() const;
    bool HasAttackPoints() const;

    /// The two sides of a battle report, first the one for which the player fought: the own guild if it took
    /// part, unless what was paid tells that the player has changed guilds since.
    std::int64_t GetGuild1(std::optional<std::int64_t> myGuildId) const;
    std::int64_t GetGuild2(std::optional<std::int64_t> myGuildId) const;
    std::int64_t GetScore1(std::optional<std::int64_t> myGuildId) const;
    std::int64_t GetScore2(std::optional<std::int64_t> myGuildId) const;
    /// Whether the player's guild has won.
    bool GetBattleResult(std::int64_t myGuildId) const;

    /// Null for notices and for what is missing.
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
    /// The battle's best scorer, and the one who crushed the most shields.
    framework::Leaf<std::int64_t> championId;
    framework::Leaf<std::int64_t> championScore;
    framework::Leaf<std::int64_t> tankId;
    framework::Leaf<std::int64_t> tankScore;
    framework::Leaf<std::int64_t> ownChampionScore;
    framework::Leaf<std::int64_t> ownTankScore;
    framework::Leaf<Group> layout;
    /// What a league, trophy or season gift is about.
    framework::Leaf<std::int64_t> guildId;
    framework::Leaf<std::int32_t> seasonNumber;
    framework::Leaf<std::int32_t> rank;
    /// Gifts that the client itself has made do this instead of asking the server.
    std::function<void()> onUse;

private:
    bool IsSecondGuild(std::optional<std::int64_t> myGuildId) const;

    std::int64_t _expirationTs = 0;
};

}  // namespace game::model
