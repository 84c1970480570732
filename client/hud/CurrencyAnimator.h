#pragma once

#include <functional>
#include <random>
#include <vector>

#include "client/hud/CurrencyAnimationSettings.h"
#include "engine/core/Component.h"
#include "engine/core/Node.h"
#include "engine/motion/tween/Sequence.h"

namespace client {

/// Lets icons fly into the place where it stands, which is the picture of a counter.
class CurrencyAnimator final : public engine::Component {
public:
    static void Describe(engine::Descriptor<CurrencyAnimator>& d);

    /// From a point on the screen, in pixels. The call comes with the first icon that arrives and brings the
    /// seconds until the last one does. False, and no call, where there is nothing to fly. Icons that are
    /// still on their way from an earlier call vanish, together with that one's call.
    bool Animate(engine::Vec2 startScreenPosition, std::function<void(float duration)> onCollectStarted,
                 std::int64_t amount);

private:
    /// The number of icons.
    std::int64_t FixAmount(std::int64_t amount) const;
    void CreateElement(engine::Vec3 start, float delay, std::function<void()> onArrived);
    /// The middle of the way, somewhat aside.
    engine::Vec3 Bend(engine::Vec3 from);
    float Random(float min, float max);

    std::shared_ptr<const CurrencyAnimationSettings> _settings;
    /// With each icon.
    engine::Event<> _onArrived;

    engine::Sequence _sequence;
    std::vector<engine::Ref<engine::Node>> _allCreated;
    std::minstd_rand _random{std::random_device{}()};
};

}  // namespace client
