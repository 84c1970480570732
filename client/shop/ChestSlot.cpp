/*
 * Shows one of the season's chests in the shop and opens its preview on a click. Setup needs a
 * chest that is not null and stores it, because OnClick passes that same chest to the panel.
 */
#include "client/shop/ChestSlot.h"

#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/ChestKeys.h"
#include "client/shop/FindChest.h"
#include "game/model/Chests.h"
#include "game/model/Season.h"

namespace client {

void ChestSlot::Describe(engine::Descriptor<ChestSlot>& d) {
    d.RequiredFields<&ChestSlot::_icon, &ChestSlot::_badge, &ChestSlot::_timer>();
    d.Methods<&ChestSlot::OnClick>();
}

void ChestSlot::Setup(std::shared_ptr<const game::model::SeasonChest> chest,
                      std::function<void()> onChestTimeEnd) {
    _chest = std::move(chest);
    // The picture comes from the static data. If the chest is unknown there, the id is 0 and the
    // icon is hidden.
    const auto known = FindChest(ValueOf(_chest->id));
    const std::uint64_t picture = known ? ValueOf(known->shopPreviewId) : 0;
    _icon->Setup(picture);
    _icon->Owner().SetActive(picture != 0);
    _badge->SetState(_chest->CanBeOpenedForKeys() && ChestKeys() > 0);
    // Count down to the end of the chest's last second, in which it can still be opened.
    const std::int64_t end = ValueOf(_chest->endTimestamp);
    // An end of 1000 sets the timer to 1001, while an end of 0 stays 0 and does not become 1.
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end > 0 ? end + 1 : 0, std::move(onChestTimeEnd));
}

void ChestSlot::OnClick() {
    PanelsManager::Show(PanelType::ChestPreviewPanel, ChestPreviewPanelConfig{_chest});
}

}  // namespace client
