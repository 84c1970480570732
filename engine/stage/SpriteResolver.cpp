/*
 * Passes a sprite from the figure to the node's WorldSprite whenever the category or label really
 * changes. Both property setters go through Set, and Awake does the first look-up.
 */
#include "engine/stage/SpriteResolver.h"

#include "engine/core/Node.h"
#include "engine/stage/Figure.h"
#include "engine/stage/WorldSprite.h"

namespace engine {

void SpriteResolver::Describe(Descriptor<SpriteResolver>& d) {
    d.Property("category", &SpriteResolver::Category, &SpriteResolver::SetCategory);
    d.Property("label", &SpriteResolver::Label, &SpriteResolver::SetLabel);
}

void SpriteResolver::Set(const std::string& category, const std::string& label) {
    if (_category == category && _label == label) return;
    _category = category;
    _label = label;
    Refresh();
}

void SpriteResolver::Refresh() {
    const Figure* figure = Owner().GetInParents<Figure>();
    WorldSprite* sprite = Owner().Get<WorldSprite>();
    // If either is absent, the names are still stored, and a later Refresh can apply them.
    if (figure && sprite) sprite->SetSprite(figure->Find(_category, _label));
}

}  // namespace engine
