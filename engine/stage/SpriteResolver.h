#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Gives the WorldSprite on the same node the sprite that its Figure has for this category and label.
/// Animation clips can change the label.
class SpriteResolver : public Component {
public:
    static void Describe(Descriptor<SpriteResolver>& d);

    const std::string& Category() const { return _category; }
    const std::string& Label() const { return _label; }
    void Set(const std::string& category, const std::string& label);

    /// Call this when the figure's sprites have changed.
    void Refresh();

private:
    void SetCategory(const std::string& category) { Set(category, _label); }
    void SetLabel(const std::string& label) { Set(_category, label); }
    void Awake() override { Refresh(); }

    std::string _category;
    std::string _label;
};

}  // namespace engine
