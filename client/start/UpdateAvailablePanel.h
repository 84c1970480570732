#pragma once

#include "client/core/HomePopup.h"

namespace client {

/// Offers a newer version of the game.
class UpdateAvailablePanel final : public HomePopup<> {
public:
    static void Describe(engine::Descriptor<UpdateAvailablePanel>& d);

    PanelType Type() const override { return PanelType::UpdateAvailable; }

    void OpenStore();
    void OnRemindMeLater();
};

}  // namespace client
