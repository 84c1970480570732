#include "game/actions/Gameplay.h"

#include "game/actions/Game.h"

namespace game {

Gameplay::Gameplay(Game& game)
    : gameActions(*this, game),
      playerActions(*this, game),
      guildActions(*this, game),
      battleActions(*this, game),
      seasonActions(*this, game),
      socialActions(*this, game),
      shopActions(*this, game),
      serverActions(*this, game),
      _game(game) {}

void Gameplay::Initialize(framework::ILogger& logger) {
    const std::unique_ptr<framework::ILogger> own = logger.GetWrapper("ACTIONS");
    const std::initializer_list<Actions*> groups = {&gameActions,   &playerActions, &guildActions,
                                                    &battleActions, &seasonActions, &socialActions,
                                                    &shopActions,   &serverActions};
    for (Actions* const group : groups) group->Initialize(*own);
}

int Gameplay::RequestsInProgressCount() const {
    return _game.NetworkClient().WaitingForRequestsCount();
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
