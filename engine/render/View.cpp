#include "engine/render/View.h"

#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "engine/render/Display.h"

namespace engine {
namespace {

constexpr Vec2 REFERENCE_SIZE{640, 1136};

}  // namespace

View View::Main() {
    return Fitted(Engine::Current().Get<Display>().ScreenSize());
}

View View::Fitted(Vec2 pixels) {
    const float scale = std::min(pixels.x / REFERENCE_SIZE.x, pixels.y / REFERENCE_SIZE.y);
    return {{{scale, 0}, {0, scale}, pixels * 0.5f}};
}

std::optional<Vec2> View::ToLocal(const Transform& object, Vec2 screenPoint) const {
    const Matrix toScreenFromObject = toScreen * object.ToWorld();
    if (toScreenFromObject.Determinant() == 0) return {};
    return toScreenFromObject.Inverse().Point(screenPoint);
}

bool View::Contains(const Transform& object, Vec2 screenPoint) const {
    const std::optional<Vec2> point = ToLocal(object, screenPoint);
    return point && object.Rect().Contains(*point);
}

}  // namespace engine
