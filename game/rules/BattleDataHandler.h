#pragma once

#include "framework/core/EventsHub.h"
#include "game/model/BattleData.h"
#include "game/model/IDataUpdateListener.h"

namespace game {

namespace model {
class Battle;
}

/// Compares updates with the state tree before they are merged. Once a battle is followed, raises a
/// `BattleActionEventData` for each update that contains a followed line, or a roll together with the
/// player's data. Ignores updates that contain only other lines of that battle.
class BattleDataHandler final : public model::IDataUpdateListener {
public:
    /// Both may be null.
    BattleDataHandler(framework::ILogger* logger, framework::EventsHub* eventsHub);

    /// Selects the line or battle to follow. Each call replaces the previous selection.
    void ListenToBattle(std::int64_t battleId, std::int32_t lineIndex);
    void ListenToBattleAllLines(std::int64_t battleId);
    /// Call this before sending a roll.
    void BattleMoveSent(std::int32_t requestId) { _battleMoveRequestId = requestId; }

    void OnDataUpdate(model::Root& update, model::Root& current) override;

private:
    bool HasFollowedLine(const model::Battle& battle) const;
    void Rise(std::shared_ptr<const model::BattleData> data);

    const std::unique_ptr<framework::ILogger> _logger;
    framework::EventsHub* const _eventsHub;

    std::int32_t _battleMoveRequestId = 0;
    /// The value of `_battleMoveRequestId` at the last reported change to the followed line that involved the
    /// player. If the two are equal, there has been no new roll since.
    std::int32_t _prevBattleMoveRequestId = 0;
    /// 0 until a battle is followed for the first time.
    std::int64_t _battleId = 0;
    /// Missing if all lines are followed.
    std::optional<std::int32_t> _lineIndex;
};

}  // namespace game
