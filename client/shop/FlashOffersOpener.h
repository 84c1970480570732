#pragma once

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Opens the popup of each flash offer that has one, once per run of the game.
class FlashOffersOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<FlashOffersOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
};

}  // namespace client
