#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// A layer of the background that moves when the player scrolls what is in front of it.
class ParallaxObject final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ParallaxObject>& d);

    float Multiplier() const { return _multiplier; }

private:
    float _multiplier = 0;
};

/// Moves background layers in the opposite direction of scrolled content. If their multipliers are the same,
/// later layers in the list move farther than earlier ones.
class ParallaxBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ParallaxBehaviour>& d);

    /// Connect this to the event of a scroll view.
    void OnScrollValueChanged(engine::Vec2 value);

private:
    void OnEnable() override { Refresh(); }
    void Refresh();

    engine::Ref<engine::Node> _root;
    std::vector<engine::Ref<ParallaxObject>> _objects;
};

}  // namespace client
