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

enum class FillMethod { Horizontal, Vertical, Radial };

template <>
struct EnumNames<FillMethod> {
    static constexpr std::pair<std::string_view, FillMethod> VALUES[] = {
        {"horizontal", FillMethod::Horizontal},
        {"vertical", FillMethod::Vertical},
        {"radial", FillMethod::Radial}};
};

/// Where a filling begins. Left and right concern horizontal ones, top and bottom vertical ones, all of them
/// radial ones.
enum class FillOrigin { Left, Bottom, Right, Top };

template <>
struct EnumNames<FillOrigin> {
    static constexpr std::pair<std::string_view, FillOrigin> VALUES[] = {{"left", FillOrigin::Left},
                                                                         {"bottom", FillOrigin::Bottom},
                                                                         {"right", FillOrigin::Right},
                                                                         {"top", FillOrigin::Top}};
};

/// Shows a sprite, or a plain area in its colour when there is none. It wishes for no size of its own: in a
/// layout its node keeps the one that it was given.
class Image : public Graphic {
public:
    static void Describe(Descriptor<Image>& d);

    const SpritePtr& GetSprite() const { return _sprite; }
    virtual void SetSprite(SpritePtr sprite);

    ImageType Type() const { return _type; }
    void SetType(ImageType type);
    /// Keeps the sprite's proportions within the rectangle. For simple and filled images.
    bool PreservesAspect() const { return _preservesAspect; }
    void SetPreservesAspect(bool preserves) { Set(_preservesAspect, preserves); }
    /// Whether a sliced image is more than its frame.
    bool FillsCenter() const { return _fillsCenter; }
    void SetFillsCenter(bool fills) { Set(_fillsCenter, fills); }

    /// How much of a filled image shows. Everything above 1 shows all of it.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { Set(_fillAmount, amount); }
    FillMethod GetFillMethod() const { return _fillMethod; }
    void SetFillMethod(FillMethod method) { Set(_fillMethod, method); }
    FillOrigin GetFillOrigin() const { return _fillOrigin; }
    void SetFillOrigin(FillOrigin origin) { Set(_fillOrigin, origin); }
    /// The direction of a radial filling.
    bool IsClockwise() const { return _isClockwise; }
    void SetClockwise(bool isClockwise) { Set(_isClockwise, isClockwise); }

    /// Gives the node the sprite's own size.
    void SetNativeSize();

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
    FillMethod _fillMethod = FillMethod::Horizontal;
    FillOrigin _fillOrigin = FillOrigin::Left;
    bool _isClockwise = true;
};

}  // namespace engine
