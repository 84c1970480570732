#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"

namespace engine {
class Label;
}

namespace client {

/// Opens the web addresses in the label beside it.
class LinkOpener final : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Descriptor<LinkOpener>&) {}

    /// For those who do something else with taps beside the links. False where there is no link.
    static bool OpenLinkAt(engine::Label& label, engine::Vec2 screenPoint);

    void OnPointerClick(engine::PointerEvent& event) override;
};

}  // namespace client
