#pragma once

#include "engine/canvas/Image.h"

namespace framework {

/// The image of all screens.
class VorlithImage : public engine::Image {
public:
    static void Describe(engine::Descriptor<VorlithImage>& d) { d.Base<engine::Image>(); }
};

/// An image in one colour.
class SingleColorImage : public VorlithImage {
public:
    static void Describe(engine::Descriptor<SingleColorImage>& d) { d.Base<VorlithImage>(); }
};

}  // namespace framework
