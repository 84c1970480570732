#pragma once

#include "engine/core/Node.h"
#include "framework/ui/MultiSwitch.h"

namespace framework {

/// An explanation that a tap opens. It closes at the next tap anywhere else, and when another one opens.
class Tooltip final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Tooltip>& d);

    bool IsOpen() const { return _bubble->State() > 0; }
    void Open();
    void Close();
    void Toggle() { IsOpen() ? Close() : Open(); }

private:
    void Update() override;
    void OnDisable() override { Close(); }

    engine::Ref<MultiSwitch> _bubble;
    /// What is tapped to open and to close it; the own node unless another is set.
    engine::Ref<engine::Node> _opener;
};

}  // namespace framework
