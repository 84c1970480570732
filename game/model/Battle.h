#pragma once

#include "framework/databinding/Array.h"
#include "game/model/BattleActionsBase.h"

namespace game::model {

/// The latest critical attack; it travels as [attacker, opponent].
class CritAttack : public framework::NodeOf<CritAttack> {
public:
    static void Describe(framework::NodeTable& table);

    std::int64_t attackerId = 0;
    std::int64_t opponentId = 0;
};

/// A battle between two guilds, or a boss event.
class Battle : public framework::NodeOf<Battle> {
public:
    static void Describe(framework::NodeTable& table);

    bool IsBossEvent() const;
    /// The rules for this kind of battle. They stay until the battle becomes one of another kind.
    const BattleActionsBase& Actions() const;
    /// Null when the battle is of another kind.
    template <std::derived_from<BattleActionsBase> T>
    const T* GetActions() const {
        return dynamic_cast<const T*>(&Actions());
    }
    void SetType(framework::Text newType);
    void Clear() override;
    /// Whether all who fight have been named, and not only some who have scored.
    bool AreFightersTold() const { return lines && !areFightersMissing; }

    /// The key in the battle log.
    std::int64_t id = 0;
    /// "event" for a boss event.
    framework::Leaf<framework::Text> type;
    framework::Leaf<std::int64_t> guild1Id;
    framework::Leaf<std::int64_t> guild2Id;
    framework::Leaf<std::int32_t> lineDurationSec;
    framework::Leaf<std::int32_t> linesCount;
    framework::Leaf<std::int32_t> totalScore1;
    framework::Leaf<std::int32_t> totalScore2;
    framework::Leaf<std::int32_t> finishedLinesCount;
    std::shared_ptr<framework::Array<std::int64_t>> heroPreviews1;
    std::shared_ptr<framework::Array<std::int64_t>> heroPreviews2;
    framework::Leaf<std::int32_t> seasonDay;
    /// Scores of the line that finished last.
    framework::Leaf<std::int64_t> scoreSum1;
    framework::Leaf<std::int64_t> scoreSum2;
    /// When the first line begins, or the boss event.
    framework::Leaf<std::int64_t> liveTimestamp;
    std::shared_ptr<BattleLines> lines;
    std::shared_ptr<CritAttack> critAttack;
    /// Only of a boss event.
    framework::Leaf<std::int64_t> endTimestamp;
    /// What the boss event is called and looks like.
    framework::Leaf<std::int64_t> eventId;
    /// Grows whenever the server tells of the battle itself, not only what happens in it.
    std::int32_t listings = 0;
    /// Likewise for what happens in it.
    std::int32_t news = 0;
    /// Once the server has told the whole battle, nobody is on the lines that it has left out.
    bool areLinesTold = false;
    /// Whether the latest update brought all lines, or only some after all had been there.
    bool wasFullUpdate = false;
    /// From the first news of a boss event on that come before its fighters, until these do.
    bool areFightersMissing = false;
    /// From a reload on, until an update names all fighters and not just those who have scored.
    bool areFightersOutdated = false;

protected:
    void OnUpdate() override;
    bool UpdateInternal(const framework::Bridge& other, bool keepDeleted) override;

private:
    mutable std::unique_ptr<BattleActionsBase> _actions;
    mutable bool _areActionsOfBossEvent = false;
};

}  // namespace game::model
