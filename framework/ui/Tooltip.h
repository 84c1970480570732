#pragma once

#include "engine/core/Node.h"
#include "framework/ui/MultiSwitch.h"

namespace framework {

/// An explanation that opens with a tap. It closes when the player taps anywhere else, or when another
/// tooltip opens.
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
    /// The node that is tapped to open and close the tooltip. If null, this component's own node is used.
    engine::Ref<engine::Node> _opener;
};

}  // namespace framework
