#pragma once

#include "engine/stage/Camera.h"

/// What cameras take over from the scene and the build.
namespace client {

/// Lets a camera see more of the world where its user interface is larger, or less of it.
class CameraScaler final : public engine::Component {
public:
    static void Describe(engine::Descriptor<CameraScaler>& d);

private:
    void Awake() override;

    /// Half the height that it sees at scale 1. Nothing changes at 0.
    float _size = 0;
    engine::Ref<engine::Camera> _camera;
    bool _inverse = false;
};

/// Developers tell their build from the players' by the colour behind everything.
class CameraClearColorChanger final : public engine::Component {
public:
    static void Describe(engine::Descriptor<CameraClearColorChanger>& d);

    void Setup(const engine::Color& color);

private:
    void Awake() override;

    engine::Ref<engine::Camera> _camera;
    engine::Color _devColor;
    engine::Color _prodColor;
};

}  // namespace client
