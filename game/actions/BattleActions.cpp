/*
 * Sends the requests for battles and dice rolls, and matches rolls with their results. `Roll` and
 * `TrainingRollDices` check locally whether a roll is possible; then `SendMove` takes the energy,
 * records the roll in `_rolls` and sends it. The server's answer and the result may come in either
 * order: `OnDataUpdated` gives a result to the oldest roll that still waits, and whichever path is
 * first calls the callback through `Finish`. `WithBattle` marks what has been loaded before it
 * passes on the answer to a battle request.
 */
#include "game/actions/BattleActions.h"

#include <algorithm>
#include <utility>

#include "framework/core/IDispatcher.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/actions/Game.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"
#include "game/model/Shop.h"
#include "game/network/Requests.h"

namespace game {

using framework::ValueOf;

namespace {

/// How long to wait for a roll's result after the server has accepted the roll: the result may arrive
/// separately.
constexpr float SECONDS_FOR_RESULT = 5;

}  // namespace

void BattleActions::GetBattle(std::int64_t battleId, bool addObserver, ResultCallback onFinish) {
    auto& observed = _game.LocalData().observedBattles;
    // Records the battle once, however often it is requested. `DeleteBattleObserver` sends its
    // request only if it finds this entry.
    if (addObserver && std::ranges::find(observed, battleId) == observed.end()) observed.push_back(battleId);
    SendOrPostpone(Requests::BattleGetBattleMessage(battleId, addObserver),
                   WithBattle(battleId, std::move(onFinish)));
}

void BattleActions::DeleteBattleObserver(std::int64_t battleId) {
    if (std::erase(_game.LocalData().observedBattles, battleId) > 0)
        Send(Requests::DeleteBattleObserverMessage(battleId));
}

void BattleActions::GetLineState(std::int64_t battleId, std::int32_t lineNo, ResultCallback onFinish) {
    Send(Requests::BattleGetLineMessage(battleId, lineNo),
         _gameplay.With(&model::Root::battleLog, std::move(onFinish)));
}

void BattleActions::GetBattlesList() {
    const auto request = std::make_shared<const int>();
    _battlesListRequest = request;
    // After a failure, this still creates the log and raises its event, but it keeps the local
    // battles and doesn't mark them as loaded.
    const auto finish = [this, request](bool success) {
        model::Root& data = Data();
        if (!data.battleLog) data.battleLog = std::make_shared<model::BattleLog>();
        if (success) {
            data.battleLog->areGuildBattlesLoaded = true;
            data.battleLog->DropUnmentionedBattles(_game.MyGuildId());
        }
        model::RaiseEvent(data.battleLog);
    };
    const auto updates = [&data = Data()] { return data.battleLog ? data.battleLog->listUpdates : 0; };
    Send(Requests::BattleGetBattlesInfoMessage(), _gameplay.WithUpdate(updates, _gameplay.Await(finish)));
}

bool BattleActions::BattleRollDices(const BattleRoll& roll) {
    return Roll(Requests::BattleMoveMessage, roll);
}

bool BattleActions::BossEventRollDices(const BattleRoll& roll) {
    return Roll(Requests::BossEventMoveMessage, roll);
}

ResultCallback BattleActions::WithBattle(std::int64_t battleId, ResultCallback onFinish) const {
    if (!onFinish) return {};
    const auto find = [&data = Data(), battleId] {
        return data.battleLog ? data.battleLog->GetBattle(battleId) : nullptr;
    };
    const auto updates = [find] {
        const auto battle = find();
        // Some updates only report what happens in a battle. The battle itself counts as loaded when the
        // server has sent its start time and, for a boss event, also the list of all its fighters.
        const bool isLoaded =
            battle && battle->liveTimestamp && (!battle->IsBossEvent() || battle->AreFightersLoaded());
        // Adding 1 tells a loaded battle without updates from one that isn't loaded: the former
        // gives 1, the latter 0.
        return isLoaded ? battle->battleUpdates + 1 : 0;
    };
    // `before` is read now, before the request is sent, so that `finish` can tell whether battle
    // data has arrived since.
    const auto finish = [&data = Data(), find, updates, before = updates(),
                         onFinish = std::move(onFinish)](bool success) {
        const auto battle = success ? find() : nullptr;
        if (battle && updates() != before) battle->areLinesLoaded = true;
        if (battle && battle->IsBossEvent() && !battle->AreFightersLoaded()) {
            // The server may omit the fighters if there are none besides those already reported.
            if (!battle->lines) battle->lines = std::make_shared<model::BattleLines>();
            battle->areFightersMissing = false;
            model::RaiseEvent(data.battleLog);
        }
        onFinish(success);
    };
    return _gameplay.WithUpdate(updates, finish);
}

// If a check fails, nothing is sent and `onFinish` isn't called. The player is checked first
// because `HasEnergy` dereferences it. With `onOffer`, the roll is sent even without enough
// energy, and none is taken locally.
template <class RequestType>
bool BattleActions::Roll(const RequestType& request, const BattleRoll& roll) {
    if (!Data().player) return false;
    if (!roll.onOffer && !HasEnergy(roll.multiplier)) return false;
    if (!IsLineOpen(roll.battleId, roll.line)) return false;
    SendMove(request(roll.multiplier, roll.line, roll.battleId, roll.forcedMove, roll.isAuto),
             roll.onOffer ? 0 : roll.multiplier, roll.onFinish, roll.onOffer);
    return true;
}

bool BattleActions::TrainingRollDices(std::int32_t multiplier, std::int64_t battleNo, std::int32_t stepNo,
                                      ResultCallback onFinish) {
    if (!Data().player || !HasEnergy(multiplier)) return false;
    SendMove(Requests::TrainingMoveMessage(multiplier, battleNo, stepNo), multiplier, std::move(onFinish));
    return true;
}

bool BattleActions::HasEnergy(std::int32_t multiplier) const {
    const auto& energy = Data().player->energy;
    if (ValueOf(energy) >= multiplier) return true;
    LogWarning("cannot roll, not enough energy",
               {"current: " + (energy ? std::to_string(energy->Value()) : ""),
                "required: " + std::to_string(multiplier)});
    return false;
}

bool BattleActions::IsLineOpen(std::int64_t battleId, std::int32_t line) const {
    const model::Root& data = Data();
    const auto battle = data.battleLog ? data.battleLog->GetBattle(battleId) : nullptr;
    if (!battle) {
        LogWarning("missing battle", {"battle id: " + std::to_string(battleId)});
        return false;
    }
    const std::int64_t now = data.GetServerTime();
    const std::int64_t end = battle->Actions().GetLineTimestamps(line).end;
    // The end itself is too late: if the line ends at 1000, a roll at 999 passes and one at 1000
    // doesn't.
    if (now < end) return true;
    LogWarning("cannot execute battle move, line finished",
               {"current timestamp: " + std::to_string(now), "line end timestamp: " + std::to_string(end)});
    return false;
}

// Takes the energy at once and returns a function that gives it back. With 10 energy, a roll for 3
// leaves 7, and giving it back restores 10. If the energy has been updated in between, the new
// value stands, since adding 3 could count them twice. The player must exist.
Callback BattleActions::TakeEnergy(std::int32_t amount) {
    const auto player = Data().player;
    const auto energy = player->energy;
    const auto change = [player, energy](std::int32_t difference) {
        if (energy) energy->Update(energy->Value() + difference);
        model::RaiseEvent(player);
    };
    change(-amount);
    // The update number is read after the deduction, so that the deduction itself isn't taken for
    // a later update.
    return [energy, change, amount, update = energy ? energy->UpdateNumber() : 0] {
        const bool isUnconfirmed = energy && energy->UpdateNumber() == update;
        if (isUnconfirmed) change(amount);
    };
}

void BattleActions::SendMove(NetworkMessage message, std::int32_t energy, ResultCallback onFinish,
                             const Callback& onOffer) {
    const Callback giveBack = energy > 0 ? TakeEnergy(energy) : Callback();
    _game.BattleDataHandler().BattleMoveSent(message.Id());
    // Otherwise, a roll without a result would get that of the next one.
    std::erase_if(_rolls, [](const auto& former) { return former.expired() || former.lock()->isAnswered; });
    // The callbacks below own the roll, while `_rolls` only observes it: if the request is dropped
    // with its callbacks, the entry expires and is removed later.
    const auto roll = std::make_shared<SentRoll>();
    roll->onFinish = std::move(onFinish);
    _rolls.push_back(roll);
    Data().afterUpdateEvent.Subscribe<&BattleActions::OnDataUpdated>(this);
    // A roll succeeds only if its result arrives: without it, the dice would never land.
    const auto hasResult = [roll] { return roll->canBeShown ? 1 : 0; };
    // An empty `canBeShown` means that no result has come, whereas false is a result too. Without
    // a result, an accepted roll with an offer calls only `onOffer`, not `onFinish`, and a refused
    // roll gets its energy back and fails. With a result, its value decides.
    const auto finish = [=](bool isAgreed) {
        // Without enough energy, the roll only has a result if the server has already refilled the energy.
        if (!roll->canBeShown && isAgreed && onOffer) return onOffer();
        // The energy for a roll that the server has accepted isn't given back, even if the result is missing.
        if (!roll->canBeShown && !isAgreed) Call(giveBack);
        Finish(*roll);
    };
    const ResultCallback wait = onOffer ? _gameplay.With(&model::Root::shopPromotions, finish)
                                        : _gameplay.WithUpdate(hasResult, finish, SECONDS_FOR_RESULT);
    Send(std::move(message), [roll, wait](bool isAgreed) {
        // Set this before waiting: the result may still be missing when the next `SendMove` looks
        // for answered rolls.
        roll->isAnswered = true;
        wait(isAgreed);
    });
}

// Can run twice for a roll, from `OnDataUpdated` and from `finish` in `SendMove`. The first run
// empties `onFinish`, so the second calls nothing.
void BattleActions::Finish(SentRoll& roll) {
    const bool success = roll.canBeShown.value_or(false);
    // Storing false for a missing result makes `OnDataUpdated` remove the roll, so that it can't
    // take a result that arrives later.
    roll.canBeShown = success;
    Call(std::exchange(roll.onFinish, nullptr), success);
}

void BattleActions::OnDataUpdated() {
    // Results are assigned by order alone: if A and B are waiting, the first result goes to A. The
    // next update removes A here, because it now has a value, and the next result goes to B.
    std::erase_if(_rolls, [](const auto& former) { return former.expired() || former.lock()->canBeShown; });
    if (_rolls.empty() || !Data().IsInLatestUpdate(Data().battleMove)) return;
    // Held weakly, so the queued function does nothing if the roll has been released by then.
    const std::weak_ptr<SentRoll> first = _rolls.front();
    first.lock()->canBeShown = Data().battleMove->CanBeShown();
    const auto finish = [first] {
        if (const auto roll = first.lock()) Finish(*roll);
    };
    // Run this after all updates of this frame have been merged, but before the events for the changed nodes.
    framework::Services::Core()->Dispatcher().TryExecuteOnMainThreadAsync(finish);
}

void BattleActions::ListenToBattle(std::int64_t battleId, std::int32_t lineIndex) {
    _game.BattleDataHandler().ListenToBattle(battleId, lineIndex);
}

void BattleActions::ListenToBattleAllLines(std::int64_t battleId) {
    _game.BattleDataHandler().ListenToBattleAllLines(battleId);
}

void BattleActions::ClaimSkirmishEnergy(ResultCallback onFinish) {
    const auto& player = Data().player;
    // Clears the local value before the server answers. Without a player, only the request is
    // sent.
    if (player && player->energySkirmishCanBeClaimed) player->energySkirmishCanBeClaimed->Update(0);
    Send(Requests::ClaimSkirmishEnergyMessage(), _gameplay.With(&model::Root::player, std::move(onFinish)));
}

}  // namespace game
