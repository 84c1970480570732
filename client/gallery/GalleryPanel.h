#pragma once

#include "client/core/GamePanel.h"

namespace client {

/// The gallery in the place of the main screen.
class GalleryPanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<GalleryPanel>& d) { d.Base<GamePanel>(); }

    PanelType Type() const override { return PanelType::Main; }
};

}  // namespace client
