#pragma once

#include "framework/core/EventsHub.h"
#include "game/model/BattleData.h"
#include "game/model/IDataUpdateListener.h"

namespace game {

namespace model {
class Battle;
}

/// Tells the battle screens, by `BattleActionEventData`, what each reply changes in the one battle that they
/// follow, and what the player's own roll came to.
class BattleDataHandler final : public model::IDataUpdateListener {
public:
    /// Both may be null.
    BattleDataHandler(framework::ILogger* logger, framework::EventsHub* eventsHub);

    /// Each call replaces what was followed before.
    void ListenToBattle(std::int64_t battleId, std::int32_t lineIndex);
    void ListenToBattleAllLines(std::int64_t battleId);
    /// To be called before each roll goes out.
    void BattleMoveSent(std::int32_t requestId) { _battleMoveRequestId = requestId; }

    void OnDataUpdate(model::Root& update, model::Root& current) override;

private:
    bool HasFollowedLine(const model::Battle& battle) const;
    void Rise(std::shared_ptr<const model::BattleData> data);

    const std::unique_ptr<framework::ILogger> _logger;
    framework::EventsHub* const _eventsHub;

    std::int32_t _battleMoveRequestId = 0;
    /// The latest roll when a change that the player had a part in was last told.
    std::int32_t _prevBattleMoveRequestId = 0;
    /// 0 while nothing is followed.
    std::int64_t _battleId = 0;
    /// Missing for all lines.
    std::optional<std::int32_t> _lineIndex;
};

}  // namespace game
