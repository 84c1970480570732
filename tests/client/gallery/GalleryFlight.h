#pragma once

#include "engine/data/Template.h"
#include "tests/client/gallery/GalleryCounter.h"

namespace client {

/// Throws pieces out of a node and lets them fly to a counter, which counts each one as it arrives.
class GalleryFlight : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryFlight>& d);

    void Play();

private:
    void Launch(int index);
    void Arrive(engine::Node& piece);

    engine::TemplatePtr _piece;
    int _count = 8;
    engine::Ref<engine::Node> _from;
    /// The counter's icon, where the pieces arrive.
    engine::Ref<engine::Node> _to;
    engine::Ref<GalleryCounter> _counter;
};

}  // namespace client
