#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Brings an item out of the chest to its place in a high arc, as far as the clip says, which needn't know
/// where that is.
class ChestLeap final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChestLeap>& d);

private:
    /// After the layout has given the item its place.
    void LateUpdate() override;

    /// What moves, below the own node.
    engine::Ref<engine::Node> _view;
    engine::Ref<engine::Node> _chest;
    /// The share of the way, for clips.
    float _way = 1;
    float _height = 0;
};

}  // namespace client
