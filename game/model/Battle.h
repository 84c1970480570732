#pragma once

#include "framework/databinding/Array.h"
#include "game/model/BattleActionsBase.h"

namespace game::model {

/// The latest critical attack. The server sends it as [attacker, opponent].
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
    /// Returns the rules for this kind of battle. The reference is valid until the battle becomes one of the
    /// other kind.
    const BattleActionsBase& Actions() const;
    /// Null if the battle is of the other kind.
    template <std::derived_from<BattleActionsBase> T>
    const T* GetActions() const {
        return dynamic_cast<const T*>(&Actions());
    }
    void SetType(framework::Text newType);
    void Clear() override;
    /// For a boss event: whether all of its fighters have arrived, and not only some with new scores.
    bool AreFightersLoaded() const { return lines && !areFightersMissing; }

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
    /// The scores of the line that has ended most recently.
    framework::Leaf<std::int64_t> scoreSum1;
    framework::Leaf<std::int64_t> scoreSum2;
    /// When the first line or the boss event begins.
    framework::Leaf<std::int64_t> liveTimestamp;
    std::shared_ptr<BattleLines> lines;
    std::shared_ptr<CritAttack> critAttack;
    /// Only set for boss events.
    framework::Leaf<std::int64_t> endTimestamp;
    /// The key in `StaticBossEvents`, which has the boss event's name and pictures.
    framework::Leaf<std::int64_t> eventId;
    /// Grows with each update that contains the battle's start time, except for the one that created this
    /// node. Updates that only report scores don't contain it.
    std::int32_t battleUpdates = 0;
    /// Grows with each update that reports what happens in the battle, such as new scores, except for the one
    /// that created this node.
    std::int32_t activityUpdates = 0;
    /// Set when the server has sent the whole battle in response to a request with a callback. From then on,
    /// a line that is missing in `lines` has no fighters.
    bool areLinesLoaded = false;
    /// Set when an update of a known battle contains all lines. Stays set while the following updates contain
    /// at least one line.
    bool wasFullUpdate = false;
    /// True while scores of a boss event have arrived, but not yet its full list of fighters.
    bool areFightersMissing = false;
    /// Set before a reload. The next update with all lines of the battle, or with a boss event's full list of
    /// fighters, resets it and removes the fighters that it doesn't contain.
    bool areFightersOutdated = false;

protected:
    void OnUpdate() override;
    bool UpdateInternal(const framework::Bridge& other, bool keepDeleted) override;

private:
    mutable std::unique_ptr<BattleActionsBase> _actions;
    mutable bool _areActionsOfBossEvent = false;
};

}  // namespace game::model
