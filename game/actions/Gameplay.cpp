/*
 * Handles data that arrives apart from a request's status, and requests that are dropped with
 * their connection. `WithUpdate` delays a successful answer until the data has changed, and
 * `Await` registers what to call if no answer comes. On a restart or reload, `MarkRequestsAsLost`
 * sets those callbacks aside and stops the waits; `ReportLostRequests` runs them after the next
 * login.
 */
#include "game/actions/Gameplay.h"

#include <algorithm>
#include <utility>

#include "framework/core/CallAfter.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"
#include "game/actions/Game.h"

namespace game {
namespace {

struct UntilOrTimeout {
    void Begin(const engine::Clock& clock) { timeout.Begin(clock); }
    bool KeepWaiting(const engine::Clock& clock) const { return !hasArrived() && timeout.KeepWaiting(clock); }

    std::function<bool()> hasArrived;
    engine::RealSeconds timeout;
};

}  // namespace

// `_game` is declared last and so is initialized last: the groups' constructors may keep `*this`,
// but must not call methods that use `_game`.
Gameplay::Gameplay(Game& game)
    : gameActions(*this, game),
      playerActions(*this, game),
      guildActions(*this, game),
      battleActions(*this, game),
      seasonActions(*this, game),
      socialActions(*this, game),
      shopActions(*this, game),
      serverActions(*this, game),
      backgroundRequests(*this),
      _game(game) {}

void Gameplay::Initialize(framework::ILogger& logger) {
    const std::unique_ptr<framework::ILogger> own = logger.GetWrapper("ACTIONS");
    const std::initializer_list<Actions*> groups = {&gameActions,   &playerActions, &guildActions,
                                                    &battleActions, &seasonActions, &socialActions,
                                                    &shopActions,   &serverActions};
    for (Actions* const group : groups) group->Initialize(*own);
}

ResultCallback Gameplay::Await(ResultCallback onAnswer, Callback onLost) {
    const auto wait =
        std::make_shared<Callback>(onLost ? std::move(onLost) : std::bind_front(onAnswer, false));
    std::erase_if(_awaited, [](const auto& former) { return former.expired(); });
    _awaited.push_back(wait);
    // The entry is cleared before the answer, because `onAnswer` may restart the game, as in
    // `GuildActions::JoinGuild`, and the restart would then count this request as lost.
    return [wait, onAnswer = std::move(onAnswer)](bool success) {
        *wait = nullptr;
        if (onAnswer) onAnswer(success);
    };
}

ResultCallback Gameplay::WithUpdate(const std::function<std::int32_t()>& updateNumber,
                                    ResultCallback onAnswer, float seconds) {
    if (!onAnswer) return {};
    // Reads the number before the request is sent. If it was 7 and the data make it 8 before the
    // status arrives, the answer is given without a wait.
    const auto hasArrived = [updateNumber, before = updateNumber()] { return updateNumber() != before; };
    return [=, this](bool success) {
        std::erase_if(_withoutData, [](const auto& former) { return former.expired(); });
        auto* const runner = framework::FindService<framework::ICoroutineRunner>();
        if (!success || hasArrived() || !runner) return onAnswer(success);
        // The routine's callback shares ownership of the handle, so the weak pointer in
        // `_withoutData` can tell whether the routine still exists.
        const auto waiting = std::make_shared<engine::RoutineHandle>();
        *waiting = runner->Run(framework::CallAfter(UntilOrTimeout{hasArrived, engine::RealSeconds(seconds)},
                                                    [waiting, onAnswer] { onAnswer(true); }));
        _withoutData.push_back(waiting);
    };
}

const model::Root& Gameplay::Data() const {
    return _game.DataWarehouse().Data();
}

void Gameplay::MarkRequestsAsLost() {
    // Collect these before stopping the routines, which may hold the callbacks that keep the
    // entries alive. Emptying each one prevents a second report when a restart marks requests
    // twice.
    for (const auto& awaited : _awaited)
        if (const auto onLost = awaited.lock(); onLost && *onLost)
            _lost.push_back(std::exchange(*onLost, nullptr));
    auto* const runner = framework::FindService<framework::ICoroutineRunner>();
    for (const auto& waiting : std::exchange(_withoutData, {}))
        if (const auto routine = waiting.lock(); routine && runner) runner->Stop(*routine);
    backgroundRequests.StopRetries();
}

void Gameplay::ReportLostRequests() {
    // Takes the list first, because a callback may restart the game and thereby add to `_lost`. An
    // exception is logged so that the remaining callbacks still run.
    for (const Callback& onLost : std::exchange(_lost, {})) {
        try {
            onLost();
        } catch (...) {
            framework::Services::Log()->Exception(std::current_exception());
        }
    }
}

int Gameplay::RequestsInProgressCount() const {
    const auto withoutData =
        std::ranges::count_if(_withoutData, [](const auto& one) { return !one.expired(); });
    return _game.NetworkClient().WaitingForRequestsCount() + static_cast<int>(withoutData);
}

game::PlayerInventory& Gameplay::PlayerInventory() const {
    return _game.PlayerInventory();
}

game::PlayerSeasonPass& Gameplay::PlayerSeasonPass() const {
    return _game.PlayerSeasonPass();
}

game::PlayerOffers& Gameplay::PlayerOffers() const {
    return _game.PlayerOffers();
}

game::PlayerChests& Gameplay::PlayerChests() const {
    return _game.PlayerChests();
}

}  // namespace game
