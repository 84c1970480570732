#pragma once

#include "engine/stage/Camera.h"

/// Components that adapt a camera: what it shows to the scale of a node, and its background colour to the
/// kind of build.
namespace client {

/// Adapts how much of the world a camera shows to the scale of this component's node: more at a larger scale,
/// or less if `_inverse` is set.
class CameraScaler final : public engine::Component {
public:
    static void Describe(engine::Descriptor<CameraScaler>& d);

private:
    void Awake() override;

    /// Half the height that the camera shows at scale 1. If 0, the camera isn't changed.
    float _size = 0;
    engine::Ref<engine::Camera> _camera;
    bool _inverse = false;
};

/// Sets a camera's background colour, which differs between builds for developers and for players.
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
