#pragma once

#include <array>

#include "engine/render/Display.h"

namespace engine {

/// Returns the configuration of a display that draws into memory.
inline DisplayConfig InMemory(int width, int height) {
    return {.title = "test", .width = width, .height = height, .headless = true};
}

/// Draws a rectangle, whose corners are in pixels from the upper-left corner of the target.
inline void DrawQuad(Renderer& renderer, const Texture* texture, Vec2 min, Vec2 max, Color32 color,
                     Vec2 uvMin = {0, 0}, Vec2 uvMax = {1, 1}) {
    const std::array<Vertex, 4> corners{Vertex{min, color, uvMin},
                                        {{max.x, min.y}, color, {uvMax.x, uvMin.y}},
                                        {max, color, uvMax},
                                        {{min.x, max.y}, color, {uvMin.x, uvMax.y}}};
    constexpr std::array<int, 6> INDICES{0, 1, 2, 0, 2, 3};
    renderer.Draw(texture, corners, INDICES);
}

/// Whether two colours are the same apart from rounding.
inline bool IsNear(Color32 a, Color32 b) {
    const auto near = [](int x, int y) { return std::abs(x - y) <= 2; };
    return near(a.r, b.r) && near(a.g, b.g) && near(a.b, b.b) && near(a.a, b.a);
}

inline void PrintTo(Color32 c, std::ostream* out) {
    *out << int{c.r} << ' ' << int{c.g} << ' ' << int{c.b} << ' ' << int{c.a};
}

}  // namespace engine
