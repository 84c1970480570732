#pragma once

#include "engine/canvas/RawImage.h"
#include "engine/motion/animator/Animator.h"
#include "engine/stage/Camera.h"

namespace client {

/// Makes a figure run, and takes photos of it.
class GalleryHero : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryHero>& d);

    /// Starts or stops running.
    void Run();
    /// Saves a picture of the figure in its current pose, then loads the file and shows it.
    void TakePhoto();

protected:
    /// Animators lose their parameters while they are inactive, so the figure stops running.
    void OnDisable() override { _runs = false; }

private:
    engine::Pixels Draw();

    engine::Ref<engine::Animator> _figure;
    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::RawImage> _photo;
    bool _runs = false;
};

}  // namespace client
