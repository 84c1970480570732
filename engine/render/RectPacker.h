#pragma once

#include <optional>
#include <vector>

namespace engine {

/// Finds room for one rectangle after the other in an area, as low as it gets on the outline of those before.
class RectPacker {
public:
    struct Place {
        int x = 0;
        int y = 0;
    };

    RectPacker(int width, int height);

    std::optional<Place> Add(int width, int height);

private:
    /// A level stretch of the outline.
    struct Step {
        int x;
        int y;
        int width;
    };

    std::optional<int> LevelAt(std::size_t first, int width) const;
    void Cover(std::size_t first, const Step& step);

    int _width;
    int _height;
    std::vector<Step> _outline;
};

}  // namespace engine
