#pragma once

#include <deque>
#include <memory>
#include <optional>

#include "framework/core/WeakTarget.h"
#include "game/actions/Actions.h"
#include "game/model/BattleMove.h"

namespace game {

/// A single roll of the dice in a battle or a boss event.
struct BattleRoll {
    /// Also the energy that the roll costs.
    std::int32_t multiplier = 1;
    std::int32_t line = 0;
    std::int64_t battleId = 0;
    /// Whether the dice are rolled by auto mode.
    bool isAuto = false;
    /// The result that a developer wants; `None` for a normal roll.
    model::RollSlotType forcedMove = model::RollSlotType::None;
    ResultCallback onFinish = {};
    /// Set this to send the roll although the player has too little energy, because the server may respond
    /// with an offer to buy some. Called instead of `onFinish` if the server accepts the roll without a
    /// result.
    Callback onOffer = {};
};

/// Requests battles and rolls the dice in them. The energy for a roll is deducted at once; the server then
/// sends the actual amount.
class BattleActions final : public Actions, public framework::WeakTarget {
public:
    using Actions::Actions;

    /// `addObserver` is for battles between other guilds: the server then sends their updates until
    /// `DeleteBattleObserver`.
    void GetBattle(std::int64_t battleId, bool addObserver, ResultCallback onFinish = {});
    void DeleteBattleObserver(std::int64_t battleId);
    void GetLineState(std::int64_t battleId, std::int32_t lineNo, ResultCallback onFinish = {});
    void GetBattlesList();
    bool IsGettingBattlesList() const { return !_battlesListRequest.expired(); }

    /// These return whether the roll was sent. If it wasn't, `onFinish` isn't called.
    bool BattleRollDices(const BattleRoll& roll);
    bool BossEventRollDices(const BattleRoll& roll);
    bool TrainingRollDices(std::int32_t multiplier, std::int64_t battleNo, std::int32_t stepNo,
                           ResultCallback onFinish);

    /// Selects the line or battle whose changes raise `BattleActionEventData`.
    void ListenToBattle(std::int64_t battleId, std::int32_t lineIndex);
    void ListenToBattleAllLines(std::int64_t battleId);

    void ClaimSkirmishEnergy(ResultCallback onFinish);

private:
    struct SentRoll {
        ResultCallback onFinish;
        /// Empty until the roll has a result or has failed.
        std::optional<bool> canBeShown;
        /// Whether the server has responded to the request. The result may arrive a moment later.
        bool isAnswered = false;
    };

    /// Like `Gameplay::With`, for a request whose result is read from this battle.
    ResultCallback WithBattle(std::int64_t battleId, ResultCallback onFinish) const;
    template <class RequestType>
    bool Roll(const RequestType& request, const BattleRoll& roll);
    bool HasEnergy(std::int32_t multiplier) const;
    bool IsLineOpen(std::int64_t battleId, std::int32_t line) const;
    /// Deducts energy from the player. Returns a function that gives it back, unless the server has sent the
    /// actual amount in the meantime.
    Callback TakeEnergy(std::int32_t amount);
    void SendMove(NetworkMessage message, std::int32_t energy, ResultCallback onFinish,
                  const Callback& onOffer = {});
    /// Calls the roll's callback. A roll without a result has failed.
    static void Finish(SentRoll& roll);
    /// Assigns an arriving result to the oldest roll without one. The result finishes the roll, even if the
    /// response to the roll's request arrives later or gets lost.
    void OnDataUpdated();

    /// Expires when the latest request for the list of battles is over.
    std::weak_ptr<const void> _battlesListRequest;
    /// The rolls that may still get a result, oldest first. The next update and the next roll remove others.
    std::deque<std::weak_ptr<SentRoll>> _rolls;
};

}  // namespace game
