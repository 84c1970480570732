#pragma once

#include <cstdint>
#include <string>

#include "framework/core/Format.h"

namespace client {

/// The line that the battle screen opens.
struct BattlePanelConfig {
    std::int64_t battleId = 0;
    /// Counted from 0.
    std::int32_t line = -1;
    /// Whether the line opens as a popup in which the player can only watch.
    bool isPreview = false;

    std::string ToText() const {
        return framework::SafeFormat("BattlePanelConfig BattleId:{0} Line:{1} IsPreview:{2}", battleId, line,
                                     isPreview);
    }
};

}  // namespace client
