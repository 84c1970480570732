/*
 * Draws a flag and its icon as textured grids, which bend and darken while the flag waves. The
 * setters only store values and mark the graphic as dirty, and a new flag or dye also renews the
 * dyed sprite. While waving, each frame with passing time advances a clock and requests a new
 * mesh. Build then adds the flag first and the icon over it, and both take their movement from the
 * same wave function.
 */
#include "engine/stage/FlagImage.h"

#include <cmath>
#include <numbers>

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/stage/WorldStage.h"

namespace engine {
namespace {

/// The number of columns and rows of the grid that moves the cloth of a waving flag.
constexpr int COLUMNS = 8;
constexpr int ROWS = 10;
/// How fast the cloth swings sideways, in radians per second. Its ripples are twice as fast.
constexpr float SWING_SPEED = 1.3f;

// Scales the colour but not the alpha. `light` must lie between 0 and 1, since a larger value
// could exceed the range of a byte.
Color32 Shaded(Color32 color, float light) {
    const auto shade = [light](std::uint8_t part) {
        return static_cast<std::uint8_t>(static_cast<float>(part) * light);
    };
    return {shade(color.r), shade(color.g), shade(color.b), color.a};
}

}  // namespace

void FlagImage::Describe(Descriptor<FlagImage>& d) {
    d.Base<Graphic>();
    d.Property("flag", &FlagImage::Flag, &FlagImage::SetFlag);
    d.Property("flagDye", &FlagImage::FlagDye, &FlagImage::SetFlagDye);
    d.Property("icon", &FlagImage::Icon, &FlagImage::SetIcon);
    d.Property("iconColor", &FlagImage::IconColor, &FlagImage::SetIconColor);
    d.Field("iconSize", &FlagImage::_iconSize);
    d.Property("isWaving", &FlagImage::IsWaving, &FlagImage::SetWaving);
}

void FlagImage::SetFlag(SpritePtr flag) {
    if (_flag == flag) return;
    _flag = std::move(flag);
    DyeFlag();
}

void FlagImage::SetFlagDye(const std::optional<Dye>& dye) {
    if (_dye == dye) return;
    _dye = dye;
    DyeFlag();
}

void FlagImage::SetIcon(SpritePtr icon) {
    if (_icon == icon) return;
    _icon = std::move(icon);
    SetDirty();
}

void FlagImage::SetIconColor(const Color& color) {
    if (_iconColor == color) return;
    _iconColor = color;
    SetDirty();
}

void FlagImage::SetWaving(bool isWaving) {
    if (_isWaving == isWaving) return;
    _isWaving = isWaving;
    SetDirty();
}

void FlagImage::LateUpdate() {
    if (!_isWaving) return;
    const float seconds = GetEngine().GetClock().Delta();
    // While the clock stands still, the mesh stays valid and isn't rebuilt.
    if (seconds <= 0) return;
    // Restarts at 0 after each full swing: after days, the time would be too large for a float to add the
    // time of a single frame.
    _time = std::fmod(_time + seconds, 2 * std::numbers::pi_v<float> / SWING_SPEED);
    SetDirty();
}

// The dyed sprite depends on both the flag and the dye, so both setters come through here, and
// they can be called in either order.
void FlagImage::DyeFlag() {
    _dyedFlag = WorldStage::Dyed(_flag, _dye);
    SetDirty();
}

void FlagImage::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    const Rect area = Owner().Rect();
    if (_dyedFlag) AddCloth(mesh, toPixels, *_dyedFlag, area, Color32(tint));
    if (!_icon) return;
    // Scales the icon so that its longer side gets the wanted share of the flag's width. With a
    // flag 100 wide and a share of 0.6, an icon of 40 x 80 becomes 30 x 60.
    const Vec2 size = _icon->size * (area.Width() * _iconSize / std::max(_icon->size.x, _icon->size.y));
    AddCloth(mesh, toPixels, *_icon, {area.Center() - size * 0.5f, size}, Color32(_iconColor * tint));
}

void FlagImage::AddCloth(Mesh& mesh, const Matrix& toPixels, const Sprite& sprite, const Rect& area,
                         Color32 color) const {
    const TextureRegion region = sprite.Region();
    mesh.Use(region.texture);
    // The wave is taken from the whole flag even when `area` is only the icon's, so that the icon
    // moves together with the cloth beneath it.
    const Rect cloth = Owner().Rect();
    const int columns = _isWaving ? COLUMNS : 1;
    const int rows = _isWaving ? ROWS : 1;
    // The mesh may already contain vertices, such as those of the flag when the icon is added, so
    // the indices count from here.
    const int first = static_cast<int>(mesh.vertices.size());
    for (int i = 0; i <= rows; ++i) {
        for (int j = 0; j <= columns; ++j) {
            const Vec2 share{static_cast<float>(j) / static_cast<float>(columns),
                             static_cast<float>(i) / static_cast<float>(rows)};
            // Rows run from the top down while the scene's y axis points up, hence the subtraction
            // from the upper edge.
            const Vec2 point{area.Min().x + area.Width() * share.x, area.Max().y - area.Height() * share.y};
            const Wave wave = _isWaving ? WaveAt(cloth, point) : Wave();
            mesh.vertices.push_back({toPixels.Point(point + wave.shift), Shaded(color, wave.light),
                                     region.uvMin + (region.uvMax - region.uvMin) * share});
        }
    }
    // Two triangles for each cell. With 8 columns, a row has 9 vertices, so the first cell uses 0,
    // 1, 10 and 0, 10, 9.
    for (int i = 0; i < rows; ++i)
        for (int j = 0; j < columns; ++j)
            for (const int corner : {0, 1, columns + 2, 0, columns + 2, columns + 1})
                mesh.indices.push_back(first + i * (columns + 1) + j + corner);
}

FlagImage::Wave FlagImage::WaveAt(const Rect& cloth, Vec2 point) const {
    // The flag is fixed at its top, so it swings wider towards the bottom.
    const float depth = (cloth.Max().y - point.y) / std::max(cloth.Height(), 1.0f);
    // The lower limit of 1 for the divisor avoids a division by zero in an empty rectangle.
    const float across = (point.x - cloth.Min().x) / std::max(cloth.Width(), 1.0f);
    // The factor of the time must stay a whole multiple of SWING_SPEED. LateUpdate restarts the
    // time after one swing, about 4.8 seconds, and the ripples have then finished exactly two
    // rounds. With a factor of 1.5, the cloth would jump at each restart.
    const float phase = _time * 2 * SWING_SPEED - depth * 4 - across * 3;
    // Zero at the top edge, which therefore stays in place. At the bottom of a flag 200 wide, the
    // shift is at most 200 * 0.035 = 7 units in each direction.
    const float reach = depth * cloth.Width();
    // Within the flag, the light stays between 0.78 and 1. The darkening grows over the upper half
    // and has its full strength below.
    return {{std::sin(_time * SWING_SPEED - depth * 2) * reach * 0.035f, std::sin(phase) * reach * 0.035f},
            1 - 0.22f * std::min(depth * 2, 1.0f) * (0.5f - 0.5f * std::cos(phase))};
}

}  // namespace engine
