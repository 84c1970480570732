#pragma once

#include "engine/core/Math.h"
#include "engine/data/EnumNames.h"

namespace engine {

/// The position of something in a larger rectangle.
enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

template <>
struct EnumNames<Align> {
    static constexpr std::pair<std::string_view, Align> VALUES[] = {
        {"topLeft", Align::TopLeft},        {"top", Align::Top},
        {"topRight", Align::TopRight},      {"left", Align::Left},
        {"center", Align::Center},          {"right", Align::Right},
        {"bottomLeft", Align::BottomLeft},  {"bottom", Align::Bottom},
        {"bottomRight", Align::BottomRight}};
};

/// Returns how much of the free space should be to the left and above, as fractions from 0 to 1.
constexpr Vec2 FractionBefore(Align align) {
    const int index = static_cast<int>(align);
    return {static_cast<float>(index % 3) / 2, static_cast<float>(index / 3) / 2};
}

/// The axes that a setting applies to.
enum class Axes { None, Width, Height, Both };

template <>
struct EnumNames<Axes> {
    static constexpr std::pair<std::string_view, Axes> VALUES[] = {
        {"none", Axes::None}, {"width", Axes::Width}, {"height", Axes::Height}, {"both", Axes::Both}};
};

constexpr bool Includes(Axes axes, int axis) {
    return (static_cast<int>(axes) >> axis) % 2 == 1;
}

}  // namespace engine
