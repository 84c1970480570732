#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Starts what observes the game and its players, once in each run. There is nothing of that kind yet.
class AnalyticsInitializer final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AnalyticsInitializer>&) {}

    /// Calls when all has started; at once when it has before.
    void Initialize(const std::function<void()>& onFinishedOnce) { onFinishedOnce(); }
};

}  // namespace client
