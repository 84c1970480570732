#pragma once

#include <functional>

#include "engine/data/Descriptor.h"

namespace client {

/// Calls a function each time its node is activated, or `_framesDelay` frames later.
class ExecuteOnEnable final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ExecuteOnEnable>& d);

    /// Replaces the previous function. An empty one ends the calls.
    void Setup(std::function<void()> action) { _action = std::move(action); }

private:
    void OnEnable() override;
    void Execute();

    int _framesDelay = 0;
    std::function<void()> _action;
};

}  // namespace client
