#pragma once

#include "engine/data/Template.h"
#include "tests/client/gallery/GalleryCounter.h"

namespace client {

/// Lets pieces leap out of one place and fly into a counter, which counts each as it arrives.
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
    /// The counter's picture.
    engine::Ref<engine::Node> _to;
    engine::Ref<GalleryCounter> _counter;
};

}  // namespace client
