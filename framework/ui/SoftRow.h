#pragma once

#include <unordered_map>

#include "engine/data/Descriptor.h"

namespace framework {

/// Makes the parts of a row slide to their new places instead of jumping, when an earlier part is activated
/// or deactivated or changes its width. They still jump when a part is destroyed. Needs a HorizontalGroup on
/// the same node.
class SoftRow final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SoftRow>&) {}

private:
    void OnEnable() override { _partWidths.clear(); }
    /// Runs when the row already has its new layout, but before that is drawn.
    void LateUpdate() override;

    /// The width that each part took up in the row, including the spacing after it.
    std::unordered_map<const engine::Node*, float> _partWidths;
};

}  // namespace framework
