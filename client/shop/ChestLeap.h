#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Moves an item in an arc from the chest to its place. Animation clips set how far it has got and how high
/// the arc is, but needn't know where the place is.
class ChestLeap final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChestLeap>& d);

private:
    /// Runs after the layout has placed the item.
    void LateUpdate() override;

    /// The node that moves, a child of this component's node.
    engine::Ref<engine::Node> _view;
    engine::Ref<engine::Node> _chest;
    /// How far the item has got, from 0 (in the chest) to 1 (in its place). Set by clips.
    float _way = 1;
    float _height = 0;
};

}  // namespace client
