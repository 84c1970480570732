#pragma once

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"

namespace client {

/// After a purchase: who has paid may want a guild to go with it, if one has invited them.
class GuildRecommendationPanelOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<GuildRecommendationPanelOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
};

}  // namespace client
