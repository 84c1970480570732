#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

namespace game::model {
class CritResult;
}

namespace client {

/// A critical attack for its panel to stage. The experience, level and score that it brought are held back
/// until the player collects them there.
struct CritAttackConfig {
    std::shared_ptr<const game::model::CritResult> critResult;
    bool wasLevelUp = false;
    std::int32_t updateNumber = 0;
    std::optional<std::int64_t> battleId;
    std::optional<std::int32_t> lineNo;
    /// When the player has collected.
    std::function<void()> onClose;
};

}  // namespace client
