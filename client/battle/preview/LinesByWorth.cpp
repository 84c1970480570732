/*
 * Sorts a battle's lines into groups by their points in a single pass, which keeps their order.
 */
#include "client/battle/preview/LinesByWorth.h"

#include "client/core/GameServices.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

LinesByWorth::LinesByWorth(const Lines& lines) {
    const auto* const setup = GameServices::Data(&game::model::Root::setup);
    for (const std::int32_t line : lines) {
        // Without the setup data, every line counts as one point and lands in `others`.
        const std::int32_t points = setup ? setup->GetLinePoints(line) : 1;
        (points == 3 ? three : points == 2 ? two : others).push_back(line);
        // A single line worth 5, for example, clears the flag for the whole group.
        if (points < 1 || points > 3) areOthersWorthOne = false;
    }
}

}  // namespace client
