#pragma once

#include "engine/data/Descriptor.h"

namespace framework {

/// Hides its object some time after it was shown.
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
