#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace framework {

/// Moves a page up while the on-screen keyboard would otherwise cover the field that is being edited on it.
class AboveKeyboard : public engine::Component {
public:
    static void Describe(engine::Descriptor<AboveKeyboard>&) {}

private:
    void LateUpdate() override;
    float WantedLift() const;

    float _lift = 0;
};

}  // namespace framework
