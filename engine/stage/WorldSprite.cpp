#include "engine/stage/WorldSprite.h"

#include "engine/stage/WorldStage.h"

namespace engine {

void WorldSprite::Describe(Descriptor<WorldSprite>& d) {
    d.Base<WorldGraphic>();
    d.Property("sprite", &WorldSprite::GetSprite, &WorldSprite::SetSprite);
    d.Property("dye", &WorldSprite::GetDye, &WorldSprite::SetDye);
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

void WorldSprite::DyeSprite() {
    _shown = WorldStage::Dyed(_sprite, _dye);
    SetDirty();
}

void WorldSprite::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    if (!_shown) return;
    const Vec2 min = -_shown->pivot * _shown->size;
    const Vec2 max = min + _shown->size;
    const auto [texture, uvMin, uvMax] = _shown->Region();
    const Color32 color(tint);
    mesh.Use(texture);
    // Not on whole pixels: what moves through the world would tremble.
    mesh.vertices.push_back({toPixels.Point(Vec2{min.x, max.y}), color, uvMin});
    mesh.vertices.push_back({toPixels.Point(max), color, {uvMax.x, uvMin.y}});
    mesh.vertices.push_back({toPixels.Point(Vec2{max.x, min.y}), color, uvMax});
    mesh.vertices.push_back({toPixels.Point(min), color, {uvMin.x, uvMax.y}});
    mesh.AddQuad();
}

}  // namespace engine
