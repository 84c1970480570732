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

/// Below a mask it shows where the mask's shape is not: a cover with a hole.
class CutoutImage : public VorlithImage {
public:
    static void Describe(engine::Descriptor<CutoutImage>& d) { d.Base<VorlithImage>(); }

    bool ShowsOutsideMask() const override { return true; }
};

}  // namespace framework
