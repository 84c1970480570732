#pragma once

#include <optional>

#include "engine/canvas/Graphic.h"
#include "engine/stage/Dye.h"

namespace engine {

/// A flag with an icon on it. It fills its rectangle, hangs from the top edge and can wave.
class FlagImage : public Graphic {
public:
    static void Describe(Descriptor<FlagImage>& d);

    const SpritePtr& Flag() const { return _flag; }
    void SetFlag(SpritePtr flag);
    const std::optional<Dye>& FlagDye() const { return _dye; }
    void SetFlagDye(const std::optional<Dye>& dye);
    /// Shown in the middle of the flag.
    const SpritePtr& Icon() const { return _icon; }
    void SetIcon(SpritePtr icon);
    const Color& IconColor() const { return _iconColor; }
    void SetIconColor(const Color& color);
    bool IsWaving() const { return _isWaving; }
    void SetWaving(bool isWaving);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;
    void ListPictures(std::vector<PicturePtr>& pictures) const override {
        for (const SpritePtr& sprite : {_dyedFlag, _icon})
            if (sprite) pictures.push_back(sprite->picture);
    }

private:
    struct Wave {
        Vec2 shift;
        /// The brightness: 1 where the cloth doesn't turn away from the light.
        float light = 1;
    };

    void LateUpdate() override;
    void DyeFlag();
    void AddCloth(Mesh& mesh, const Matrix& toPixels, const Sprite& sprite, const Rect& area,
                  Color32 color) const;
    Wave WaveAt(const Rect& cloth, Vec2 point) const;

    SpritePtr _flag;
    std::optional<Dye> _dye;
    SpritePtr _dyedFlag;
    SpritePtr _icon;
    Color _iconColor;
    /// The icon's longer side, as a fraction of the flag's width.
    float _iconSize = 0.6f;
    bool _isWaving = false;
    float _time = 0;
};

}  // namespace engine
