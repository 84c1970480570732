#pragma once

#include <memory>
#include <vector>

#include "framework/core/ICustomService.h"
#include "game/actions/BattleActions.h"
#include "game/actions/GameActions.h"
#include "game/actions/GuildActions.h"
#include "game/actions/PlayerActions.h"
#include "game/actions/SeasonActions.h"
#include "game/actions/ServerActions.h"
#include "game/actions/ShopActions.h"
#include "game/actions/SocialActions.h"
#include "game/actions/Wishes.h"

namespace game {

class PlayerChests;
class PlayerInventory;
class PlayerOffers;
class PlayerSeasonPass;

/// Everything that the client can ask of the game server. What comes of it shows in the state tree.
class Gameplay final : public framework::ICustomService {
public:
    explicit Gameplay(Game& game);

    void Initialize(framework::ILogger& logger);

    /// The callback for a request that somebody waits for. A new connection drops all requests with their
    /// callbacks: `onLost` then comes in its place, as soon as the next login has brought the player's data,
    /// which tell whether the request was carried out. Without one, `onAnswer` hears of a failure then.
    ///
    /// `Await` belongs inside `With`, as in `With(node, Await(onAnswer, onLost))`. The other way round,
    /// neither callback is called if the connection is lost between the status and the data.
    ResultCallback Await(ResultCallback onAnswer, Callback onLost = {});
    /// The callback for a request whose answer is read in this node of the tree; actions wrap their callers'
    /// in it. The server may tell the data apart from the status: comes when both are there, or so long after
    /// the status if no data come at all. An empty one stays empty.
    template <class TNode>
    ResultCallback With(std::shared_ptr<TNode> model::Root::*node, ResultCallback onAnswer,
                        float seconds = SECONDS_FOR_DATA) {
        const auto updateNumber = [&data = Data(), node] {
            return data.*node ? (data.*node)->UpdateNumber() : 0;
        };
        return WithNews(updateNumber, std::move(onAnswer), seconds);
    }
    /// Likewise, for data that have this update number.
    ResultCallback WithNews(const std::function<std::int32_t()>& updateNumber, ResultCallback onAnswer,
                            float seconds = SECONDS_FOR_DATA);
    /// For `Game`: before it drops the requests, and when the player is logged in again.
    void LoseAnswers();
    void TellLostAnswers();

    /// Requests that wait for their answer, or for its data.
    int RequestsInProgressCount() const;

    /// For developers, who reach behind the actions.
    Game& GetGame() const { return _game; }

    /// The rules that work on what the answers bring.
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
    Wishes wishes;

private:
    static constexpr float SECONDS_FOR_DATA = 1;

    const model::Root& Data() const;

    Game& _game;
    /// Each lives as long as its request's callback, and is emptied by the answer.
    std::vector<std::weak_ptr<Callback>> _awaited;
    std::vector<Callback> _lost;
    /// Each waits for the data of an answer whose status has come, and lives as long.
    std::vector<std::weak_ptr<engine::RoutineHandle>> _withoutData;
};

}  // namespace game
