#pragma once

#include <memory>
#include <vector>

#include "framework/core/ICustomService.h"
#include "game/actions/BackgroundRequests.h"
#include "game/actions/BattleActions.h"
#include "game/actions/GameActions.h"
#include "game/actions/GuildActions.h"
#include "game/actions/PlayerActions.h"
#include "game/actions/SeasonActions.h"
#include "game/actions/ServerActions.h"
#include "game/actions/ShopActions.h"
#include "game/actions/SocialActions.h"

namespace game {

class PlayerChests;
class PlayerInventory;
class PlayerOffers;
class PlayerSeasonPass;

/// The requests that the game makes to its server, as functions in groups. The results appear in the state
/// tree.
class Gameplay final : public framework::ICustomService {
public:
    explicit Gameplay(Game& game);

    void Initialize(framework::ILogger& logger);

    /// Returns the callback for a request whose result matters to the caller. When the game restarts or
    /// reloads, it drops all requests with their callbacks. `onLost` is then called instead, after the next
    /// login: by then, the player's data usually shows whether the request was carried out. Without `onLost`,
    /// `onAnswer` is called with false.
    ///
    /// Put `Await` inside `With`, as in `With(node, Await(onAnswer, onLost))`. The other way round, neither
    /// callback is called if the connection is lost after the status has arrived but before the data.
    ResultCallback Await(ResultCallback onAnswer, Callback onLost = {});
    /// Returns the callback for a request whose result is read from this node of the state tree; actions wrap
    /// their callers' callbacks in it. The server may send the data separately from the status, which is the
    /// response that accepts or refuses the request: after a success, `onAnswer` is called when both have
    /// arrived, or `seconds` after the status if no data arrives. An empty `onAnswer` stays empty.
    template <class TNode>
    ResultCallback With(std::shared_ptr<TNode> model::Root::*node, ResultCallback onAnswer,
                        float seconds = SECONDS_FOR_DATA) {
        const auto updateNumber = [&data = Data(), node] {
            return data.*node ? (data.*node)->UpdateNumber() : 0;
        };
        return WithUpdate(updateNumber, std::move(onAnswer), seconds);
    }
    /// Like `With`, for any data: it has arrived when `updateNumber` returns a different number than before.
    ResultCallback WithUpdate(const std::function<std::int32_t()>& updateNumber, ResultCallback onAnswer,
                              float seconds = SECONDS_FOR_DATA);
    /// Call this before dropping the pending requests. Keeps their `onLost` callbacks for
    /// `ReportLostRequests`.
    void MarkRequestsAsLost();
    /// Call this after the next login. Calls the `onLost` callbacks of the dropped requests.
    void ReportLostRequests();

    /// The number of requests that have been sent and still wait for their response or its data.
    int RequestsInProgressCount() const;

    /// For developer commands, which need more than the actions.
    Game& GetGame() const { return _game; }

    /// Rules that use the state tree and the player's settings.
    game::PlayerInventory& PlayerInventory() const;
    game::PlayerSeasonPass& PlayerSeasonPass() const;
    game::PlayerOffers& PlayerOffers() const;
    game::PlayerChests& PlayerChests() const;

    GameActions gameActions;
    PlayerActions playerActions;
    GuildActions guildActions;
    BattleActions battleActions;
    SeasonActions seasonActions;
    SocialActions socialActions;
    ShopActions shopActions;
    ServerActions serverActions;
    BackgroundRequests backgroundRequests;

private:
    static constexpr float SECONDS_FOR_DATA = 1;

    const model::Root& Data() const;

    Game& _game;
    /// The `onLost` callbacks of pending requests. Each lives as long as its request's callback, and is
    /// cleared when that is called.
    std::vector<std::weak_ptr<Callback>> _awaited;
    std::vector<Callback> _lost;
    /// Routines that wait for a request's data after its status has arrived. Each handle lives as long as its
    /// routine.
    std::vector<std::weak_ptr<engine::RoutineHandle>> _withoutData;
};

}  // namespace game
