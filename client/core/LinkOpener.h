#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"

namespace engine {
class Label;
}

namespace client {

/// Opens a web address when the player taps it in the label on the same node.
class LinkOpener final : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Descriptor<LinkOpener>&) {}

    /// Opens the link at `screenPoint`, and returns false if there is none. For components that do something
    /// else when the player taps beside a link.
    static bool OpenLinkAt(engine::Label& label, engine::Vec2 screenPoint);

    void OnPointerClick(engine::PointerEvent& event) override;
};

}  // namespace client
