#pragma once

#include <optional>

#include "engine/stage/Dye.h"
#include "engine/stage/WorldGraphic.h"

namespace engine {

/// Shows a sprite at its natural size, with its pivot on the node. Without a sprite it shows nothing.
class WorldSprite : public WorldGraphic {
public:
    static void Describe(Descriptor<WorldSprite>& d);

    const SpritePtr& GetSprite() const { return _sprite; }
    void SetSprite(SpritePtr sprite);

    /// The dye also applies to sprites that are set later.
    const std::optional<Dye>& GetDye() const { return _dye; }
    void SetDye(const std::optional<Dye>& dye);

    /// Whether the sprite is mirrored at its pivot.
    bool FlipsX() const { return _flipsX; }
    void SetFlipX(bool flips);
    bool FlipsY() const { return _flipsY; }
    void SetFlipY(bool flips);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;
    void ListPictures(std::vector<PicturePtr>& pictures) const override {
        if (_shown) pictures.push_back(_shown->picture);
    }

private:
    void DyeSprite();

    SpritePtr _sprite;
    std::optional<Dye> _dye;
    SpritePtr _shown;
    bool _flipsX = false;
    bool _flipsY = false;
};

}  // namespace engine
