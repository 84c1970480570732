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

/// Inside a mask, this image is visible only outside the mask's shape, so it can be a cover with a hole.
class CutoutImage : public VorlithImage {
public:
    static void Describe(engine::Descriptor<CutoutImage>& d) { d.Base<VorlithImage>(); }

    bool ShowsOutsideMask() const override { return true; }
};

}  // namespace framework
