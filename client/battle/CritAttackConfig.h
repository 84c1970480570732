#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "client/core/HeldValues.h"

namespace game::model {
class CritResult;
}

namespace client {

/// Configuration of the panels that show a critical attack.
struct CritAttackConfig {
    std::shared_ptr<const game::model::CritResult> critResult;
    bool wasLevelUp = false;
    std::optional<std::int64_t> battleId;
    std::optional<std::int32_t> lineNo;
    /// Called when the player has collected the rewards and, if there is a new level, closed its popup.
    std::function<void()> onClose;
    /// The roll's values that are still held back. The panel releases the experience, the level and the
    /// attack points, at the latest when it closes.
    HeldValues held;
};

}  // namespace client
