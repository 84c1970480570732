#pragma once

#include "engine/data/Descriptor.h"

namespace framework {

/// Deactivates its node some time after it was activated.
class CloseWithDelay : public engine::Component {
public:
    static void Describe(engine::Descriptor<CloseWithDelay>& d);

private:
    void OnEnable() override { _timer = 0; }
    void Update() override;

    float _delaySeconds = 0;
    bool _useUnscaledTime = false;
    float _timer = 0;
};

}  // namespace framework
