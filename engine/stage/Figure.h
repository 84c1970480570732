#pragma once

#include <map>

#include "engine/core/Component.h"
#include "engine/stage/SpriteLibrary.h"

namespace engine {

/// A character made of the nodes below this component. Its sprites come from sprite libraries, one for each
/// part, such as armour or hair, so that each part can be changed separately. A SpriteResolver selects the
/// sprite of its node from the libraries.
class Figure : public Component {
public:
    static void Describe(Descriptor<Figure>& d);

    /// Replaces the library for the same part, or adds the library. The other parts don't change.
    void SetLibrary(SpriteLibraryPtr library);
    /// Shows a sprite instead of the one from the libraries. Null removes the override. The sprite should
    /// have the same pivot as the one that it replaces.
    void Override(const std::string& category, const std::string& label, SpritePtr sprite);

    /// Returns the sprite for this category and label, from the overrides or the libraries. For an unknown
    /// label, returns the first sprite that a library has in the category. Null if there is none.
    SpritePtr Find(std::string_view category, std::string_view label) const;

    /// The bounds of all active graphics of the figure, in scene units.
    Rect Bounds() const;
    const std::vector<SpriteLibraryPtr>& Libraries() const { return _libraries; }

private:
    void SetLibraries(const std::vector<SpriteLibraryPtr>& libraries);
    void Refresh();

    std::vector<SpriteLibraryPtr> _libraries;
    std::map<std::string, std::map<std::string, SpritePtr, std::less<>>, std::less<>> _overrides;
};

}  // namespace engine
