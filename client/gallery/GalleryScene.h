#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/data/Event.h"

namespace client {

/// Something that moves within its node's rectangle, and how to set it off to take pictures of it.
class GalleryScene : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryScene>& d);

    const std::string& Name() const { return _name; }
    float Seconds() const { return _seconds; }
    void Play() { _play.Raise(); }

private:
    std::string _name;
    float _seconds = 1;
    engine::Event<> _play;
};

}  // namespace client
