#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/data/EnumNames.h"

namespace engine {

/// How a sprite fills the rectangle. Simple sprites are stretched, and sliced ones only between their
/// borders. Tiled sprites are repeated; filled ones show only a part, like a progress bar. Mirrored sprites
/// are stretched and continue beyond the left and right sides, mirrored each time, for scenery that has to
/// reach the edges of wide screens.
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

/// The side where a filled image starts. Horizontal fills use left and right, vertical ones top and bottom,
/// radial ones all four.
enum class FillOrigin { Left, Bottom, Right, Top };

template <>
struct EnumNames<FillOrigin> {
    static constexpr std::pair<std::string_view, FillOrigin> VALUES[] = {{"left", FillOrigin::Left},
                                                                         {"bottom", FillOrigin::Bottom},
                                                                         {"right", FillOrigin::Right},
                                                                         {"top", FillOrigin::Top}};
};

/// Shows a sprite, or an area of one colour if there is no sprite. An image doesn't ask for a size in
/// layouts.
class Image : public Graphic {
public:
    static void Describe(Descriptor<Image>& d);

    const SpritePtr& GetSprite() const { return _sprite; }
    virtual void SetSprite(SpritePtr sprite);

    ImageType Type() const { return _type; }
    void SetType(ImageType type);
    /// Whether the sprite keeps its proportions within the rectangle. Ignored for sliced and tiled images.
    bool PreservesAspect() const { return _preservesAspect; }
    void SetPreservesAspect(bool preserves) { Set(_preservesAspect, preserves); }
    /// Whether a sliced image shows its centre, not only its frame.
    bool FillsCenter() const { return _fillsCenter; }
    void SetFillsCenter(bool fills) { Set(_fillsCenter, fills); }

    /// The visible fraction of a filled image. Values above 1 show all of it.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { Set(_fillAmount, amount); }
    FillMethod GetFillMethod() const { return _fillMethod; }
    void SetFillMethod(FillMethod method) { Set(_fillMethod, method); }
    FillOrigin GetFillOrigin() const { return _fillOrigin; }
    void SetFillOrigin(FillOrigin origin) { Set(_fillOrigin, origin); }
    /// The direction of a radial fill.
    bool IsClockwise() const { return _isClockwise; }
    void SetClockwise(bool isClockwise) { Set(_isClockwise, isClockwise); }

    /// Resizes the node to the sprite's own size.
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

    /// Returns the area for the whole sprite: the node's rectangle, or a part of it if the sprite keeps its
    /// proportions.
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
