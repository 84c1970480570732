/*
 * Packs rectangles by keeping an outline of steps across the full width and a list of holes
 * beneath it. Adding tries the holes first and raises the outline only if none fits. Removing
 * never lowers the outline; it just records a hole. The steps stay sorted by x and without gaps,
 * and both the search for a level and the update of the outline rely on that.
 */
#include "engine/render/RectPacker.h"

#include <algorithm>

namespace engine {

RectPacker::RectPacker(int width, int height) : _width(width), _height(height), _outline{{0, 0, width}} {}

std::optional<RectPacker::Place> RectPacker::Add(int width, int height) {
    if (const auto hole = FillHole(width, height)) return hole;
    std::size_t best = 0;
    std::optional<int> bestLevel;
    for (std::size_t i = 0; i < _outline.size(); ++i) {
        const auto level = LevelAt(i, width);
        // On equal levels the earlier step wins, so ties go to the left.
        if (!level || *level + height > _height || (bestLevel && *level >= *bestLevel)) continue;
        best = i;
        bestLevel = level;
    }
    if (!bestLevel) return std::nullopt;

    const Place place{_outline[best].x, *bestLevel, width, height};
    Cover(best, {place.x, place.y + height, width});
    return place;
}

void RectPacker::Remove(const Place& place) {
    Place hole = place;
    // Merges the hole with a neighbour if they share a whole side.
    const auto join = [&hole](const Place& other) {
        const bool isBeside = other.y == hole.y && other.height == hole.height &&
                              (other.x + other.width == hole.x || hole.x + hole.width == other.x);
        const bool isAbove = other.x == hole.x && other.width == hole.width &&
                             (other.y + other.height == hole.y || hole.y + hole.height == other.y);
        if (!isBeside && !isAbove) return false;
        hole = {std::min(hole.x, other.x), std::min(hole.y, other.y),
                isBeside ? hole.width + other.width : hole.width,
                isAbove ? hole.height + other.height : hole.height};
        return true;
    };
    // A hole that has grown may now share a whole side with one that this pass had already kept,
    // so passes repeat until nothing merges.
    while (std::erase_if(_holes, join) > 0) {
    }
    _holes.push_back(hole);
}

std::optional<RectPacker::Place> RectPacker::FillHole(int width, int height) {
    const auto rest = [&](const Place& hole) { return hole.width * hole.height - width * height; };
    std::size_t best = _holes.size();
    for (std::size_t i = 0; i < _holes.size(); ++i) {
        if (_holes[i].width < width || _holes[i].height < height) continue;
        if (best == _holes.size() || rest(_holes[i]) < rest(_holes[best])) best = i;
    }
    if (best == _holes.size()) return std::nullopt;

    const Place hole = _holes[best];
    _holes.erase(_holes.begin() + static_cast<std::ptrdiff_t>(best));
    // Cut the L-shaped rest of the hole in two, so that the larger part becomes as large as possible.
    const int right = hole.width - width;
    const int below = hole.height - height;
    // Compares the two strips at their full length. A 4x4 rectangle in a 10x6 hole leaves 6 on the
    // right and 2 below: 6 * 6 = 36 beats 2 * 10 = 20, so the right strip keeps the full height
    // and the lower one is only 4 wide.
    const bool isRightWhole = right * hole.height > below * hole.width;
    if (right > 0) _holes.push_back({hole.x + width, hole.y, right, isRightWhole ? hole.height : height});
    if (below > 0) _holes.push_back({hole.x, hole.y + height, isRightWhole ? width : hole.width, below});
    return Place{hole.x, hole.y, width, height};
}

std::optional<int> RectPacker::LevelAt(std::size_t first, int width) const {
    const int end = _outline[first].x + width;
    if (end > _width) return std::nullopt;
    int level = 0;
    // The rectangle rests on the highest step under it: steps at 3 and 5 give 5.
    for (std::size_t i = first; i < _outline.size() && _outline[i].x < end; ++i) {
        level = std::max(level, _outline[i].y);
    }
    return level;
}

void RectPacker::Cover(std::size_t first, const Step& step) {
    const int end = step.x + step.width;
    const auto begin = _outline.begin() + static_cast<std::ptrdiff_t>(first);
    auto rest = std::find_if(begin, _outline.end(), [end](const Step& s) { return s.x + s.width > end; });
    // This step reaches beyond the new one, so it only loses its left part. Covering 3 of a single
    // step of width 10 leaves a step at x 3 with width 7.
    if (rest != _outline.end() && rest->x < end) {
        rest->width -= end - rest->x;
        rest->x = end;
    }
    _outline.insert(_outline.erase(begin, rest), step);
}

}  // namespace engine
