/*
 * Sets up a camera in `Awake`: one component derives the orthographic size from its node's scale,
 * the other picks the background colour by the kind of build.
 */
#include "client/visual/CameraSettings.h"

#include "engine/core/Node.h"
#include "framework/core/DeviceInfo.h"

namespace client {

void CameraScaler::Describe(engine::Descriptor<CameraScaler>& d) {
    d.Fields<&CameraScaler::_size, &CameraScaler::_camera, &CameraScaler::_inverse>();
}

void CameraScaler::Awake() {
    if (_size <= 0 || !_camera) return;
    const float scale = Owner().WorldScale().x;
    // At a size of 5 and a scale of 1.2, the result is 6, or 5 * 0.8 = 4 if inverted. Later
    // changes of the scale aren't followed.
    _camera->SetOrthographicSize(_size * (_inverse ? 2 - scale : scale));
}

void CameraClearColorChanger::Describe(engine::Descriptor<CameraClearColorChanger>& d) {
    d.Fields<&CameraClearColorChanger::_camera, &CameraClearColorChanger::_devColor,
             &CameraClearColorChanger::_prodColor>();
}

void CameraClearColorChanger::Setup(const engine::Color& color) {
    if (_camera) _camera->SetClearColor(color);
}

void CameraClearColorChanger::Awake() {
    Setup(framework::DeviceInfo::IsProdBuild ? _prodColor : _devColor);
}

}  // namespace client
