/*
 * Keeps both the sprite that was set and the one to show, which WorldStage::Dyed makes from it and
 * the dye. Changing either of the two inputs goes through DyeSprite, while flipping only needs a
 * new mesh. Setting an equal value does nothing, so repeated calls cause no redraw.
 */
#include "engine/stage/WorldSprite.h"

#include "engine/stage/WorldStage.h"

namespace engine {

void WorldSprite::Describe(Descriptor<WorldSprite>& d) {
    d.Base<WorldGraphic>();
    d.Property("sprite", &WorldSprite::GetSprite, &WorldSprite::SetSprite);
    d.Property("dye", &WorldSprite::GetDye, &WorldSprite::SetDye);
    d.Property("flipX", &WorldSprite::FlipsX, &WorldSprite::SetFlipX);
    d.Property("flipY", &WorldSprite::FlipsY, &WorldSprite::SetFlipY);
}

void WorldSprite::SetSprite(SpritePtr sprite) {
    if (_sprite == sprite) return;
    _sprite = std::move(sprite);
    DyeSprite();
}

void WorldSprite::SetDye(const std::optional<Dye>& dye) {
    if (_dye == dye) return;
    _dye = dye;
    DyeSprite();
}

void WorldSprite::SetFlipX(bool flips) {
    if (_flipsX == flips) return;
    _flipsX = flips;
    SetDirty();
}

void WorldSprite::SetFlipY(bool flips) {
    if (_flipsY == flips) return;
    _flipsY = flips;
    SetDirty();
}

void WorldSprite::DyeSprite() {
    _shown = WorldStage::Dyed(_sprite, _dye);
    SetDirty();
}

void WorldSprite::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    if (!_shown) return;
    // Mirrors the positions around the origin, where the pivot is, and leaves the texture
    // coordinates alone. A sprite from -10 to 90 then reaches from -90 to 10.
    const Vec2 mirror{_flipsX ? -1.0f : 1.0f, _flipsY ? -1.0f : 1.0f};
    // A size of 100 by 50 with the pivot (0.5, 0.1) gives corners at (-50, -5) and (50, 45).
    const Vec2 min = -_shown->pivot * _shown->size;
    const Vec2 max = min + _shown->size;
    const auto [texture, uvMin, uvMax] = _shown->Region();
    const Color32 color(tint);
    mesh.Use(texture);
    // Don't round to whole pixels: moving sprites would jitter.
    mesh.vertices.push_back({toPixels.Point(Vec2{min.x, max.y} * mirror), color, uvMin});
    // The vertical texture coordinate runs against y: upper corners take `uvMin.y`, lower ones
    // `uvMax.y`.
    mesh.vertices.push_back({toPixels.Point(max * mirror), color, {uvMax.x, uvMin.y}});
    mesh.vertices.push_back({toPixels.Point(Vec2{max.x, min.y} * mirror), color, uvMax});
    mesh.vertices.push_back({toPixels.Point(min * mirror), color, {uvMin.x, uvMax.y}});
    mesh.AddQuad();
}

}  // namespace engine
