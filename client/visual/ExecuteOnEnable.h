#pragma once

#include <functional>

#include "engine/data/Descriptor.h"

namespace client {

/// Makes a call each time its object appears, some frames later if need be.
class ExecuteOnEnable final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ExecuteOnEnable>& d);

    /// In place of the last call; an empty one ends it.
    void Setup(std::function<void()> action) { _action = std::move(action); }

private:
    void OnEnable() override;
    void Execute();

    int _framesDelay = 0;
    std::function<void()> _action;
};

}  // namespace client
