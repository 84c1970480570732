/*
 * Builds the triangles of an image according to its type. `Build` first chooses a copy of the
 * sprite that suits the size on the screen, then passes its texture region to the builder for the
 * sliced, tiled or partly filled shape, or adds plain quads itself. The builders calculate in the
 * node's coordinates and leave the conversion to pixels to `PixelGrid`, while `UvAt` turns
 * fractions of the picture into texture coordinates. Borders and tile sizes come from the full
 * sprite, so the choice of a smaller copy doesn't alter the layout.
 */
#include "engine/canvas/Image.h"

#include <array>

#include "engine/canvas/PixelGrid.h"
#include "engine/core/Node.h"

namespace engine {
namespace {

/// Used if an image has no sprite. It has no texture, so its texture coordinates don't matter.
const Sprite PLAIN;

/// Returns the smallest copy of the sprite that looks sharp at its place on the screen.
const Sprite& FittingCopy(const Sprite& sprite, const Rect& area, const Matrix& toPixels) {
    // The copy needs this many pixels for each pixel on the screen.
    constexpr float SHARP = 1.5f;
    // The lengths of the matrix's axes tell how many pixels one unit covers. An area of 100 at a
    // scale of 0.5 needs 100 * 0.5 * 1.5 = 75 pixels, so a sprite of 256 is replaced by its half
    // of 128, but not by the next one of 64.
    const Vec2 needed = area.size * Vec2{toPixels.x.Length(), toPixels.y.Length()} * SHARP;
    const Sprite* copy = &sprite;
    while (copy->half && copy->half->size.x >= needed.x && copy->half->size.y >= needed.y)
        copy = copy->half.get();
    return *copy;
}

/// Returns the texture coordinates of a point in the picture, which reaches from (0, 0) at the lower left to
/// (1, 1) at the upper right.
Vec2 UvAt(const TextureRegion& region, Vec2 point) {
    // The vertical axis is flipped, because `uvMin` belongs to the upper left of the picture: the
    // point (0, 1) gives exactly `uvMin`.
    return region.uvMin + (region.uvMax - region.uvMin) * Vec2{point.x, 1 - point.y};
}

/// The positions along one axis of the four lines that divide a sliced sprite: in the rectangle, and as
/// fractions of the sprite.
struct FrameLines {
    std::array<float, 4> place;
    std::array<float, 4> share;

    FrameLines(float start, float size, float near, float far, float spriteSize) {
        // Shrink borders that are too large for the rectangle.
        const float fit = near + far > size ? size / (near + far) : 1;
        // Borders of 30 and 30 in a rectangle of 40 are scaled by 40 / 60 to 20 each, so the two
        // inner lines meet. The shares below keep the full borders, so the corners are squeezed
        // and not cut off.
        place = {start, start + near * fit, start + size - far * fit, start + size};
        share = {0, near / spriteSize, 1 - far / spriteSize, 1};
    }
};

void BuildSliced(Mesh& mesh, const PixelGrid& grid, const Sprite& sprite, const TextureRegion& region,
                 const Rect& area, Color32 color, bool fillsCenter) {
    const Border& border = sprite.border;
    const int base = static_cast<int>(mesh.vertices.size());
    const FrameLines x(area.position.x, area.size.x, border.left, border.right, sprite.size.x);
    const FrameLines y(area.position.y, area.size.y, border.bottom, border.top, sprite.size.y);
    // The nine parts share these 16 vertices, stored row by row from the bottom.
    for (std::size_t row = 0; row < 4; ++row)
        for (std::size_t column = 0; column < 4; ++column)
            mesh.vertices.push_back({grid.Place({x.place[column], y.place[row]}), color,
                                     UvAt(region, {x.share[column], y.share[row]})});
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            if (row == 1 && column == 1 && !fillsCenter) continue;
            // From the lower left vertex of a part, + 1 is its right neighbour, + 4 the one above
            // and + 5 the opposite corner.
            const int first = base + row * 4 + column;
            const Vec2 lowerLeft = mesh.vertices[static_cast<std::size_t>(first)].position;
            const Vec2 upperRight = mesh.vertices[static_cast<std::size_t>(first + 5)].position;
            // Parts without width or height are left out, for example where a border is 0.
            if (lowerLeft.x == upperRight.x || lowerLeft.y == upperRight.y) continue;
            for (const int corner : {0, 1, 5, 0, 5, 4}) mesh.indices.push_back(first + corner);
        }
    }
}

