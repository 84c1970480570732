/*
 * Opens the tour unless the setting says it was seen, and sets it only when the tour reports its
 * end, so opening alone doesn't count as seen.
 */
#include "client/chat/OfferTips.h"

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"

namespace client {

void OfferTips(PanelType tour, const std::vector<engine::Ref<engine::Node>>& places,
               game::LocalDataManager::Setting<bool>& wasSeen) {
    if (wasSeen.Get()) return;
    // Settings live as long as the game.
    const auto onFinished = [&wasSeen] { wasSeen.Set(true); };
    PanelsManager::Show(tour, GuildMasterTipsConfig{.cutoutPositions = places, .onFinished = onFinished});
}

}  // namespace client
