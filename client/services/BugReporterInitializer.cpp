/*
 * Supplies bug reports with the player's id and the address they go to.
 */
#include "client/services/BugReporterInitializer.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

framework::OrderedMap<std::string, std::string> BugReporterInitializer::GetBugData() const {
    using game::model::Player;
    const auto id = MyId();
    // An id of 0 means that no player is known yet, so the report carries no id at all.
    if (id == 0) return {};
    return {{"player_id", std::to_string(id)}};
}

std::string BugReporterInitializer::ServerUrl() const {
    const auto* const game = GameServices::Gameplay();
    // The path is appended without a separator, so the server's URL has to end with a slash.
    return (game ? game->serverActions.GetServerUrl().value_or("") : "") + "unity/createjira/";
}

}  // namespace client