void BuildTiled(Mesh& mesh, const PixelGrid& grid, const Sprite& sprite, const TextureRegion& region,
                const Rect& area, Color32 color) {
    const Vec2 tile = sprite.size;
    // A tile size of 0 would keep the loops below from ever advancing. The negated form also
    // rejects NaN.
    if (!(tile.x > 0 && tile.y > 0)) return;
    for (float y = 0; y < area.size.y; y += tile.y) {
        for (float x = 0; x < area.size.x; x += tile.x) {
            // The last tile of a row or column is cut off at the edge. In a width of 250, the
            // third tile of 100 is 50 wide and shows only the left half of the picture, as its
            // share is 0.5.
            const Vec2 size{std::min(tile.x, area.size.x - x), std::min(tile.y, area.size.y - y)};
            const Vec2 share = size / tile;
            grid.AddQuad(mesh, {area.position + Vec2{x, y}, size}, UvAt(region, {0, share.y}),
                         UvAt(region, {share.x, 0}), color);
        }
    }
}

void BuildBar(Mesh& mesh, const PixelGrid& grid, const TextureRegion& region, const Rect& area, Color32 color,
              int axis, bool fromFarEnd, float amount) {
    // `part` is in fractions of the area and is used for both the position and the texture, so the
    // picture is uncovered and not squeezed. An amount of 0.25 from the far end covers 0.75 to 1.
    Rect part{{0, 0}, {1, 1}};
    part.size[axis] = amount;
    if (fromFarEnd) part.position[axis] = 1 - amount;
    const Vec2 max = part.Max();
    grid.AddQuad(mesh, {area.position + area.size * part.position, area.size * part.size},
                 UvAt(region, {part.position.x, max.y}), UvAt(region, {max.x, part.position.y}), color);
}

/// Returns the point where a ray from the centre leaves the square from (0, 0) to (1, 1). The angle is
/// measured anticlockwise from the right.
Vec2 SquareEdge(float degrees) {
    const Vec2 direction = DirectionAt(degrees);
    // Stretches the direction until its larger component is 0.5, the distance from the centre to a
    // side. At 45 degrees both components reach it, which gives the corner (1, 1).
    return Vec2{0.5f, 0.5f} + direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y)));
}

float StartAngle(FillOrigin origin) {
    switch (origin) {
        case FillOrigin::Right:
            return 0;
        case FillOrigin::Top:
            return 90;
        case FillOrigin::Left:
            return 180;
        case FillOrigin::Bottom:
            return 270;
    }
    return 0;
}

// Builds a fan of triangles around the centre, from `start` along the edge of the area. `start`
// must be a multiple of 90 degrees, since the corners are expected 45 degrees from it and then
// every 90.
void BuildRadial(Mesh& mesh, const PixelGrid& grid, const TextureRegion& region, const Rect& area,
                 Color32 color, float start, bool isClockwise, float amount) {
    const auto add = [&](Vec2 point) {
        mesh.vertices.push_back({grid.Place(area.position + area.size * point), color, UvAt(region, point)});
    };
    const int center = static_cast<int>(mesh.vertices.size());
    const float sweep = amount * 360;
    const float direction = isClockwise ? -1.0f : 1.0f;
    add({0.5f, 0.5f});
    add(SquareEdge(start));
    // Without a vertex at each corner passed, the fan would cut across it. An amount of 0.5 sweeps
    // 180 degrees and adds corners at 45 and 135, so with the start and the end there are three
    // triangles.
    for (float corner = 45; corner < sweep; corner += 90) add(SquareEdge(start + direction * corner));
    add(SquareEdge(start + direction * sweep));
    for (int i = center + 2; i < static_cast<int>(mesh.vertices.size()); ++i)
        mesh.indices.insert(mesh.indices.end(), {center, i - 1, i});
}

}  // namespace

