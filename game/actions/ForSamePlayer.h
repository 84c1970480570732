#pragma once

#include "game/actions/Actions.h"
#include "game/model/Player.h"

namespace game {

/// For what is sent again after its answer got lost: it isn't for somebody else who plays by then.
inline Callback ForSamePlayer(const model::Root& data, Callback action) {
    const auto playerId = [&data] { return data.player ? framework::ValueOf(data.player->id) : 0; };
    return [playerId, former = playerId(), action = std::move(action)] {
        if (playerId() == former) action();
    };
}

}  // namespace game
