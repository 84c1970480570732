#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// A layer of scenery that moves with what is scrolled in front of it.
class ParallaxObject final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ParallaxObject>& d);

    float Multiplier() const { return _multiplier; }

private:
    float _multiplier = 0;
};

/// Moves layers against a scrolled rectangle, the later ones in the list farther than the earlier ones.
class ParallaxBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ParallaxBehaviour>& d);

    /// For a scroll view's event.
    void OnScrollValueChanged(engine::Vec2 value);

private:
    void OnEnable() override { Refresh(); }
    void Refresh();

    engine::Ref<engine::Node> _root;
    std::vector<engine::Ref<ParallaxObject>> _objects;
};

}  // namespace client
