#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/data/EnumNames.h"

namespace engine {

/// How a sprite fills the rectangle: stretched, stretched between its borders, repeated, or shown in part. A
/// mirrored one is stretched and goes on beyond both sides as in a mirror: scenery that has to reach the
/// edges of wide screens.
enum class ImageType { Simple, Sliced, Tiled, Filled, Mirrored };

template <>
struct EnumNames<ImageType> {
    static constexpr std::pair<std::string_view, ImageType> VALUES[] = {{"simple", ImageType::Simple},
                                                                        {"sliced", ImageType::Sliced},
                                                                        {"tiled", ImageType::Tiled},
                                                                        {"filled", ImageType::Filled},
                                                                        {"mirrored", ImageType::Mirrored}};
};

/// Shows a sprite, or a plain area in its colour when there is none. It wishes for no size of its own: in a
/// layout its node keeps the one that it was given.
class Image : public Graphic {
public:
    static void Describe(Descriptor<Image>& d);

    const SpritePtr& GetSprite() const { return _sprite; }
    virtual void SetSprite(SpritePtr sprite);

    ImageType Type() const { return _type; }
    void SetType(ImageType type) { Set(_type, type); }
    /// Keeps the sprite's proportions within the rectangle. For simple and filled images.
    bool PreservesAspect() const { return _preservesAspect; }
    void SetPreservesAspect(bool preserves) { Set(_preservesAspect, preserves); }
    /// Whether a sliced image is more than its frame.
    bool FillsCenter() const { return _fillsCenter; }
    void SetFillsCenter(bool fills) { Set(_fillsCenter, fills); }

    /// How much of a filled image shows, from the left. Everything above 1 shows all of it.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { Set(_fillAmount, amount); }

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;
    void ListPictures(std::vector<PicturePtr>& pictures) const override {
        if (_sprite) pictures.push_back(_sprite->picture);
    }

private:
    template <class T>
    void Set(T& field, T value) {
        if (field == value) return;
        field = value;
        SetDirty();
    }

    /// What of the rectangle the picture takes up.
    Rect Area() const;

    SpritePtr _sprite;
    ImageType _type = ImageType::Simple;
    bool _preservesAspect = false;
    bool _fillsCenter = true;
    float _fillAmount = 1;
};

}  // namespace engine
