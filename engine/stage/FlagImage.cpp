#include "engine/stage/FlagImage.h"

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/stage/WorldStage.h"

namespace engine {
namespace {

constexpr int STRIPS = 12;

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
    if (seconds <= 0) return;
    _time += seconds;
    SetDirty();
}

void FlagImage::DyeFlag() {
    _dyedFlag = WorldStage::Dyed(_flag, _dye);
    SetDirty();
}

void FlagImage::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    const Rect area = Owner().Rect();
    if (_dyedFlag) AddCloth(mesh, toPixels, *_dyedFlag, area, Color32(tint));
    if (!_icon) return;
    const Vec2 size = _icon->size * (area.Width() * _iconSize / std::max(_icon->size.x, _icon->size.y));
    AddCloth(mesh, toPixels, *_icon, {area.Center() - size * 0.5f, size}, Color32(_iconColor * tint));
}

void FlagImage::AddCloth(Mesh& mesh, const Matrix& toPixels, const Sprite& sprite, const Rect& area,
                         Color32 color) const {
    const TextureRegion region = sprite.Region();
    mesh.Use(region.texture);
    const Rect flag = Owner().Rect();
    const int first = static_cast<int>(mesh.vertices.size());
    for (int i = 0; i <= STRIPS; ++i) {
        const float share = static_cast<float>(i) / STRIPS;
        const float y = area.Max().y - area.Height() * share;
        // The further from the pole, the wider it swings.
        const float depth = (flag.Max().y - y) / std::max(flag.Height(), 1.0f);
        const float swing = _isWaving ? std::sin(_time * 3 - depth * 5) * depth * flag.Width() * 0.06f : 0;
        const float v = region.uvMin.y + (region.uvMax.y - region.uvMin.y) * share;
        mesh.vertices.push_back({toPixels.Point({area.Min().x + swing, y}), color, {region.uvMin.x, v}});
        mesh.vertices.push_back({toPixels.Point({area.Max().x + swing, y}), color, {region.uvMax.x, v}});
    }
    for (int i = first; i < first + 2 * STRIPS; i += 2)
        for (const int corner : {0, 1, 3, 0, 3, 2}) mesh.indices.push_back(i + corner);
}

}  // namespace engine
