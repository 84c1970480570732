#pragma once

#include <unordered_map>

#include "engine/data/Descriptor.h"

namespace framework {

/// On a row whose parts come, go and grow before the player's eyes: what stands behind them moves softly.
class SoftRow final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SoftRow>&) {}

private:
    void OnEnable() override { _rooms.clear(); }
    /// By now the row has its new layout, which nobody has seen yet.
    void LateUpdate() override;

    /// How much of the row each part took, with the space behind it.
    std::unordered_map<const engine::Node*, float> _rooms;
};

}  // namespace framework
