#pragma once

#include "engine/stage/Camera.h"
#include "engine/stage/WorldGraphic.h"

namespace client::RendererExtensions {

/// Whether any of it can be in the camera's picture. Nothing in front of it counts.
inline bool IsVisibleFrom(engine::WorldGraphic& renderer, const engine::Camera& camera) {
    return camera.Sees(renderer.SceneBounds());
}

}  // namespace client::RendererExtensions
