#pragma once

#include "engine/canvas/RawImage.h"
#include "engine/motion/animator/Animator.h"
#include "engine/stage/Camera.h"

namespace client {

/// Makes a figure run, and takes photos of it.
class GalleryHero : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryHero>& d);

    /// Makes the figure start or stop running.
    void Run();
    /// Saves a picture of the figure in its current pose, then loads the file and shows it.
    void TakePhoto();

protected:
    /// The figure stops running, because animators lose their parameters when they are deactivated.
    void OnDisable() override { _runs = false; }

private:
    engine::Pixels Draw();

    engine::Ref<engine::Animator> _figure;
    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::RawImage> _photo;
    bool _runs = false;
};

}  // namespace client
