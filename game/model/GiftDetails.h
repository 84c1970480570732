#pragma once

#include <string_view>

#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

namespace game::model {

/// A player's reward for one achievement in a battle.
class GiftDetailsReward : public framework::PlainNode {
public:
    using BaseNode = framework::PlainNode;
    static void Describe(framework::NodeTable& table);

    bool HasAnyRewards() const;
    /// Text tags of the achievement's name and, if it has one, its explanation.
    virtual std::string_view TypeTag() const = 0;
    virtual std::string_view DescriptionTag() const { return {}; }

    framework::Leaf<std::int64_t> xp;
    framework::Leaf<std::int64_t> energy;
    framework::Leaf<std::int64_t> seasonPoints;
};

struct BattleGiftDetailsReward final : public framework::NodeOf<BattleGiftDetailsReward, GiftDetailsReward> {
    std::string_view TypeTag() const override { return "T_SUMMARY_DETAILS_BATTLE_PARTICIPATION"; }
};
struct BattleWinGiftDetailsReward final
    : public framework::NodeOf<BattleWinGiftDetailsReward, GiftDetailsReward> {
    std::string_view TypeTag() const override { return "T_SUMMARY_DETAILS_BATTLE_WIN"; }
};
struct LineFirstGiftDetailsReward final
    : public framework::NodeOf<LineFirstGiftDetailsReward, GiftDetailsReward> {
    std::string_view TypeTag() const override { return "T_SUMMARY_DETAILS_OUTPOST_BEST"; }
};
struct LineSecondGiftDetailsReward final
    : public framework::NodeOf<LineSecondGiftDetailsReward, GiftDetailsReward> {
    std::string_view TypeTag() const override { return "T_SUMMARY_DETAILS_OUTPOST"; }
};
struct TankGiftDetailsReward final : public framework::NodeOf<TankGiftDetailsReward, GiftDetailsReward> {
    std::string_view TypeTag() const override { return "T_CHARGER"; }
    std::string_view DescriptionTag() const override { return "T_SUMMARY_DETAILS_CHARGER_INFO"; }
};
struct ChampionGiftDetailsReward final
    : public framework::NodeOf<ChampionGiftDetailsReward, GiftDetailsReward> {
    std::string_view TypeTag() const override { return "T_CHAMPION"; }
    std::string_view DescriptionTag() const override { return "T_SUMMARY_DETAILS_CHAMPION_INFO"; }
};

/// A player's rewards for a battle, by achievement.
class GiftDetails : public framework::NodeOf<GiftDetails> {
public:
    using Rewards = std::vector<std::shared_ptr<GiftDetailsReward>>;

    static void Describe(framework::NodeTable& table);

    /// Returns all six rewards. Those that the player hasn't earned are null.
    Rewards GetAll() const;
    /// Like `GetAll`, but with empty rewards instead of null.
    Rewards GetAllOrDefaults() const;

    std::shared_ptr<BattleGiftDetailsReward> battle;
    std::shared_ptr<BattleWinGiftDetailsReward> winBattle;
    std::shared_ptr<LineFirstGiftDetailsReward> lineFirst;
    std::shared_ptr<LineSecondGiftDetailsReward> lineSecond;
    std::shared_ptr<TankGiftDetailsReward> tank;
    std::shared_ptr<ChampionGiftDetailsReward> champion;
};

}  // namespace game::model
