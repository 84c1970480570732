/*
 * Collects the sprite libraries and overrides of a character and answers which sprite belongs to a
 * category and label. Overrides win over libraries, and libraries are asked in the order of their
 * list. Each change ends by refreshing the sprite resolvers below the node, so that they pick up
 * the new choice.
 */
#include "engine/stage/Figure.h"

#include <optional>

#include "engine/core/Node.h"
#include "engine/stage/SpriteResolver.h"
#include "engine/stage/WorldGraphic.h"

namespace engine {

void Figure::Describe(Descriptor<Figure>& d) {
    d.Property("libraries", &Figure::Libraries, &Figure::SetLibraries);
}

void Figure::SetLibrary(SpriteLibraryPtr library) {
    if (!library) return;
    // A library for a known part takes the place of the old one in the list, which keeps the
    // search order of Find.
    const auto same = std::ranges::find(_libraries, library->Part(), [](const auto& l) { return l->Part(); });
    if (same == _libraries.end()) {
        _libraries.push_back(std::move(library));
    } else {
        *same = std::move(library);
    }
    Refresh();
}

void Figure::Override(const std::string& category, const std::string& label, SpritePtr sprite) {
    if (sprite) {
        _overrides[category][label] = std::move(sprite);
    } else {
        // This may leave an empty category behind. Find then simply goes on to the libraries.
        _overrides[category].erase(label);
    }
    Refresh();
}

SpritePtr Figure::Find(std::string_view category, std::string_view label) const {
    if (const auto labels = _overrides.find(category); labels != _overrides.end())
        if (const auto sprite = labels->second.find(label); sprite != labels->second.end())
            return sprite->second;
    for (const SpriteLibraryPtr& library : _libraries)
        if (SpritePtr sprite = library->Find(category, label)) return sprite;
    return nullptr;
}

Rect Figure::Bounds() const {
    std::optional<Rect> all;
    for (WorldGraphic* graphic : Owner().GetAllInChildren<WorldGraphic>()) {
        const Rect bounds = graphic->IsEnabled() ? graphic->SceneBounds() : Rect();
        if (bounds.IsEmpty()) continue;
        // The first box is joined with itself. Starting from a default rectangle instead would
        // stretch the bounds to include that rectangle's position.
        const Rect others = all.value_or(bounds);
        all = Rect::FromMinMax(
            {std::min(others.Min().x, bounds.Min().x), std::min(others.Min().y, bounds.Min().y)},
            {std::max(others.Max().x, bounds.Max().x), std::max(others.Max().y, bounds.Max().y)});
    }
    return all.value_or(Rect());
}

void Figure::SetLibraries(const std::vector<SpriteLibraryPtr>& libraries) {
    _libraries.clear();
    // SetLibrary skips null entries, and of two libraries for the same part, the later one wins.
    for (const SpriteLibraryPtr& library : libraries) SetLibrary(library);
    // Needed for a list that is empty or holds only nulls, because SetLibrary then refreshes
    // nothing and the old sprites would stay.
    Refresh();
}

void Figure::Refresh() {
    for (SpriteResolver* resolver : Owner().GetAllInChildren<SpriteResolver>(true)) resolver->Refresh();
}

}  // namespace engine
