#pragma once

#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// Sets a timer, as the game does for what the server says will end.
class GalleryCountdown : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryCountdown>& d);

protected:
    void Awake() override;

private:
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    int _seconds = 0;
};

}  // namespace client
