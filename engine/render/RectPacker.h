#pragma once

#include <optional>
#include <vector>

namespace engine {

/// Finds free places for rectangles in an area. Holes that removed rectangles have left are used first.
/// Otherwise a rectangle gets the smallest possible y along the outline of all rectangles so far.
class RectPacker {
public:
    struct Place {
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };

    RectPacker(int width, int height);

    std::optional<Place> Add(int width, int height);
    /// Frees a place that `Add` has returned.
    void Remove(const Place& place);

private:
    /// A horizontal part of the outline.
    struct Step {
        int x;
        int y;
        int width;
    };

    std::optional<Place> FillHole(int width, int height);
    std::optional<int> LevelAt(std::size_t first, int width) const;
    void Cover(std::size_t first, const Step& step);

    int _width;
    int _height;
    std::vector<Step> _outline;
    std::vector<Place> _holes;
};

}  // namespace engine
