#pragma once

#include <functional>
#include <random>
#include <vector>

#include "client/hud/CurrencyAnimationSettings.h"
#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "engine/motion/tween/Sequence.h"

namespace client {

/// Flies icons to its own position, which is that of a counter's icon.
class CurrencyAnimator final : public engine::Component {
public:
    static void Describe(engine::Descriptor<CurrencyAnimator>& d);

    /// `startScreenPosition` is in pixels. `onCollectStarted` is called when the first icon arrives, with the
    /// seconds until the last one does. If there is nothing to fly, returns false and makes no call. Removes
    /// the icons of an earlier call that are still flying, and drops its callback.
    bool Animate(engine::Vec2 startScreenPosition, std::function<void(float duration)> onCollectStarted,
                 std::int64_t amount);

private:
    /// Returns the number of icons for an amount.
    std::int64_t FixAmount(std::int64_t amount) const;
    void CreateElement(engine::Vec3 start, float delay, std::function<void()> onArrived);
    /// Returns the middle of the flight path, moved to the side at random.
    engine::Vec3 Bend(engine::Vec3 from);
    float Random(float min, float max);

    std::shared_ptr<const CurrencyAnimationSettings> _settings;
    /// Raised for each icon that arrives.
    engine::Event<> _onArrived;

    engine::Sequence _sequence;
    std::vector<engine::Ref<engine::Node>> _allCreated;
    std::minstd_rand _random{std::random_device{}()};
};

}  // namespace client
