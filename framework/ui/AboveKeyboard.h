#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace framework {

/// A page that moves up while the on-screen keyboard would cover the field on it that is being edited.
class AboveKeyboard : public engine::Component {
public:
    static void Describe(engine::Descriptor<AboveKeyboard>&) {}

private:
    void LateUpdate() override;
    float WantedLift() const;

    float _lift = 0;
};

}  // namespace framework
