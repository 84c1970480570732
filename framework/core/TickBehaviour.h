/*
 * Calls a stored function on each Update of the component, and does nothing until Setup has
 * supplied one.
 */
#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace framework {

class TickBehaviour final : public engine::Component {
public:
    void Setup(std::function<void()> action) { _action = std::move(action); }

private:
    void Update() override {
        if (_action) _action();
    }

    std::function<void()> _action;
};

}  // namespace framework
