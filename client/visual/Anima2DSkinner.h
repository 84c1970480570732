#pragma once

#include <vector>

#include "engine/stage/Figure.h"
#include "engine/stage/SpriteResolver.h"

/// Components that change the appearance of a figure.
namespace client {

class Anima2DSkinner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Anima2DSkinner>& d);

    /// Replaces all sprites of the part that the library is for.
    void Replace(engine::SpriteLibraryPtr libraryAsset);

private:
    engine::Ref<engine::Figure> _spriteLibrary;
};

/// Steps forwards and backwards through a list of appearances. The last one is followed by the first.
class Anima2DSkinnerList final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Anima2DSkinnerList>& d);

    void Next();
    void Previous();

private:
    void OnEnable() override { Apply(); }
    void Apply();

    engine::Ref<Anima2DSkinner> _skinner;
    std::vector<engine::SpriteLibraryPtr> _list;
    int _index = 0;
};

/// Replaces one sprite of a figure with a picture that isn't in its libraries.
class Anima2DSpriteSwapper final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Anima2DSpriteSwapper>& d);

    void InjectCustom(const engine::SpritePtr& customSprite);

private:
    engine::Ref<engine::Figure> _spriteLibrary;
    engine::Ref<engine::SpriteResolver> _targetResolver;
    std::string _targetCategory;
};

}  // namespace client
