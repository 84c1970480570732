#pragma once

#include <deque>
#include <memory>
#include <optional>

#include "framework/core/WeakTarget.h"
#include "game/actions/Actions.h"
#include "game/model/BattleMove.h"

namespace game {

/// One throw of the dice in a battle or a boss event.
struct BattleRoll {
    /// Also the energy that it costs.
    std::int32_t multiplier = 1;
    std::int32_t line = 0;
    std::int64_t battleId = 0;
    /// The player lets the dice roll by themselves.
    bool isAuto = false;
    /// What developers want it to come to.
    model::RollSlotType forcedMove = model::RollSlotType::None;
    /// Paid for with an offer instead of energy.
    bool forEnergyOffer = false;
    ResultCallback onFinish = {};
};

/// Asks for battles and rolls the dice in them. A roll takes its energy at once; the server's answer then
/// brings the true amount.
class BattleActions final : public Actions, public framework::WeakTarget {
public:
    using Actions::Actions;

    /// An observer is told of all that happens in the battle, until `DeleteBattleObserver`.
    void GetBattle(std::int64_t battleId, bool addObserver, ResultCallback onFinish = {});
    void DeleteBattleObserver(std::int64_t battleId);
    void GetLineState(std::int64_t battleId, std::int32_t lineNo, ResultCallback onFinish = {});
    void GetBattlesList();
    bool IsGettingBattlesList() const { return !_battlesListRequest.expired(); }

    /// These answer whether the dice roll; a refused roll calls nothing back.
    bool BattleRollDices(const BattleRoll& roll);
    bool BossEventRollDices(const BattleRoll& roll);
    bool TrainingRollDices(std::int32_t multiplier, std::int64_t battleNo, std::int32_t stepNo,
                           ResultCallback onFinish);

    /// Chooses the battle whose changes are told as events.
    void ListenToBattle(std::int64_t battleId, std::int32_t lineIndex);
    void ListenToBattleAllLines(std::int64_t battleId);

    void ClaimSkirmishEnergy();

private:
    struct SentRoll {
        ResultCallback onFinish;
        /// Missing as long as there is no result.
        std::optional<bool> canBeShown;
    };

    /// For what reads the answer in the battle.
    ResultCallback WithBattle(std::int64_t battleId, ResultCallback onFinish) const;
    template <class RequestType>
    bool Roll(const RequestType& request, const BattleRoll& roll);
    bool HasEnergy(std::int32_t multiplier) const;
    bool IsLineOpen(std::int64_t battleId, std::int32_t line) const;
    /// Answers what gives it back, unless the server has told the true amount meanwhile.
    Callback TakeEnergy(std::int32_t amount);
    void SendMove(NetworkMessage message, std::int32_t energy, ResultCallback onFinish);
    /// By its result. Without one it has failed.
    static void Finish(SentRoll& roll);
    /// The server has agreed to a roll when its result is there, and not before. The status may come later,
    /// or get lost.
    void OnDataUpdated();

    /// Lives as long as the latest one.
    std::weak_ptr<const void> _battlesListRequest;
    /// In their order. Those with a result go with the next update.
    std::deque<std::weak_ptr<SentRoll>> _rolls;
};

}  // namespace game
