#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace engine {

/// A point or direction in a plane. y points up, except in some drawing code: vertices and texture
/// coordinates are measured from the upper-left corner.
struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr bool operator==(const Vec2&) const = default;

    /// Axis 0 is x and 1 is y, so that layout code can treat both directions alike.
    constexpr float& operator[](int axis) { return axis == 0 ? x : y; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : y; }

    float Length() const { return std::hypot(x, y); }
};

/// One degree in radians.
constexpr float DEGREE = std::numbers::pi_v<float> / 180;

/// Returns the vector of length 1 at this angle, counter-clockwise from the right.
inline Vec2 DirectionAt(float degrees) {
    return {std::cos(degrees * DEGREE), std::sin(degrees * DEGREE)};
}

/// A position or scale in the scene. Only x and y affect drawing.
struct Vec3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float px, float py, float pz = 0) : x(px), y(py), z(pz) {}
    constexpr Vec3(Vec2 v, float pz = 0) : x(v.x), y(v.y), z(pz) {}

    constexpr Vec2 XY() const { return {x, y}; }
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr bool operator==(const Vec3&) const = default;
};

/// An axis-aligned rectangle, given by its size and the corner with the smallest x and y. Where y points up,
/// this is the lower-left corner.
struct Rect {
    Vec2 position;
    Vec2 size;

    static constexpr Rect FromMinMax(Vec2 min, Vec2 max) { return {min, max - min}; }

    constexpr Vec2 Min() const { return position; }
    constexpr Vec2 Max() const { return position + size; }
    constexpr Vec2 Center() const { return position + size * 0.5f; }
    constexpr float Width() const { return size.x; }
    constexpr float Height() const { return size.y; }
    constexpr bool IsEmpty() const { return !(size.x > 0 && size.y > 0); }

    constexpr bool Contains(Vec2 p) const {
        return p.x >= position.x && p.y >= position.y && p.x < position.x + size.x &&
               p.y < position.y + size.y;
    }
    constexpr bool Overlaps(const Rect& o) const {
        return position.x < o.Max().x && o.position.x < Max().x && position.y < o.Max().y &&
               o.position.y < Max().y;
    }
    constexpr Rect Intersection(const Rect& o) const {
        const Vec2 min{std::max(position.x, o.position.x), std::max(position.y, o.position.y)};
        const Vec2 max{std::min(Max().x, o.Max().x), std::min(Max().y, o.Max().y)};
        return {min, {std::max(0.0f, max.x - min.x), std::max(0.0f, max.y - min.y)}};
    }
    constexpr bool operator==(const Rect&) const = default;
};

/// Distances from the four sides of a rectangle, such as padding.
struct Border {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    constexpr bool IsEmpty() const { return left == 0 && right == 0 && top == 0 && bottom == 0; }
    constexpr bool operator==(const Border&) const = default;
};

/// Red, green, blue and alpha from 0 to 1, not premultiplied.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr bool operator==(const Color&) const = default;

    static constexpr Color Lerp(const Color& from, const Color& to, float t) {
        return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t,
                from.a + (to.a - from.a) * t};
    }
};

/// A colour with 8 bits per channel, as pictures and vertices store it.
struct Color32 {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    std::uint8_t a = 255;

    constexpr Color32() = default;
    constexpr Color32(std::uint8_t pr, std::uint8_t pg, std::uint8_t pb, std::uint8_t pa = 255)
        : r(pr), g(pg), b(pb), a(pa) {}
    constexpr explicit Color32(const Color& c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}

    constexpr explicit operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    constexpr bool operator==(const Color32&) const = default;

private:
    static constexpr std::uint8_t Byte(float v) {
        return static_cast<std::uint8_t>(std::clamp(v, 0.0f, 1.0f) * 255.0f + 0.5f);
    }
};

/// A two-dimensional affine transform. The columns `x` and `y` hold rotation, scale and shear, `origin` the
/// translation.
struct Matrix {
    Vec2 x{1, 0};
    Vec2 y{0, 1};
    Vec2 origin;

    constexpr Vec2 Point(Vec2 p) const { return x * p.x + y * p.y + origin; }
    constexpr Vec2 Direction(Vec2 d) const { return x * d.x + y * d.y; }
    constexpr Matrix operator*(const Matrix& o) const {
        return {Direction(o.x), Direction(o.y), Point(o.origin)};
    }
    constexpr float Determinant() const { return x.x * y.y - x.y * y.x; }
    constexpr bool operator==(const Matrix&) const = default;

    /// Returns the inverse. If the transform scales an axis to 0, it has none, and the result maps everything
    /// to (0, 0).
    constexpr Matrix Inverse() const {
        const float d = Determinant();
        if (d == 0) return {{0, 0}, {0, 0}, {0, 0}};
        const Matrix linear{{y.y / d, -x.y / d}, {-y.x / d, x.x / d}, {0, 0}};
        return {linear.x, linear.y, -linear.Direction(origin)};
    }
};

}  // namespace engine
