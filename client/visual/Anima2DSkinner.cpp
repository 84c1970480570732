/*
 * Changes a figure's look in two ways: by exchanging its sprite library, or by overriding a single
 * sprite. The list component keeps an index into its libraries and hands the chosen one to the
 * skinner, both when it is enabled and after each step. The swapper works on the figure directly,
 * without the skinner.
 */
#include "client/visual/Anima2DSkinner.h"

namespace client {
namespace {

constexpr const char* CUSTOM_LABEL = "customHead";

}  // namespace

void Anima2DSkinner::Describe(engine::Descriptor<Anima2DSkinner>& d) {
    d.RequiredFields<&Anima2DSkinner::_spriteLibrary>();
}

void Anima2DSkinner::Replace(engine::SpriteLibraryPtr libraryAsset) {
    _spriteLibrary->SetLibrary(std::move(libraryAsset));
}

void Anima2DSkinnerList::Describe(engine::Descriptor<Anima2DSkinnerList>& d) {
    d.RequiredFields<&Anima2DSkinnerList::_skinner>();
    d.Fields<&Anima2DSkinnerList::_list, &Anima2DSkinnerList::_index>();
    d.Methods<&Anima2DSkinnerList::Next, &Anima2DSkinnerList::Previous>();
}

void Anima2DSkinnerList::Next() {
    ++_index;
    if (_index >= std::ssize(_list)) _index = 0;
    Apply();
}

void Anima2DSkinnerList::Previous() {
    --_index;
    // With three libraries, going back from 0 gives -1, which becomes 2. With an empty list the
    // index stays -1, which `Apply` ignores.
    if (_index < 0) _index = static_cast<int>(_list.size()) - 1;
    Apply();
}

void Anima2DSkinnerList::Apply() {
    // Also guards against an index from the component's data that is outside the list.
    if (_index >= 0 && _index < std::ssize(_list)) _skinner->Replace(_list[static_cast<std::size_t>(_index)]);
}

void Anima2DSpriteSwapper::Describe(engine::Descriptor<Anima2DSpriteSwapper>& d) {
    d.RequiredFields<&Anima2DSpriteSwapper::_spriteLibrary, &Anima2DSpriteSwapper::_targetResolver,
                     &Anima2DSpriteSwapper::_targetCategory>();
}

void Anima2DSpriteSwapper::InjectCustom(const engine::SpritePtr& customSprite) {
    const auto replaced = _spriteLibrary->Find(_targetCategory, _targetResolver->Label());
    if (!customSprite || !replaced) return;
    // The new sprite is attached to the body at the same point as the one that it replaces.
    auto joined = std::make_shared<engine::Sprite>(*customSprite);
    // Set on the copy, so that the caller's sprite keeps its own pivot.
    joined->pivot = replaced->pivot;
    // Registered before the resolver switches to the label, so that the label already has a sprite
    // by then.
    _spriteLibrary->Override(_targetCategory, CUSTOM_LABEL, std::move(joined));
    _targetResolver->Set(_targetCategory, CUSTOM_LABEL);
}

}  // namespace client
