#pragma once

#include "engine/canvas/Label.h"

namespace client {

/// One, two, three dots and again, in real time: something is going on.
class DotDotDot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DotDotDot>& d);

private:
    void Awake() override { ShowNext(); }
    void Update() override;
    void ShowNext();

    engine::Ref<engine::Label> _text;
    float _delaySec = 0.5f;
    float _counter = 0;
    int _dots = 0;
};

}  // namespace client
