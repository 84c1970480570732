#pragma once

#include "engine/canvas/RawImage.h"
#include "engine/motion/animator/Animator.h"
#include "engine/stage/Camera.h"

namespace client {

/// Lets a figure run and takes photos of it.
class GalleryHero : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryHero>& d);

    /// Begins to run, or stops.
    void Run();
    /// Saves a picture of the figure as it stands, and shows what the file holds.
    void TakePhoto();

protected:
    /// Animators forget while they are away.
    void OnDisable() override { _runs = false; }

private:
    engine::Pixels Draw();

    engine::Ref<engine::Animator> _figure;
    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::RawImage> _photo;
    bool _runs = false;
};

}  // namespace client
