#pragma once

#include "engine/canvas/Label.h"

namespace client {

/// An animated "..." for something in progress. Ignores the game's time scale.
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
