#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <vector>

#include "client/core/UpdateEvents.h"

namespace engine {
class Node;
}

namespace client {

/// The player's values in the top bar, and the player's score in a fight.
enum class PlayerValue { Energy, Xp, Shields, Gems, Level, Score };

/// Holds back what an update has added until a screen has presented it, so that the counters don't reveal it
/// first.
///
///     _held = HeldValues(player.UpdateNumber(), {PlayerValue::Gems, PlayerValue::Energy});
///     _held.Release({PlayerValue::Gems}, *_gemsIcon);         // flies from there to its counter
///
/// Values that are still held when the last copy is destroyed appear without flying to their counters. Pass a
/// copy in a panel's configuration or in an event to hand the values on. They can't get lost then, even if
/// the panel doesn't open, is covered or closes early. A closed panel continues to exist, so it has to clear
/// its own copy in `OnDisable`.
class HeldValues {
public:
    using Values = std::initializer_list<PlayerValue>;
    /// The values that fly to the top bar when the player collects rewards such as gifts.
    static constexpr Values REWARDS = {PlayerValue::Energy, PlayerValue::Xp, PlayerValue::Gems};

    /// Holds nothing.
    HeldValues() = default;
    /// Holds nothing if `updateNumber` is 0. `gems` is how many gems the screen presents. It is needed if the
    /// same update has also deducted a price in gems, which the counter then shows at once.
    HeldValues(std::int32_t updateNumber, Values which, std::int64_t gems = 0);

    /// Shows the increase from the latest update of the player's data at once: it flies from `from` to the
    /// counters. For rewards that no screen has to present first.
    static void FlyIn(Values which, engine::Vec2 from);
    /// A callback for requests that collect rewards. If the request succeeds, the rewards fly to their
    /// counters.
    static std::function<void(bool success)> FlyInIfGiven(engine::Vec2 from);

    /// Also holds the values of `other`, for rewards that arrive in several updates.
    void Add(const HeldValues& other);
    /// Shows these values, if they are still held. All but the level fly to their counters from `from`, in
    /// screen pixels. If `from` is empty, they just appear.
    void Release(Values which, std::optional<engine::Vec2> from = {}) const;
    /// Like the function above, but the values fly from the node's position.
    void Release(Values which, const engine::Node& from) const;

    /// Whether any values are still held.
    explicit operator bool() const;

private:
    class Hold;

    /// Shared by all copies of this object. The last copy releases what is still held.
    std::vector<std::shared_ptr<Hold>> _holds;
};

}  // namespace client
