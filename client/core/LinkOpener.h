#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Opens the web addresses in the label beside it.
class LinkOpener final : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Descriptor<LinkOpener>&) {}

    void OnPointerClick(engine::PointerEvent& event) override;
};

}  // namespace client