void Image::Describe(Descriptor<Image>& d) {
    d.Base<Graphic>();
    d.Property("sprite", &Image::GetSprite, &Image::SetSprite);
    d.Property("type", &Image::Type, &Image::SetType);
    d.Property("preservesAspect", &Image::PreservesAspect, &Image::SetPreservesAspect);
    d.Property("fillsCenter", &Image::FillsCenter, &Image::SetFillsCenter);
    d.Property("fillAmount", &Image::FillAmount, &Image::SetFillAmount);
    d.Property("fillMethod", &Image::GetFillMethod, &Image::SetFillMethod);
    d.Property("fillOrigin", &Image::GetFillOrigin, &Image::SetFillOrigin);
    d.Property("clockwise", &Image::IsClockwise, &Image::SetClockwise);
    d.Methods<&Image::SetNativeSize>();
}

void Image::SetSprite(SpritePtr sprite) {
    if (_sprite == sprite) return;
    _sprite = std::move(sprite);
    SetDirty();
}

void Image::SetType(ImageType type) {
    if (_type == type) return;
    _type = type;
    SetDirty();
}

void Image::SetNativeSize() {
    if (_sprite) Owner().SetSize(_sprite->size);
}

void Image::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    const Sprite& sprite = _sprite ? *_sprite : PLAIN;
    const Rect area = Area();
    const TextureRegion region = FittingCopy(sprite, area, toPixels).Region();
    const PixelGrid grid(toPixels);
    const Color32 color(tint);
    mesh.Use(region.texture);
    // A completely filled image needs no special shape and continues to the plain quad at the end.
    if (_type == ImageType::Filled && _fillAmount < 1) {
        const float amount = std::max(0.0f, _fillAmount);
        if (amount == 0) return;
        // The far end depends on the origin alone, not on the method, so a horizontal bar with the
        // origin `Top` also starts at the right.
        const bool fromFarEnd = _fillOrigin == FillOrigin::Right || _fillOrigin == FillOrigin::Top;
        switch (_fillMethod) {
            case FillMethod::Horizontal:
                return BuildBar(mesh, grid, region, area, color, 0, fromFarEnd, amount);
            case FillMethod::Vertical:
                return BuildBar(mesh, grid, region, area, color, 1, fromFarEnd, amount);
            case FillMethod::Radial:
                return BuildRadial(mesh, grid, region, area, color, StartAngle(_fillOrigin), _isClockwise,
                                   amount);
        }
    }
    // Without borders there is nothing to slice, so such a sprite is stretched as a plain quad.
    if (_sprite && _type == ImageType::Sliced && !sprite.border.IsEmpty())
        return BuildSliced(mesh, grid, sprite, region, area, color, _fillsCenter);
    if (_sprite && _type == ImageType::Tiled) return BuildTiled(mesh, grid, sprite, region, area, color);
    // The number of copies on each side.
    const int copies = _type == ImageType::Mirrored ? 3 : 0;
    // A mirrored image gets seven quads, from -3 to 3, and so reaches three widths beyond the area
    // on both sides. Other images get only the quad at 0.
    for (int i = -copies; i <= copies; ++i) {
        Vec2 uvMin = region.uvMin, uvMax = region.uvMax;
        // Flipping the odd copies makes neighbours meet at the same edge of the picture, which
        // hides the seams.
        if (i % 2 != 0) std::swap(uvMin.x, uvMax.x);
        grid.AddQuad(mesh, {area.position + Vec2{static_cast<float>(i) * area.size.x, 0}, area.size}, uvMin,
                     uvMax, color);
    }
}

Rect Image::Area() const {
    const Rect rect = Owner().Rect();
    if (!_preservesAspect || !_sprite || rect.IsEmpty() || _type == ImageType::Sliced ||
        _type == ImageType::Tiled)
        return rect;
    // The smaller ratio keeps the whole picture inside. A sprite of 50 by 50 in a rectangle of 200
    // by 100 has the ratios 4 and 2, so it becomes 100 by 100. The pivot divides the remaining
    // width of 100: at 0.5, the picture moves right by 50.
    const Vec2 fit = rect.size / _sprite->size;
    const Vec2 size = _sprite->size * std::min(fit.x, fit.y);
    return {rect.position + (rect.size - size) * Owner().Pivot(), size};
}

}  // namespace engine
