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

/// What the top bar shows of the player, and the score of who is fighting.
enum class PlayerValue { Energy, Xp, Shields, Gems, Level, Score };

/// What a screen has yet to present of an update: until it does, the counters don't give it away.
///
///     _held = HeldValues(player.UpdateNumber(), {PlayerValue::Gems, PlayerValue::Energy});
///     _held.Release({PlayerValue::Gems}, *_gemsIcon);         // flies from there to its counter
///
/// Whatever is left when the last copy goes shows by itself. A copy in a panel's configuration or an event
/// hands the values on: the panel may then be refused, covered or closed at any time. A panel lives on after
/// it has closed, so it empties its own copy in `OnDisable`.
class HeldValues {
public:
    using Values = std::initializer_list<PlayerValue>;
    /// What gifts and the like bring.
    static constexpr Values REWARDS = {PlayerValue::Energy, PlayerValue::Xp, PlayerValue::Gems};

    /// Nothing.
    HeldValues() = default;
    /// There is nothing to hold in an update of number 0. Whoever hands over gems that were paid for with
    /// gems says how many: the price shows at once.
    HeldValues(std::int32_t updateNumber, Values which, std::int64_t gems = 0);

    /// For what the latest update has brought and nobody has to wait for: it flies to its counters at once.
    static void FlyIn(Values which, engine::Vec2 from);
    /// The callback for whoever collects rewards: they fly in if the server gives them.
    static std::function<void(bool success)> FlyInIfGiven(engine::Vec2 from);

    /// What belongs together may come in several updates.
    void Add(const HeldValues& other);
    /// Those of them that are still held; with no place to start from, nothing flies.
    void Release(Values which, std::optional<engine::Vec2> from = {}) const;
    /// They fly from where the object is.
    void Release(Values which, const engine::Node& from) const;

    /// False also when all has been released.
    explicit operator bool() const;

private:
    class Hold;

    /// One for each update.
    std::vector<std::shared_ptr<Hold>> _holds;
};

}  // namespace client
