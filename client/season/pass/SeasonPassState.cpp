/*
 * Reads the player's progress in the season pass from the shared game data and fills pieces of
 * progress bars. The other queries build on `MySeasonPass`, so without a player or pass they give
 * 0 and false.
 */
#include "client/season/pass/SeasonPassState.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "engine/core/Node.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/SeasonPass.h"

namespace client {

const game::model::PlayerSeasonPassData* MySeasonPass() {
    const auto* const player = GameServices::Data(&game::model::Root::player);
    return player ? player->seasonPassData.get() : nullptr;
}

std::int32_t MySeasonPoints() {
    const auto* const pass = MySeasonPass();
    return pass ? ValueOf(pass->points) : 0;
}

bool HasPremiumPass() {
    const auto* const pass = MySeasonPass();
    return pass && pass->IsPremiumActive(GameServices::GetCurrentTimestamp());
}

void FillBar(const engine::Node& background, engine::Node& foreground, std::int32_t from, std::int32_t to,
             std::int32_t points, float share) {
    // With `from` 100, `to` 300 and 150 points, a quarter is filled. The minimum of 1 prevents a
    // division by zero if both ends are equal.
    const float fill = static_cast<float>(points - from) / static_cast<float>(std::max(1, to - from));
    foreground.SetSize(1, background.Size().y * std::clamp(fill, 0.0f, 1.0f) * share);
}

}  // namespace client
