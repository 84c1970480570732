#include "engine/render/RectPacker.h"

#include <algorithm>

namespace engine {

RectPacker::RectPacker(int width, int height) : _width(width), _height(height), _outline{{0, 0, width}} {}

std::optional<RectPacker::Place> RectPacker::Add(int width, int height) {
    std::size_t best = 0;
    std::optional<int> bestLevel;
    for (std::size_t i = 0; i < _outline.size(); ++i) {
        const auto level = LevelAt(i, width);
        if (!level || *level + height > _height || (bestLevel && *level >= *bestLevel)) continue;
        best = i;
        bestLevel = level;
    }
    if (!bestLevel) return std::nullopt;

    const Place place{_outline[best].x, *bestLevel};
    Cover(best, {place.x, place.y + height, width});
    return place;
}

std::optional<int> RectPacker::LevelAt(std::size_t first, int width) const {
    const int end = _outline[first].x + width;
    if (end > _width) return std::nullopt;
    int level = 0;
    for (std::size_t i = first; i < _outline.size() && _outline[i].x < end; ++i) {
        level = std::max(level, _outline[i].y);
    }
    return level;
}

void RectPacker::Cover(std::size_t first, const Step& step) {
    const int end = step.x + step.width;
    const auto begin = _outline.begin() + static_cast<std::ptrdiff_t>(first);
    auto rest = std::find_if(begin, _outline.end(), [end](const Step& s) { return s.x + s.width > end; });
    if (rest != _outline.end() && rest->x < end) {
        rest->width -= end - rest->x;
        rest->x = end;
    }
    _outline.insert(_outline.erase(begin, rest), step);
}

}  // namespace engine
