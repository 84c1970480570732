#pragma once

#include <vector>

#include "engine/stage/Figure.h"
#include "engine/stage/SpriteResolver.h"

/// Ways to dress a figure.
namespace client {

class Anima2DSkinner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Anima2DSkinner>& d);

    /// Replaces the looks of the library's part.
    void Replace(engine::SpriteLibraryPtr libraryAsset);

private:
    engine::Ref<engine::Figure> _spriteLibrary;
};

/// Lets the player leaf through looks, round and round.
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

/// Puts a picture of the player's own in the place of a piece of the figure.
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
