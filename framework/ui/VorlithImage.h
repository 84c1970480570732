#pragma once

#include "engine/canvas/Image.h"

namespace framework {

/// The same as `engine::Image`, which most screens use directly.
class VorlithImage : public engine::Image {
public:
    static void Describe(engine::Descriptor<VorlithImage>& d) { d.Base<engine::Image>(); }
};

class SingleColorImage : public VorlithImage {
public:
    static void Describe(engine::Descriptor<SingleColorImage>& d) { d.Base<VorlithImage>(); }
};

/// An image with a hole: the nearest `Mask` above it cuts the mask's shape out of the image.
class CutoutImage : public VorlithImage {
public:
    static void Describe(engine::Descriptor<CutoutImage>& d) { d.Base<VorlithImage>(); }

    bool ShowsOutsideMask() const override { return true; }
};

}  // namespace framework
