#pragma once

#include "framework/core/ICustomService.h"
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

/// Everything that the client can ask of the game server. What comes of it shows in the state tree.
class Gameplay final : public framework::ICustomService {
public:
    explicit Gameplay(Game& game);

    void Initialize(framework::ILogger& logger);

    /// Requests that wait for their answer.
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

private:
    Game& _game;
};

}  // namespace game
