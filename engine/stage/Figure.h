#pragma once

#include <map>

#include "engine/core/Component.h"
#include "engine/stage/SpriteLibrary.h"

namespace engine {

/// A body of nodes below its own that gets its looks from sprite libraries: one for each part, which can be
/// changed by themselves. SpriteResolvers on the nodes show what the libraries have for their place.
class Figure : public Component {
public:
    static void Describe(Descriptor<Figure>& d);

    /// Takes the place of the library for the same part. The other parts stay.
    void SetLibrary(SpriteLibraryPtr library);
    /// Puts a sprite in the place of whatever the libraries have there, or none for that again. It should
    /// have the pivot of the one that it replaces.
    void Override(const std::string& category, const std::string& label, SpritePtr sprite);

    /// What shows in a place of the body; null when nothing does.
    SpritePtr Find(std::string_view category, std::string_view label) const;

    /// Around everything that shows of it, in the scene's units.
    Rect Bounds() const;
    const std::vector<SpriteLibraryPtr>& Libraries() const { return _libraries; }

private:
    void SetLibraries(const std::vector<SpriteLibraryPtr>& libraries);
    void Refresh();

    std::vector<SpriteLibraryPtr> _libraries;
    std::map<std::string, std::map<std::string, SpritePtr, std::less<>>, std::less<>> _overrides;
};

}  // namespace engine
