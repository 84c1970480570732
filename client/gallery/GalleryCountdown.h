#pragma once

#include "engine/canvas/Label.h"

namespace client {

/// Shows how long something still lasts.
class GalleryCountdown : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryCountdown>& d);

protected:
    void Update() override;

private:
    engine::Ref<engine::Label> _label;
    int _seconds = 0;
    int _shown = -1;
};

}  // namespace client
