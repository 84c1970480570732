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

/// A critical attack for its panel to stage.
struct CritAttackConfig {
    std::shared_ptr<const game::model::CritResult> critResult;
    bool wasLevelUp = false;
    std::optional<std::int64_t> battleId;
    std::optional<std::int32_t> lineNo;
    /// When the player has collected.
    std::function<void()> onClose;
    /// What it has brought, until the player collects it there.
    HeldValues held;
};

}  // namespace client
